#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

/// Moonlight on the ground: heroes who step into it evade more, until it fades. Its owner has a moon step of her own.
class BladeDanceMoonStepMythic : public Component {
public:
  /// `range` is in metres, `duration` in seconds.
  void SetData(BaseHeroController& boss, float range, float duration);
  void AutoDestroy();

  void OnContactEnter(Collider& other) override;
  void OnDestroy() override { TakeBack(); }

private:
  void TakeBack();

  float buffEvasion = 0.5f;
  Ref<Node> buffOtherHeroVFX;
  FIELDS(BladeDanceMoonStepMythic, buffEvasion, buffOtherHeroVFX)
  METHODS(BladeDanceMoonStepMythic, AutoDestroy)

  Ref<BaseHeroController> baseHeroOwner;
  std::vector<Ref<BaseHeroController>> listCharacters;  // each once, also after it has left
  std::vector<Ref<Node>> listBuffOtherHeroVFX;
};

}  // namespace Varnholt
