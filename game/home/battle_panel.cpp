/*
 * Wires the home screen's main buttons, shows those that the player's chapter and the remote
 * values allow, and sets up the team's models. Button handlers mostly hand over to HomeUI or open
 * a scene in place of the home content. Enabling the panel refreshes the chapter text, rebuilds
 * the team and turns on the hero camera; disabling turns the camera off. Building the team is a
 * chain of coroutines, and timesBuilt, raised with every rebuild, tells an older chain that it has
 * been overtaken and must stop.
 */
#include "game/home/battle_panel.h"

#include "engine/files/preferences.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/hits.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/profile/league_records.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/stamina_manager.h"
#include "game/heroes/hero_skin_chooser.h"
#include "game/home/feature_showcase.h"
#include "game/home/home_ui.h"
#include "game/home/offers/one_time_offer_pack_button.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/battle_pass/battle_pass_progress_ui.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"
#include "game/pve/campaign_data.h"
#include "game/pvp/data_league_manager.h"

namespace Varnholt {

namespace {

constexpr float gainsHeight = 450;    // above the campaign button
constexpr float longestDressing = 5;  // seconds until the stand is left as it is
constexpr int mostMedals = 10;
constexpr float medalSize = 45, medalSpread = 250;

const VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
int CountChapters() { return ServiceContainer::instance->campaignData->HighestLevel(); }

/// In place of the home screen's own content.
void OpenInstead(const char* scene) {
  HomeUI::Instance()->HideContent();
  HomeUI::OpenOver(scene);
}

// The auto-start flag is set before the scene opens, so it is in place by the time the scene can
// ask: true from the campaign button, false from the map button.
void OpenChapterMap(bool startsByItself) {
  GameEventManager::Instance()->hasAutoStartPve = startsByItself;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_pve_home);
  if (Profile().currentRpgRound == 1 && CoreAnalytic::Exists())
    CoreAnalytic::Instance()->LogUserPropertyNumberAscending(EventName::total_chapter);
  OpenInstead(SceneName::UIPVE);
}

// Asks for each child's own switch, not whether it can be seen: CheckShowButtons turns the groups
// themselves off, and a child inside a hidden group must still count for the group to come back.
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
  on(btnBlacksmith, [] { HomeUI::Instance()->ShowBlacksmithPanel(); });
  on(leaderboardButton, [] { OpenInstead(SceneName::LeaderboardScene); });
  on(adventureLogsButton, [] { HomeUI::OpenAdventureLog(); });
  on(btnAfkCollect, &HomeUI::OnAFKCollectBtnClick);
  on(btnInventory, [] { HomeUI::Instance()->ShowBagPanel(); });
  on(btnDailyReward, [] { HomeUI::OpenQuestAndDailyReward(TabSelected::TabQuest); });
  on(btnQuest7DayCarnival, &HomeUI::OnQuest7DayBtnClick);
  on(btnGiftCode, [] { HomeUI::Instance()->ShowGiftCodePanel(); });
  on(btnTrainingHero, &HomeUI::OnTrainingHeroBtnClick);
  on(mapBtn, [this] { MapClick(); });
  on(baseBtn, [] { HomeUI::Instance()->ShowBase(); });
  LocalizationManager::instance->onLanguageChange.Add(this, &BattlePanel::ShowStage);
  EventDispatcher::RegisterListener(EventID::BuyStarterPack, this, &BattlePanel::CheckOneTimePack);
  // Set ahead of CheckShowButtons, which needs the buttons' final state to decide about the side
  // groups.
  btnGiftCode->node->SetActive(Qov::RemoteConfigSDK::Values().enableGiftCode);
  CheckShowButtons();
}

void BattlePanel::OnEnable() {
  ShowStage();
  InitHeroes();
  HomeUI::Instance()->ToggleCamRenderHero(true);
}

void BattlePanel::OnDisable() {
  // The home screen may already be gone when this panel is disabled along with it.
  if (HomeUI::Exists()) HomeUI::Instance()->ToggleCamRenderHero(false);
}

// ---- buttons

void BattlePanel::CheckShowButtons() {
  const Qov::RemoteConfigData& remote = Qov::RemoteConfigSDK::Values();
  const int chapter = Profile().TouchedRpgIndex().chapter;
  battlePassBtn->node->SetActive(ServiceContainer::instance->IsFeatureUnlock("BattlePass"));
  baseBtn->node->SetActive(HomeUI::IsBaseOpen());
  // Each button shows from its chapter on: with a value of 3 it is hidden at chapter 2 and shown
  // at chapter 3.
  for (auto [button, unlocks] : {std::pair(&adventureLogsButton, remote.levelRpgUnlockAdventureLog),
                                 {&btnAfkCollect, remote.levelRpgUnlockExpedition},
                                 {&btnInventory, remote.levelRpgUnlockInventory},
                                 {&btnDailyReward, remote.levelRpgUnlockDailyReward},
                                 {&btnQuest7DayCarnival, remote.levelRpgUnlockCarnival},
                                 {&mapBtn, remote.levelRpgUnlockWorldMap},
                                 {&btnBlacksmith, remote.levelRpgUnlockWorldMap},
                                 {&btnStarterPack, remote.levelRpgUnlockStarterPack},
                                 {&btnCharacterPack, remote.levelRpgUnlockCharacterPack}})
    (*button)->node->SetActive(chapter >= unlocks);
  oneTimePack->CheckShowBtn();
  // Comes last, because a group without a visible button is hidden as a whole and the lines above
  // decide which are visible.
  for (const Ref<Node>& group : {leftGroup, rightGroup}) group->SetActive(HasVisibleChild(*group));
}

