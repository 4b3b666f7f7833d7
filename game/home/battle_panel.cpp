#include "game/home/battle_panel.h"

#include "engine/animation/animator.h"
#include "engine/files/preferences.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/stamina_manager.h"
#include "game/home/home_ui.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

namespace {

constexpr int lastChapter = 28;
constexpr float gainsHeight = 450;  // above the campaign button

const VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }

/// In place of the home screen's own content.
void OpenInstead(const char* scene) {
  HomeUI::Instance()->HideContent();
  AddressableSceneManager::LoadSceneAddictive(scene);
}

void OpenChapterMap(bool startsByItself) {
  GameEventManager::Instance()->hasAutoStartPve = startsByItself;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_pve_home);
  OpenInstead(SceneName::UIPVE);
}

bool HasVisibleChild(const Node& group) { return std::ranges::any_of(group.Children(), &Node::ActiveSelf); }

}  // namespace

void BattlePanel::OnStart() {
  auto on = [this](const Ref<Button>& button, auto action) { button->clicked.Add(this, action); };
  on(btnAdventure, [this] { AdventureClick(); });
  on(btnSetting, [] {
    HomeUI::Instance()->ShowPopupSetting();
    CoreAnalytic::SafeLogEvent(false, EventName::bc_setting_home);
  });
  on(battlePassBtn, [this] {
    BattlePassClick();
    CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_pass);
  });
  on(leagueButton, [this] { OnClickedLeagueButton(); });
  on(leaderboardButton, [] { OpenInstead(SceneName::LeaderboardScene); });
  on(adventureLogsButton, [] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_adventure_log);
    OpenInstead(SceneName::AdventureLogScene);
  });
  on(btnAfkCollect, &HomeUI::OnAFKCollectBtnClick);
  on(btnDailyReward, &HomeUI::OpenQuestAndDailyReward);
  on(btnQuest7DayCarnival, &HomeUI::OnQuest7DayBtnClick);
  on(btnTrainingHero, &HomeUI::OnTrainingHeroBtnClick);
  on(mapBtn, [this] { MapClick(); });
  on(btnStarterPack, [] { AddressableSceneManager::LoadSceneAddictive(SceneName::StarterPack); });
  on(btnCharacterPack, [] { AddressableSceneManager::LoadSceneAddictive(SceneName::CharacterPack); });
  LocalizationManager::instance->onLanguageChange.Add(this, &BattlePanel::ShowStage);
  CheckShowButtons();
}

void BattlePanel::OnEnable() {
  ShowStage();
  InitHeroes();
}

// ---- buttons

void BattlePanel::CheckShowButtons() {
  const Qov::RemoteConfigData& remote = Qov::RemoteConfigSDK::Values();
  const int chapter = Profile().TouchedRpgIndex().chapter;
  battlePassBtn->node->SetActive(ServiceContainer::instance->IsFeatureUnlock("BattlePass"));
  for (auto [button, unlocks] : {std::pair(&adventureLogsButton, remote.levelRpgUnlockAdventureLog),
                                 {&btnAfkCollect, remote.levelRpgUnlockExpedition},
                                 {&btnDailyReward, remote.levelRpgUnlockDailyReward},
                                 {&btnQuest7DayCarnival, remote.levelRpgUnlockCarnival},
                                 {&mapBtn, remote.levelRpgUnlockWorldMap},
                                 {&btnStarterPack, remote.levelRpgUnlockStarterPack},
                                 {&btnCharacterPack, remote.levelRpgUnlockCharacterPack}})
    (*button)->node->SetActive(chapter >= unlocks);
  for (const Ref<Node>& group : {leftGroup, rightGroup}) group->SetActive(HasVisibleChild(*group));
}

void BattlePanel::ShowTraining(bool isShown) { btnTrainingHero->node->SetActive(isShown); }
void BattlePanel::ToggleBattlePassButton(bool isEnable) { battlePassBtn->SetInteractable(isEnable); }
Vec3 BattlePanel::GainsPosition() const { return btnAdventure->node->ToWorld({0, gainsHeight, 0}); }

void BattlePanel::AdventureClick() {
  if (HomeUI::IsRunUnderWay()) return HomeUI::ContinueRun();
  if (Profile().rpgLevel > lastChapter) return HomeUI::Inform("HOME_CAMPAIGN_END", "OK");
  if (!StaminaManager::Instance()->EnoughStaminaToPlay()) return StaminaManager::Instance()->ShowStaminaPopup();
  OpenChapterMap(Profile().rpgLevel < ServiceContainer::instance->campaignData->HighestLevel());
}

void BattlePanel::MapClick() { OpenChapterMap(false); }

void BattlePanel::BattlePassClick() {
  if (!ServiceContainer::instance->IsFeatureUnlock("BattlePass"))
    return HomeUI::ShowLockedFeature(Qov::RemoteConfigSDK::Values().levelRpgUnlockBattlePass);
  ToggleBattlePassButton(false);
  OpenInstead(SceneName::UIBATTLEPASS);
}

void BattlePanel::OnClickedLeagueButton() {
  if (!Preferences::Has(EventName::first_league_click))
    CoreAnalytic::SafeLogEvent(true, EventName::first_league_click, {{EventParam::cup_number, 0}});
  CoreAnalytic::SafeLogEvent(false, EventName::bc_league_league);
  HomeUI::Inform("HOME_LEAGUE_SOON", "CONFIRM");
}

void BattlePanel::ShowStage() { txtStage->SetText(Localized("CHAPTER", {Profile().rpgLevel + 1})); }

// ---- the team

static bool IsCouple(const HeroList& team) { return team.size() == 2 && team[0]->id == 1 && team[1]->id == 2; }

Task<> BattlePanel::InitHeroes() {
  DestroyAllHeroes();
  const int build = ++timesBuilt;
  HeroList team = ServiceContainer::instance->heroCollectionDataManagementService->GetTeamDataNotNull();
  std::erase_if(team, [](const auto& hero) { return !HeroCollectionDB::instance->CheckHeroExist(hero->id); });
  std::ranges::sort(team, {}, &HeroData::id);
  const auto slots = IsCouple(team) ? team2HeroSlots : team.size() == 2 ? team2HeroSlotsGeneral : team3HeroSlots;
  for (size_t i = 0; i < team.size(); ++i) {
    co_await InitHero(team[i]->id, slots[i]);
    if (!IsAlive() || build != timesBuilt) co_return;
  }
}

Task<> BattlePanel::InitHero(int heroId, Ref<Node> slot) {
  const int build = timesBuilt;
  Ref<Node> model = co_await HeroCollectionDB::instance->GetHeroHomeRef(heroId);
  if (!IsAlive() || build != timesBuilt) co_return;
  if (auto* animator = Copy(*model, slot.Get())->Get<Animator>()) animator->SetTrigger("Intro");
}

void BattlePanel::DestroyAllHeroes() {
  for (const auto& slots : {team3HeroSlots, team2HeroSlots, team2HeroSlotsGeneral})
    for (const Ref<Node>& slot : slots)
      for (Node* hero : slot->Children()) Destroy(hero);
}

}  // namespace Varnholt
