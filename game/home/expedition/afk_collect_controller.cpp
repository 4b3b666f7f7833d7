/*
 * Keeps the idle rewards: time since the last claim turns into whole periods, each worth the
 * reward row of the player's level, and quick collects are paid for with daily chances. Setup
 * supplies the rows, and Initialize waits for the world time before it lets the clock run. From
 * then on OnFrame repairs the start time, refills chances on a new day and reports new periods.
 * The state lives in the player's daily profile, apart from the period count last reported.
 */
#include "game/home/expedition/afk_collect_controller.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/home/expedition/afk_collect_popup.h"

namespace Varnholt {

using Qov::QovApp;

// A quick collect pays this many periods at once: 5 coins a period make 40.
constexpr int quickPeriods = 8;

static const Qov::RemoteConfigData& Rules() { return Qov::RemoteConfigSDK::Values(); }
static void MarkChanged() { QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Daily, true); }

static std::vector<GameResource> Times(std::vector<GameResource> rewards, int periods) {
  for (GameResource& reward : rewards) reward = reward * periods;
  return rewards;
}

// At least one hour, because CountPeriods divides by it.
TimeSpan AfkCollectController::PeriodAfk() { return TimeSpan::FromHours(std::max(Rules().CooldownReceiveAfk, 1)); }
// Never negative, which keeps the bounds of the clamp in CountPeriods in order.
TimeSpan AfkCollectController::MaxPeriod() { return TimeSpan::FromHours(std::max(Rules().MaxAfkDuration, 0)); }
PlayerDailyReward& AfkCollectController::Daily() { return QovApp::Instance().profile->dailyRewardProfile; }

void AfkCollectController::Setup(std::vector<GameAfkCollectConfig> newConfigs) {
  configs = std::move(newConfigs);
  maxLevel = 0;
  for (const GameAfkCollectConfig& config : configs) maxLevel = std::max(maxLevel, config.level);
}

Task<> AfkCollectController::Initialize(const VnUserProfile&) {
  isInitialized = false;
  // Held across the await, to notice if the profile has been replaced meanwhile.
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  co_await WorldTimeAPI::Loaded();
  if (!IsAlive() || QovApp::Instance().profile != profile) co_return;  // somebody else plays by now
  // Has to be set before the OnFrame below, which otherwise returns at once.
  isInitialized = true;
  localLatestTimeStack = 0;
  PlayerDailyReward& daily = Daily();
  // The remote limits may have shrunk since the profile was saved: 5 saved chances under a limit
  // of 3 become 3.
  daily.currentAfkCollectByAdsSlot = std::clamp(daily.currentAfkCollectByAdsSlot, 0, Rules().MaxAfkCollectByAdsSlot);
  daily.currentAfkCollectByStaminaAdsSlot =
      std::clamp(daily.currentAfkCollectByStaminaAdsSlot, 0, Rules().MaxAfkByStaminaSlot);
  OnFrame();
  TellOfNews();
}

// ---- the clock

void AfkCollectController::OnFrame() {
  if (!isInitialized) return;
  const std::optional<DateTime>& since = Daily().latestReceiveAfkCollect;
  // A missing start, or one written under a wrong clock, begins the wait anew from now.
  if (!since || WorldTimeAPI::IsFromWrongClock(since->ToUtc())) SetOut();
  if (!AreChancesOfToday()) RefillChances();
  UpdateAfkStack();
  onTickEvent(std::min(GetCurrentTime(), MaxPeriod()));
}

void AfkCollectController::SetOut() {
  Daily().latestReceiveAfkCollect = WorldTimeAPI::GetCurrentUtcDateTime();
  // Starting from zero lets the first full period after a claim count as news again.
  localLatestTimeStack = 0;
  MarkChanged();
}

/// An older phone or backend only knows when they came.
bool AfkCollectController::AreChancesOfToday() {
  const PlayerDailyReward& daily = Daily();
  const std::optional<DateTime> refilled = daily.LocalLatestUseAdsToAfkCollect();
  // A stored day number wins; only without one is the day worked out from the refill time.
  const int day = daily.chancesDay > 0 || !refilled ? daily.chancesDay : PlayerDailyReward::DayNumber(*refilled);
  return day == PlayerDay::Number();
}

void AfkCollectController::RefillChances() {
  PlayerDailyReward& daily = Daily();
  // This stamp also identifies the batch of chances: UseChance compares it with the one its caller
  // saw.
  daily.latestUseAdsToAfkCollect = WorldTimeAPI::GetCurrentUtcDateTime();
  daily.chancesDay = PlayerDay::Number();
  daily.currentAfkCollectByAdsSlot = Rules().MaxAfkCollectByAdsSlot;
  daily.currentAfkCollectByStaminaAdsSlot = Rules().MaxAfkByStaminaSlot;
  MarkChanged();
  QovApp::Instance().SyncChangedData();
  TellOfNews();
}