void BattlePanel::ShowTraining(bool isShown) { btnTrainingHero->node->SetActive(isShown); }
void BattlePanel::ToggleBattlePassButton(bool isEnable) { battlePassBtn->SetInteractable(isEnable); }
/// Its place in the row stays free.
void BattlePanel::HideBattlePassButton() { battlePassBtn->node->SetLocalScale(0); }
void BattlePanel::CheckOneTimePack() { oneTimePack->CheckShowBtn(); }

void BattlePanel::AdventureClick() {
  // rpgLevel counts the chapters won, so with 20 chapters a level of 20 means that none is left.
  // This is asked before stamina, so a player who is done is told so instead of being shown the
  // stamina popup.
  if (Profile().rpgLevel >= CountChapters()) return HomeUI::Inform("HOME_CAMPAIGN_END", "OK");
  if (!StaminaManager::Instance()->EnoughStaminaToPlay()) return StaminaManager::Instance()->ShowStaminaPopup();
  OpenChapterMap(true);
}

void BattlePanel::PlayCampaign() { Profile().rpgLevel >= CountChapters() ? MapClick() : AdventureClick(); }

void BattlePanel::MapClick() { OpenChapterMap(false); }

void BattlePanel::BattlePassClick() {
  if (!ServiceContainer::instance->IsFeatureUnlock("BattlePass"))
    return HomeUI::ShowLockedFeature(Qov::RemoteConfigSDK::Values().levelRpgUnlockBattlePass);
  // This class never makes the button interactable again by itself; whoever brings the player back
  // does so through ToggleBattlePassButton.
  ToggleBattlePassButton(false);
  OpenInstead(SceneName::UIBATTLEPASS);
}

void BattlePanel::OnClickedLeagueButton() {
  TutorialCanvas::StopShowHand();
  if (!Preferences::Has(EventName::first_league_click)) {
    // Without a league manager the event carries 0 cups.
    const int cups =
        DataLeagueManager::Exists() ? DataLeagueManager::Instance()->GetCurrentPlayerTableLeague().star : 0;
    CoreAnalytic::SafeLogEvent(true, EventName::first_league_click, {{EventParam::cup_number, cups}});
  }
  CoreAnalytic::SafeLogEvent(false, EventName::bc_league_league);
  HomeUI::IsBaseOpen() ? OpenInstead(SceneName::LeagueScene) : HomeUI::ShowLockedBase();
}

void BattlePanel::ShowStage() {
  // The chapter to play is one past those won, up to the last: of 20 chapters, level 0 shows 1,
  // level 19 shows 20, and level 20 still shows 20.
  txtStage->SetText(Localized("CHAPTER", {std::min(Profile().rpgLevel + 1, CountChapters())}));
}

// Tests the middle of the campaign button. Hits that belong to the veil are passed over, and the
// first other one decides: true if it is part of the button, false if something else covers it. An
// inactive button, or a point where nothing but the veil is hit, gives false as well.
bool BattlePanel::IsInFront(const Node& veil) const {
  const Node& button = *btnAdventure->node;
  if (!button.IsActive()) return false;
  const Vec2 middle(button.ToWorld({AreaOf(button).Box().Center(), 0}));
  for (const Graphic* met : HitsAt(middle))
    if (!met->node->IsChildOf(veil)) return met->node->IsChildOf(button);
  return false;
}

// ---- showcases

void BattlePanel::ShowBattlePassFeature() {
  // The button may still be at scale 0 from HideBattlePassButton; the showcase sets it back to 1
  // when the icon arrives, so the button appears just where the icon lands.
  battlePassProgressUI->CheckStats();
  FeatureShowcase{.feature = "BattlePass",
                  .icon = iconBattlePass,
                  .scale = 3,
                  .button = battlePassBtn,
                  .startEvents = {EventName::FTUE_Step_33},
                  .popEvents = {EventName::FTUE_Step_34},
                  .onArrival = {this, [this] { battlePassBtn->node->SetLocalScale(1); }},
                  .onTap = {HomeUI::Instance(), &HomeUI::DisableBlockClick}}
      .Show();
}

