#include "game/hero_management/hero_management_ui.h"

#include "engine/format/number.h"
#include "engine/ui/label.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/views/gear_tab_ui.h"
#include "game/gear/views/popup_gear_change.h"
#include "game/gear/views/popup_gear_detail.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/details/popup_hero_limit_break.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/popup_navigation.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

constexpr int perLimitBreak = 100;  // levels that one counts as

/// Owned heroes, rare ones and advanced ones come first.
static std::vector<int> HeroesInOrder() {
  const HeroCollectionManager& mine = *HeroCollectionManager::Instance();
  std::vector<int> heroes;
  for (const GameCharacterConfig& character : CacheGameConfigs::Get().characters)
    if (HeroCollectionDB::instance->CheckHeroExist(character.id)) heroes.push_back(character.id);
  std::ranges::stable_sort(heroes, std::greater(), [&](int id) {
    const std::shared_ptr<HeroData> hero = mine.GetHeroData(id);
    return std::tuple(mine.IsUnlockedHero(id), CacheGameConfigs::Get().FindCharacter(id)->initialRarity,
                      hero->level + int(hero->limitBreak) * perLimitBreak, -id);
  });
  return heroes;
}

void HeroManagementUI::SetHeroCollectionUI() {
  for (Node* card : collectionContent->Children()) Destroy(card);
  const std::vector<int> heroes = HeroesInOrder();
  int owned = 0;
  for (int id : heroes) {
    const bool isUnlocked = HeroCollectionManager::Instance()->IsUnlockedHero(id);
    Copy(*heroCardPrefab, collectionContent.Get())->Get<HeroCardUI>()->SetData(id, isUnlocked);
    owned += isUnlocked;
  }
  txtNumHero->SetText(Format("{0}/{1}", {owned, heroes.size()}));
  TutorialCanvas::SetRayCastBlock(false);  // whoever led here left it on
}

void HeroManagementUI::UpdateCardUI(int /*heroId*/) {}
void HeroManagementUI::UpdateGlobalTeamCombatPower() {}
Color HeroManagementUI::GetRarityColor(GameRarity rarity) const {
  return SpriteDataManager::Instance()->GetColorByRarity(rarity);
}
int HeroManagementUI::GetPrevHeroId(int heroId) const { return heroId; }
int HeroManagementUI::GetNextHeroId(int heroId) const { return heroId; }

void HeroManagementUI::HideHeroDetailUI() {}
void HeroManagementUI::OnSelectGear(const std::shared_ptr<GearData>& gear, bool showUpgradable,
                                    const std::shared_ptr<GearData>& comparingTarget) {
  popupGearDetail->LoadDataGear(gear, showUpgradable, comparingTarget);
}
void HeroManagementUI::OnSelectGearSlot(GearType /*type*/, const std::shared_ptr<GearData>& /*dataInSlot*/) {}
void HeroManagementUI::OnSelectGearAll() {}
void HeroManagementUI::OnSelectChangeGear(const std::shared_ptr<GearData>& /*dataInSlot*/) {}
void HeroManagementUI::ShowChangeGearPanel(const std::string& actionMsg, int ownerId, Callback<> onConfirm) {
  popupGearChange->Load(actionMsg, ownerId, std::move(onConfirm));
}
void HeroManagementUI::HideAllGear() {}
void HeroManagementUI::ShowPopupNavigation(const std::vector<CurrencyUsageData>& dataList) {
  if (!dataList.empty()) popupNavigation->Show(dataList);
}

}  // namespace Varnholt
