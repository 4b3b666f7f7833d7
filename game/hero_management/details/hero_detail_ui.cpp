#include "game/hero_management/details/hero_detail_ui.h"

namespace Varnholt {

void HeroDetailUI::Show(int /*heroId*/) {}
void HeroDetailUI::Hide() {}
void HeroDetailUI::ClickLevelUpTab() {}
void HeroDetailUI::UpdateAllUIs(bool /*isUpgrade*/) {}
void HeroDetailUI::UpdatePower(const HeroData& /*hero*/) {}
void HeroDetailUI::ShowPowerUpEffects(const CharacterStasConfig& /*stats*/, float /*delay*/,
                                      Callback<> /*onComplete*/) {}
void HeroDetailUI::ShowListGearsFlying(const GearList& /*newGears*/, const GearList& /*oldGears*/,
                                       Callback<> /*onComplete*/) {}

}  // namespace Varnholt
