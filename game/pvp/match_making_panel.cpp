/*
 * Runs the raid search screen as a chain of delayed calls: CountTimeFinding polls
 * MatchMakingManager once a second, ShowMatchFound presents the opponent, CountTimeMatching counts
 * down, and BeginBattle pays and loads the battle. A rematch leads from the presented opponent
 * back to the polling. EndSearch breaks the chain at whatever link it has reached, so it has to
 * run before a new search is started. Once hasBegun is set, neither cancelling nor a rematch has
 * an effect.
 */
#include "game/pvp/match_making_panel.h"

#include "engine/animation/animator.h"
#include "engine/files/preferences.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/event_time_countdown_helper.h"
#include "game/core/time/player_day.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/economy/daily_tickets.h"
#include "game/home/home_ui.h"
#include "game/home/player/player_name.h"
#include "game/map/themes/theme_config.h"
#include "game/pvp/load_player_info.h"
#include "game/pvp/match_making_manager.h"
#include "game/pvp/raid_ticket.h"

namespace Varnholt {

constexpr float matchFoundDelay = 0.5f, searchingDelay = 0.1f;         // seconds
constexpr float moveTime = 1.5f, pulseTime = 0.75f, pulseSize = 1.3f;  // of the icon that roams
constexpr int movesToPulse = 3;
constexpr int soundsAt = 3;  // of the countdown

static MatchMakingManager& Matches() { return *MatchMakingManager::Instance(); }
static int TeamPower() { return ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower(); }

// Tickets are checked before anything is loaded, so a player without one reads the notice and no
// panel is made.
Task<MatchMakingPanel*> MatchMakingPanel::BringIn(Ref<Node> parent, AssetId<Node> model) {
  if (!RaidTicket::IsThere()) co_return nullptr;
  if (auto* panel = parent->GetInChildren<MatchMakingPanel>(true)) co_return panel;
  LoadingFX::ToggleIfThere(true);
  Node* loaded = co_await InSceneAssetManager::Instance()->LoadAssetHandle(model);
  LoadingFX::ToggleIfThere(false);
  // The parent may have gone while the model was loading.
  if (!parent || !loaded) co_return nullptr;
  // Another call may have made the panel during the wait; looking again keeps a second copy from
  // being added.
  if (auto* faster = parent->GetInChildren<MatchMakingPanel>(true)) co_return faster;
  co_return Copy(*loaded, parent.Get())->Get<MatchMakingPanel>();
}

void MatchMakingPanel::OnStart() {
  btnRematch->clicked.Add(this, [this] { RematchClick(false); });
  btnRematchAds->clicked.Add(this, [this] { RematchClick(true); });
  btnPrevHint->clicked.Add(this, &MatchMakingPanel::PrevHintClick);
  btnNextHint->clicked.Add(this, &MatchMakingPanel::NextHintClick);
}

void MatchMakingPanel::OnEnable() {
  shownSince = Time::Game();
  CoreAnalytic::SafeLogEvent(false, EventName::matching_scene_appear);
  _listHints = LocalizationManager::instance->GetLocalizedValuesStartWith("matchmakinghint");
  ShowHint(sharedRandom.Below(int(_listHints.size())));
  // Counts the search that comes with showing the panel. A rematch leaves the panel enabled and so
  // counts itself in OnRematchClick.
  CountSearch();
  if (CoreAnalytic::Exists())
    CoreAnalytic::Instance()->LogUserProperty("team_power", HeroCollectionManager::Instance()->GetTeamPower());
  StartRoutine(Roam());
}

void MatchMakingPanel::OnDisable() { EndSearch(); }

// Ends whatever is pending: the search, the delayed calls, the wait for a video and the countdown
// sound. The cancelled token is replaced at once, since the next search would otherwise start out
// cancelled.
void MatchMakingPanel::EndSearch() {
  _matchMakingCts.Cancel();
  _matchMakingCts = {};
  isAskingForVideo = false;
  CancelCalls();
  if (SoundManager::instance) SoundManager::instance->StopSound(_countdownSoundChannel);
}

float MatchMakingPanel::TimeShown() const { return float(Time::Game() - shownSince); }

// The running total is kept in the preferences, and is raised even where there are no analytics to
// report it to.
void MatchMakingPanel::CountSearch() {
  const int count = Preferences::GetInt(EventName::battle_matching) + 1;
  Preferences::SetInt(EventName::battle_matching, count);
  if (CoreAnalytic::Exists())
    CoreAnalytic::Instance()->LogUserProperty(EventName::battle_matching, std::to_string(count));
}

void MatchMakingPanel::ShowHint(int index) {
  const int count = int(_listHints.size());
  if (count == 0) return;
  // Adding count wraps a step below zero: with 5 hints, -1 becomes 4 and 5 becomes 0.
  _curHintIndex = (index + count) % count;
  txtTip->SetText(_listHints[size_t(_curHintIndex)]);
}

Routine MatchMakingPanel::Roam() {
  for (int moves = 0;;) {
    // At least three moves lie between two pulses; after them each pass has an even chance of a
    // pulse. A pulse takes 0.75 s up and 0.75 s down, as long as one move.
    if (moves >= movesToPulse && sharedRandom.Chance(0.5f)) {
      moves = 0;
      co_await Tween::Scale(findingIc->node, pulseSize, pulseTime).With(Ease::InOutSine);
      co_await Tween::Scale(findingIc->node, 1, pulseTime).With(Ease::InOutSine);
    } else {
      ++moves;
      const Ref<Rectangle>& next = listTrans[size_t(sharedRandom.Below(int(listTrans.size())))];
      co_await Tween::MoveAnchored(findingIc, next->AnchoredPosition(), moveTime).With(Ease::InOutSine);
    }
  }
}

// ---- the search

void MatchMakingPanel::ShowStartMatchMaking() {
  // Has to come first: it renews the token that the search is then given.
  ShowStartMatchMakingShare();
  Matches().StartBattle({this, &MatchMakingPanel::CancelFinding}, _matchMakingCts);
}

void MatchMakingPanel::ShowStartMatchMakingWithUser(const std::string& searchText) {
  ShowStartMatchMakingShare();
  Matches().StartBattleWithUser(searchText, {this, &MatchMakingPanel::CancelFinding}, {}, _matchMakingCts);
  LoadingFX::ToggleIfThere(false);  // this panel shows the search, and lets the player leave it
}

void MatchMakingPanel::ShowStartMatchMakingShare() {
  EndSearch();
  hasBegun = false;
  node->SetActive(true);
  // The panel is used again, and BeginBattle has left this button disabled.
  btnCancel->SetInteractable(true);
  ShowSearchingPanel();
  ShowTickets();
  SetupRematch();
  CountTimeFinding();
  const Qov::QovApp& app = Qov::QovApp::Instance();
  myPlayer->LoadDataPlayer(PlayerName::Own(), app.AvatarId(), TeamPower());
}

/// With the last one: when the next ones come.
void MatchMakingPanel::ShowTickets() {
  // Two are asked for because the ticket of this raid is not paid until BeginBattle: with 1 left
  // the next refill is announced, with 2 it is not.
  const bool isLast = !CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType::PvpTicket, 2);
  tickets->SetActive(!RaidTicket::IsFree());
  nextTickets->SetActive(!RaidTicket::IsFree() && isLast);
  if (nextTickets->IsActive())
    EventTimeCountdownHelper::CountdownUTCTime(DailyTickets::NextRefill(), txtNextTickets.Get(), FomatTime::HaMaS);
}

