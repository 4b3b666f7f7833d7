#include "game/hero_management/details/hero_upgrade_button.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"

namespace Varnholt {

void HeroUpgradeButton::SetInteractable(bool /*isOn*/) {}
void HeroUpgradeButton::UpdateCurrency(UpgradeCost /*cost1*/, UpgradeCost /*cost2*/, UpgradeCost /*cost3*/) {}
void HeroUpgradeButton::SetDisable(UpgradeCost /*cost1*/, UpgradeCost /*cost2*/, UpgradeCost /*cost3*/) {}
void HeroUpgradeButton::SetCurrency1Sprite(const Ref<Sprite>& /*icon*/) {}
void HeroUpgradeButton::SetCurrency2Sprite(const Ref<Sprite>& /*icon*/) {}

}  // namespace Varnholt
