#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// One of up to three costs of an upgrade: what the player has, and what it takes.
struct UpgradeCost {
  int owned = -1;  // -1: not in use
  int required = 0;
  bool IsMet() const { return owned == -1 || owned >= required; }
};

/// A button with what its upgrade costs, which looks alive while the player can pay.
class HeroUpgradeButton : public Component {
public:
  const Ref<Engine::Button>& GetButton();
  void SetInteractable(bool isOn);
  /// Shows the costs; whether it can be tapped stays.
  void UpdateCurrency(UpgradeCost first, UpgradeCost second = {}, UpgradeCost third = {});
  /// The same, and it can't be tapped.
  void SetDisable(UpgradeCost first, UpgradeCost second = {}, UpgradeCost third = {});
  void SetCurrency1Sprite(const Ref<Sprite>& icon);
  void SetCurrency2Sprite(const Ref<Sprite>& icon);
  void SetCurrency3Sprite(const Ref<Sprite>& icon);

private:
  void ShowCosts(UpgradeCost first, UpgradeCost second, UpgradeCost third);
  void ShowCost(const Ref<Node>& place, const Ref<Label>& text, UpgradeCost cost) const;
  void ShowAlive(bool isAlive);

  Ref<Node> upgradeIcon;  // there while the player can pay
  Ref<Panel> imgBtn;
  Ref<PanelLook> imgActivate, imgDeactivate;
  Ref<Node> cost1, cost2, cost3;  // each with a picture and a text
  Ref<ImageView> imgCurrency1, imgCurrency2, imgCurrency3;
  Ref<Label> txtCurrency1, txtCurrency2, txtCurrency3;
  FIELDS(HeroUpgradeButton, upgradeIcon, imgBtn, imgActivate, imgDeactivate, cost1, cost2, cost3, imgCurrency1,
         imgCurrency2, imgCurrency3, txtCurrency1, txtCurrency2, txtCurrency3)

  Ref<Engine::Button> _btn;
};

}  // namespace Varnholt
