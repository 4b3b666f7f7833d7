// The way from a quest to the screen where the player can work on it.
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/widgets/buttons/button_animator_controller.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/home/battle_panel.h"
#include "game/home/home_ui.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

namespace Varnholt {

namespace {

const Qov::RemoteConfigData& Remote() { return Qov::RemoteConfigSDK::Values(); }
bool IsOpen(std::string_view feature) { return ServiceContainer::instance->IsFeatureUnlock(feature); }

// None opens the shop without touching the section that was set before.
void GoToShop(ShopTargetShow section) {
  if (section != ShopTargetShow::None) GameEventManager::Instance()->shopTargetShow = section;
  HomeUI::Instance()->ClickShop();
}

void GoToScrap() {
  PopupBlacksmith::InstanceSafe()->ShowScrapGear();
  HomeUI::Instance()->ClickHeroPanel();
}

void GoToGameModes() {
  HomeUI& home = *HomeUI::Instance();
  // A locked mode only tells the player which level opens it; nothing is opened and the flag below
  // stays as it was.
  if (!IsOpen("GameMode")) return HomeUI::ShowLockedFeature(Remote().levelRpgUnlockGameMode);
  // Has to be set before the click, and from the state that the home screen has until then.
  GameEventManager::Instance()->openGameModeTab = !home.isShowingGameMode;  // which takes it back
  home.ClickGameMode();
}

void GoToDefence() {
  if (IsOpen("TowerDefender")) return void(HomeUI::OpenOver(SceneName::UIDEFENDER));
  // The number shown is one higher than the remote value: a value of 4 tells the player 5.
  HomeUI::Inform("HUB_DEFENCE_LOCKED", "OK", {Remote().levelRpgUnlockTowerDefender + 1});
}

}  // namespace

void QuestController::QuestGo(QuestType questType) {
  // Outside the home screen there is nothing to open, so the call does nothing.
  if (!HomeUI::Exists()) return;
  HomeUI& home = *HomeUI::Instance();
  // There is no default, so a type that is only a number from the table, with no name in the enum,
  // leads nowhere. A new type needs its own case here. Kinds of progress that are made in the same
  // place share one: whatever a campaign battle counts goes to PlayCampaign.
  switch (questType) {
    case QuestType::PlayPve:
    case QuestType::DefeatCreep:
    case QuestType::DestroyBuilding:
    case QuestType::SpendStamina:
    case QuestType::LoseGame:
      return home.battlePanel->PlayCampaign();
    case QuestType::GetFreeResource:
      return GoToShop(ShopTargetShow::DailySection);
    case QuestType::OpenChest:
    case QuestType::OpenFreeChest:
      return GoToShop(ShopTargetShow::Gacha);
    case QuestType::SpendGems:
    case QuestType::SpendGold:
      return GoToShop(ShopTargetShow::None);
    case QuestType::Login:
      return HomeUI::OpenQuestAndDailyReward(TabSelected::TabDailyReward);
    case QuestType::UpdateGear:
      return home.ShowBagPanel();
    case QuestType::UpgradeHero:
      return home.ClickHeroPanel();
    case QuestType::ScrapGear:
      return GoToScrap();
    case QuestType::SpendGameModeTicket:
      return GoToGameModes();
    case QuestType::UpgradeDefenderTower:
      return GoToDefence();
    case QuestType::OpenRelic:
      return home.relicButton->Invoke();
  }
}

}  // namespace Varnholt
