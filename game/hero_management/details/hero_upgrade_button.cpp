/*
 * Draws an upgrade button with up to three costs, in colours that tell whether the player can pay.
 * Both ways of setting the costs go through the same drawing; they differ in whether the look
 * follows the costs, and in whether taps are switched off.
 */
#include "game/hero_management/details/hero_upgrade_button.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

// Looked up on first use and kept, so callers needn't wait for a start step.
const Ref<Engine::Button>& HeroUpgradeButton::GetButton() {
  if (!_btn) _btn = Get<Engine::Button>();
  return _btn;
}

void HeroUpgradeButton::SetInteractable(bool isOn) { GetButton()->SetInteractable(isOn); }

void HeroUpgradeButton::UpdateCurrency(UpgradeCost first, UpgradeCost second, UpgradeCost third) {
  ShowCosts(first, second, third);
  // A cost left at its default counts as met, so unused places never make the button look dead.
  // Only the look changes, and a button that looks dead may still take taps.
  ShowAlive(first.IsMet() && second.IsMet() && third.IsMet());
}

void HeroUpgradeButton::SetDisable(UpgradeCost first, UpgradeCost second, UpgradeCost third) {
  SetInteractable(false);
  ShowCosts(first, second, third);
  ShowAlive(false);
}

void HeroUpgradeButton::ShowAlive(bool isAlive) {
  imgBtn->SetLook(isAlive ? imgActivate : imgDeactivate);
  upgradeIcon->SetActive(isAlive);
}

void HeroUpgradeButton::ShowCosts(UpgradeCost first, UpgradeCost second, UpgradeCost third) {
  ShowCost(cost1, txtCurrency1, first);
  ShowCost(cost2, txtCurrency2, second);
  ShowCost(cost3, txtCurrency3, third);
}

void HeroUpgradeButton::ShowCost(const Ref<Node>& place, const Ref<Label>& text, UpgradeCost cost) const {
  // An owned amount of 0 is a real cost and stays visible; only a negative one hides the place.
  place->SetActive(cost.owned >= 0);
  if (cost.owned < 0) return;
  text->SetText(MoneyFormat::FormatMoney(cost.owned) + "/" + MoneyFormat::FormatMoney(cost.required));
  text->SetColor(SpriteDataManager::PriceColor(cost.IsMet()));
}

void HeroUpgradeButton::SetCurrency1Sprite(const Ref<Sprite>& icon) { imgCurrency1->SetSprite(icon); }
void HeroUpgradeButton::SetCurrency2Sprite(const Ref<Sprite>& icon) { imgCurrency2->SetSprite(icon); }
void HeroUpgradeButton::SetCurrency3Sprite(const Ref<Sprite>& icon) { imgCurrency3->SetSprite(icon); }

}  // namespace Varnholt
