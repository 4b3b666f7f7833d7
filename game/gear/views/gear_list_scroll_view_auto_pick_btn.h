#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// A rarity that a list of gear shows or leaves out.
class GearListScrollViewAutoPickBtn : public Component {
public:
  void SetStatus(bool isOn);
  void OnEnable() override;

private:
  void Play();
  Routine PlayAtEndOfFrame();

  Ref<Animator> animator;
  FIELDS(GearListScrollViewAutoPickBtn, animator)

  bool currenStatus = false;
};

}  // namespace Varnholt