void BattlePanel::ShowTrainingFeature(Callback<> onArrival) {
  TutorialCanvas::ShowNewFeatureWithoutInteraction(imgTrainingHero, 2, FeatureShowcase::NameOf("Training"),
                                                   *btnTrainingHero, std::move(onArrival));
}

// ---- gains

Vec3 BattlePanel::GainsPosition() const { return btnAdventure->node->ToWorld({0, gainsHeight, 0}); }

void BattlePanel::ShowEffectBattlePassMedal(Vec3 startPos, int current, int amount) {
  auto landed = [this] { EventDispatcher::PostEvent(EventID::LoadNotify, this); };
  // The number of flying medals is capped, not the points: 25 points fly as 10 medals, 3 points as
  // 3. SetProgress receives the count for the bar, and LoadNotify goes out through the landing
  // callback.
  CurrencyEffectManager::Instance()->AddCurrencyEffCoinTextMesh(
      startPos, battlePassProgressUI->node->Position(), current, amount, std::min(amount, mostMedals),
      SpriteDataManager::Instance()->iconBattlePassPoint, medalSize, medalSpread, nullptr, {this, landed},
      {battlePassProgressUI.Get(), &BattlePassProgressUI::SetProgress});
}

// ---- the team

static bool IsCouple(const HeroList& team) { return team.size() == 2 && team[0]->id == 1 && team[1]->id == 2; }

// Clears the stand, then places the team one hero after another. Which set of slots is used
// depends on the size of the team left after filtering and, for two heroes, on who they are.
Task<> BattlePanel::InitHeroes() {
  DestroyAllHeroes();
  // Taken before the first await: a later call raises timesBuilt, and this one then sees that its
  // own number is out of date.
  const int build = ++timesBuilt;
  HeroList team = ServiceContainer::instance->heroCollectionDataManagementService->GetTeamDataNotNull();
  // Must precede the size check below: a team of three with one unknown hero stands as a pair.
  std::erase_if(team, [](const auto& hero) { return !HeroCollectionDB::instance->CheckHeroExist(hero->id); });
  // IsCouple expects hero 1 first and hero 2 second, and the order also settles who gets which
  // slot.
  std::ranges::sort(team, {}, &HeroData::id);
  // Heroes 1 and 2 use team2HeroSlots, heroes 2 and 5 the general pair slots, and one or three
  // heroes team3HeroSlots.
  const bool isPair = team.size() == 2, isGeneral = isPair && !IsCouple(team);
  if (const Ref<OutlineRenderer>& outline = HomeUI::Instance()->selectionOutlineController) outline->ClearTargets();
  for (size_t i = 0; i < team.size(); ++i) {
    // InitHero returns false if the panel is gone, and the short circuit then keeps timesBuilt
    // from being read on a dead object.
    if (!co_await InitHero(team[i]->id, int(i), isPair, isGeneral) || build != timesBuilt) co_return;
  }
}

// Loads the model, puts a copy into its slot and waits for the skin. True only if the skin has
// loaded and the panel still lives; a missing skin chooser or a timeout gives false and ends the
// build, though the copy stays in its slot.
Task<bool> BattlePanel::InitHero(int heroId, int index, bool isTeam2, bool isGeneralTeam) {
  const int build = timesBuilt;
  Ref<Node> model = co_await HeroCollectionDB::instance->GetHeroHomeRef(heroId);
  // Either may have changed during the load; going on would put a hero of an older team on the new
  // stand.
  if (!IsAlive() || build != timesBuilt) co_return false;
  DestroyHero(index, isTeam2, isGeneralTeam);
  const Ref<HeroSkinChooser> skin = Copy(*model, Slots(isTeam2, isGeneralTeam)[index].Get())->Get<HeroSkinChooser>();
  const double latest = Time::Unscaled() + longestDressing;
  // Unscaled time keeps the limit running while the game is paused or slowed. The condition holds
  // copies and doesn't touch the panel, so it can still be evaluated after the panel is destroyed.
  co_await Until([=] { return !skin || skin->IsLoaded() || Time::Unscaled() > latest; });
  co_return skin && skin->IsLoaded() && IsAlive();
}

const std::vector<Ref<Node>>& BattlePanel::Slots(bool isTeam2, bool isGeneralTeam) const {
  // A general pair also has isTeam2 set, so it must be asked first.
  return isGeneralTeam ? team2HeroSlotsGeneral : isTeam2 ? team2HeroSlots : team3HeroSlots;
}

void BattlePanel::DestroyHero(int index, bool isTeam2, bool isGeneralTeam) {
  for (Node* hero : Slots(isTeam2, isGeneralTeam)[index]->Children()) Destroy(hero);
}

void BattlePanel::DestroyAllHeroes() {
  // All three sets are emptied, since the previous team may have stood in another set than the
  // next one will.
  for (const auto& slots : {team3HeroSlots, team2HeroSlots, team2HeroSlotsGeneral})
    for (const Ref<Node>& slot : slots)
      for (Node* hero : slot->Children()) Destroy(hero);
}

}  // namespace Varnholt
