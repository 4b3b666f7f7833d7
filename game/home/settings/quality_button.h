#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// One level of the graphics quality, with a mark when it is chosen.
class QualityButton : public Component {
public:
  void AddListener(std::function<void()> action);
  void Tick();
  void UnTick();
  void ToggleTick();
  bool IsTicked() const;

  void OnWake() override;

private:
  Ref<Node> tick;
  FIELDS(QualityButton, tick)

  Ref<Button> _button;
};

}  // namespace Varnholt
