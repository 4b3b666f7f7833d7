#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// One of up to three costs of an upgrade: what the player has, and what it takes.
struct UpgradeCost {
  int owned = -1;  // -1: not in use
  int required = 0;
};

/// A button with what its upgrade costs, which looks alive while the player can pay.
class HeroUpgradeButton : public Component {
public:
  const Ref<Engine::Button>& GetButton() const { return _btn; }
  void SetInteractable(bool isOn);
  /// Shows the costs; whether it can be tapped stays.
  void UpdateCurrency(UpgradeCost cost1, UpgradeCost cost2 = {}, UpgradeCost cost3 = {});
  /// The same, and it can't be tapped.
  void SetDisable(UpgradeCost cost1, UpgradeCost cost2 = {}, UpgradeCost cost3 = {});
  void SetCurrency1Sprite(const Ref<Sprite>& icon);
  void SetCurrency2Sprite(const Ref<Sprite>& icon);

private:
  FIELDS(HeroUpgradeButton)

  Ref<Engine::Button> _btn;
};

}  // namespace Varnholt