void MatchMakingPanel::ShowSearchingPanel() {
  panelFindingMatch->SetActive(true);
  panelFindingSuccess->SetTrigger("hide");
  txtTimeMatching->node->SetActive(false);
  _timeFinding = 0;
}

// Polls until there is an opponent or the time is up. An opponent found at once still waits for
// the poll at 3 seconds, and appears half a second later. The minimum also covers the first poll,
// which runs before the manager is asked and may still see the previous opponent.
void MatchMakingPanel::CountTimeFinding() {
  const MatchMakingManager& matches = Matches();
  if (!matches.isMatchMaking && matches.IsValidMatch() && _timeFinding >= minSearchingTime)
    return After("ShowMatchFound", matchFoundDelay);
  if (matches.isMatchMaking && _timeFinding >= maxSearchingTime) {
    // This closes the panel, so the notice that follows needs no callback.
    CancelFinding();
    return MatchMakingManager::ShowMatchingErrorNotification(nullptr);
  }
  ++_timeFinding;
  After("CountTimeFinding", 1);
}

void MatchMakingPanel::CancelFinding() {
  // Ignored once the raid is paid for, and when the panel is already closed, so a late failure
  // does not log a second cancel.
  if (hasBegun || !node->ActiveSelf()) return;
  Matches().StopFinding();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_matching_cancel,
                             {{"click_time", TimeShown()}, {"user_power", TeamPower()}});
  // Hiding leads to OnDisable, where EndSearch cancels the token and the pending calls.
  node->SetActive(false);
  if (HomeUI::Exists()) HomeUI::Instance()->ShowBattlePanel();
}

// ---- somebody is found

void MatchMakingPanel::ShowMatchFound() {
  panelFindingMatch->SetActive(false);
  panelFindingSuccess->SetTrigger("show");
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("SFX_Matchmaking_MatchFound_01.ogg");
  LoadMatchData();
  txtTimeMatching->node->SetActive(true);
  txtTimeMatching->SetText(Localized("MATCH_LOADING"));
  After("ShowButtonRematch", 1);
}

void MatchMakingPanel::LoadMatchData() {
  const std::optional<MatchMakingResponse>& match = Matches().currentResponse;
  if (!match) return;
  const PlayerProfileOverview defender = match->defender.value_or(PlayerProfileOverview());
  const int power = Matches().GetCurrentPowerDefTeam();
  targetPlayer->LoadDataPlayer(defender.nickName, defender.avatarId, power);
  // A theme without an island here falls back to the first one. The loop then also hides the
  // island of an earlier opponent.
  const int theme = islands.Contains(defender.themeId) ? defender.themeId : ThemeConfig::firstTheme;
  for (const auto& [id, island] : islands) island->SetActive(id == theme);
  ShowRematchesLeft(true);
  CoreAnalytic::SafeLogEvent(false, EventName::matching_found_appear,
                             {{"matching_time", TimeShown()}, {"user_power", TeamPower()}, {"opponent_power", power}});
}