void AfkCollectController::UpdateAfkStack() {
  const int periods = CountPeriods(GetCurrentTime());
  // Tells only of a rise: from 2 to 3 is news, 3 to 3 is not, and a fall is stored silently.
  if (periods > std::exchange(localLatestTimeStack, periods)) TellOfNews();
}

void AfkCollectController::TellOfNews() {
  onAfkDataUptime();
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

// ---- what there is to claim

TimeSpan AfkCollectController::GetCurrentTime() const {
  if (!isInitialized || !Daily().latestReceiveAfkCollect) return {};
  // A start that lies in the future counts as no time passed.
  return std::max(WorldTimeAPI::GetCurrentUtcDateTime() - Daily().latestReceiveAfkCollect->ToUtc(), TimeSpan());
}

int AfkCollectController::CountPeriods(TimeSpan time) {
  // Only whole periods count, up to the limit: with periods of 2 hours and a limit of 12, 5 hours
  // give 2 and 30 hours give 6.
  return int(std::clamp(time, TimeSpan(), MaxPeriod()).ticks / PeriodAfk().ticks);
}

std::vector<GameResource> AfkCollectController::GetCurrentTimeCollectRewards() const {
  const int periods = CountPeriods(GetCurrentTime());
  return periods > 0 ? Times(RewardsOfPeriod(), periods) : std::vector<GameResource>();
}

int AfkCollectController::GetAfkLevel() const {
  const auto& profile = QovApp::Instance().profile;
  // Levels start at 1 and stop at the highest row: with 10 levels, rpgLevel 0 gives 1, 9 gives 10,
  // and 25 still gives 10. Without rows it is 1.
  return std::clamp(profile ? profile->rpgLevel : 0, 0, std::max(maxLevel - 1, 0)) + 1;
}

const std::vector<GameResource>& AfkCollectController::RewardsOfPeriod() const {
  // Outlives the call, so a reference to it can be returned when no row matches.
  static const std::vector<GameResource> none;
  const auto row = std::ranges::find(configs, GetAfkLevel(), &GameAfkCollectConfig::level);
  return row == configs.end() ? none : row->listReward;
}

std::vector<GameResource> AfkCollectController::GetPeriodTimeCollectRewards() const { return RewardsOfPeriod(); }
std::vector<GameResource> AfkCollectController::GetQuickCollectRewards() const {
  return Times(RewardsOfPeriod(), quickPeriods);
}

int AfkCollectController::GetPeriodTimeRewardAmount(CurrencyType type) const {
  for (const GameResource& reward : RewardsOfPeriod())
    if (reward.itemCategory == ItemCategory::Currency && reward.id == int(type)) return reward.amount;
  return 0;
}

int AfkCollectController::GetQuickCollectByAdsSlot() const {
  return isInitialized ? Daily().currentAfkCollectByAdsSlot : 0;
}
int AfkCollectController::GetQuickCollectByStaminaSlot() const {
  return isInitialized ? Daily().currentAfkCollectByStaminaAdsSlot : 0;
}

// ---- claims

bool AfkCollectController::ClaimTimeRewards(const std::optional<DateTime>& since) {
  // The caller passes the start time its rewards were reckoned from. A claim moves that time, so a
  // second one with the old value is refused and pays nothing twice.
  if (Daily().latestReceiveAfkCollect != since) return false;
  SetOut();
  return true;
}

bool AfkCollectController::ClaimByAds(const std::optional<DateTime>& since) {
  return UseChance(&PlayerDailyReward::currentAfkCollectByAdsSlot, since);
}
bool AfkCollectController::ClaimByStamina(const std::optional<DateTime>& since) {
  return UseChance(&PlayerDailyReward::currentAfkCollectByStaminaAdsSlot, since);
}

bool AfkCollectController::UseChance(int PlayerDailyReward::* slots, const std::optional<DateTime>& since) {
  PlayerDailyReward& daily = Daily();
  // If the chances were refilled after the caller looked, the claim still holds but takes nothing
  // from the new batch. Without a stamp the current batch is charged.
  if (since && since != daily.latestUseAdsToAfkCollect) return true;  // it went with its day
  if (daily.*slots < 1) return false;
  --(daily.*slots);
  MarkChanged();
  return true;
}

void AfkCollectController::ShowStaminaPopup(Callback<> onClose) {
  if (afkCollectPopup) afkCollectPopup->Show(std::move(onClose));
}

}  // namespace Varnholt