// Only adds a second before the countdown; LoadMatchData has already enabled the rematch buttons.
void MatchMakingPanel::ShowButtonRematch() { After("StartCountdown", 1); }

void MatchMakingPanel::StartCountdown() {
  _timeMatching = totalTimeMatching;
  CountTimeMatching();
}

// Shows 5, 4, 3, 2, 1, 0 and begins as 0 appears, five seconds after the start.
void MatchMakingPanel::CountTimeMatching() {
  txtTimeMatching->SetText(Localized("MATCH_STARTS_IN", {_timeMatching}));
  // Stands before the test for zero, so the battle can't begin during a video. The number is kept,
  // and the count goes on from it afterwards.
  if (isAskingForVideo) return After("CountTimeMatching", 1);
  if (_timeMatching == 0) return BeginBattle();
  if (_timeMatching == soundsAt && SoundManager::instance)
    _countdownSoundChannel = SoundManager::instance->PlayCountdown();
  --_timeMatching;
  After("CountTimeMatching", 1);
}

void MatchMakingPanel::BeginBattle() {
  // The ticket is taken only now, so leaving earlier costs nothing. hasBegun must still be false
  // here, or CancelFinding would ignore a failed payment.
  if (!RaidTicket::Pay()) return CancelFinding();
  hasBegun = true;
  ShowRematchesLeft(false);
  btnCancel->SetInteractable(false);
  SceneLoaderHelper::LoadBattleSceneAddictive();
  Matches().LoadGame();
  StartRoutine(HideBehindCurtain());
}

Routine MatchMakingPanel::HideBehindCurtain() {
  // The panel stays in sight until the curtain has finished closing.
  co_await While([] { return TransitionFX::Instance()->isClosing; });
  node->SetActive(false);
}

// ---- somebody else

void MatchMakingPanel::SetupRematch() {
  const std::string today = StringFormat::DateTimeToString(PlayerDay::Date(), StringFormat::DateTimeFormat::OnlyDate);
  // A new day of the player restores both allowances before they are read.
  if (PlayerPrefsData::GetRematchDate() != today) InitRematch(today);
  _freeRematch = PlayerPrefsData::GetRematchCount(false);
  _adsRematch = PlayerPrefsData::GetRematchCount(true);
  // The buttons stay disabled until LoadMatchData offers them with an opponent.
  ShowRematchesLeft(false);
}

void MatchMakingPanel::InitRematch(const std::string& today) {
  PlayerPrefsData::SetRematchDate(today);
  PlayerPrefsData::SetRematchCount(false, maxFreeRematch);
  PlayerPrefsData::SetRematchCount(true, maxAdsRematch);
}

void MatchMakingPanel::ShowRematchesLeft(bool isOffered) {
  txtRematch->SetText(std::to_string(_freeRematch));
  txtRematchAds->SetText(std::to_string(_adsRematch));
  btnRematch->SetInteractable(isOffered && _freeRematch > 0);
  btnRematchAds->SetInteractable(isOffered && _adsRematch > 0);
}

void MatchMakingPanel::RematchClick(bool isAds) {
  if (hasBegun || isAskingForVideo) return;
  if (!isAds) return OnRematchClick(true, false);
  isAskingForVideo = true;
  // The flag is cleared whether or not the video was completed. If EndSearch has cleared it
  // before, even a completed video brings no rematch.
  AdsManager::Instance()->ShowRewardAds(
      VideoReward::Rematch,
      {this, [this](bool completed) { OnRematchClick(std::exchange(isAskingForVideo, false) && completed, true); }},
      "rematch");
}

void MatchMakingPanel::OnRematchClick(bool completed, bool isAds) {
  if (!completed) return;
  // Logged before the new search, while the manager still holds the opponent being turned down.
  CoreAnalytic::SafeLogEvent(false, isAds ? EventName::bc_rematch_ads : EventName::bc_rematch_free,
                             {{"click_time", TimeShown()},
                              {"user_power", TeamPower()},
                              {"opponent_power", Matches().GetCurrentPowerDefTeam()}});
  CountSearch();
  // Saved first, then read back by SetupRematch: 3 free ones become 2 in the preferences, in the
  // field and on the button.
  PlayerPrefsData::SetRematchCount(isAds, (isAds ? _adsRematch : _freeRematch) - 1);
  SetupRematch();
  // Drops the countdown to the old opponent and renews the token. After RematchBattle it would
  // cancel the new search.
  EndSearch();
  Matches().RematchBattle({this, &MatchMakingPanel::CancelFinding}, _matchMakingCts);
  LoadingFX::ToggleIfThere(false);
  // Also sets _timeFinding back to 0, so the new search is timed from here.
  After("ShowSearchingPanel", searchingDelay);
  CountTimeFinding();
}

}  // namespace Varnholt
