/*
 * Counts stamina by the clock: the wallet holds the points, the profile the time from which the
 * next one grows. `Grow` turns the time that has passed into whole points, and
 * `UpdateStaminaChange` books them and moves that time on. Spending and gifts take the same way,
 * after a `Grow` of their own. `OnFrame` starts once `SetupStamina` is through; it adds points
 * when they are due and keeps the countdown in between.
 */
#include "game/economy/stamina_manager.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/world_time_api.h"
#include "game/data/profile/stamina_time.h"
#include "game/economy/currency_manager.h"
#include "game/economy/popup_stamina.h"

namespace Varnholt {

using Qov::QovApp;
using Qov::RemoteConfigSDK;

static int MaxStamina() { return RemoteConfigSDK::Values().maxStamina; }
// Whole minutes, rounded down: 330 gives 5. At least 1, since `Grow` divides by it.
static int MinutesPerPoint() { return std::max(int(RemoteConfigSDK::Values().timeAddaStamina) / 60, 1); }
static int Held() { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Stamina); }

/// Read anew only when the profile says something else.
const DateTime& StaminaManager::GrowsSince() {
  const VnUserProfile& profile = *QovApp::Instance().profile;
  // Two missing texts are equal, so the second test makes sure that the time is read then, too.
  if (timeInProfile != profile.timeGetStamina || !timeInProfile) {
    timeInProfile = profile.timeGetStamina;
    growsSince = StaminaTime::Read(profile);
  }
  return growsSince;
}

void StaminaManager::SetGrowsSince(const DateTime& utc) {
  StaminaTime::Write(*QovApp::Instance().profile, utc);
  growsSince = utc;
  // Remembers the text just written, so that `GrowsSince` doesn't read it back.
  timeInProfile = QovApp::Instance().profile->timeGetStamina;
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Data, true);
}

/// A phone whose clock had to guess may have taken some ahead: that time has to pass first.
TimeSpan StaminaManager::TimeGrown() {
  if (!WorldTimeAPI::IsKnown()) return {};
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
  if (WorldTimeAPI::IsFromWrongClock(GrowsSince())) SetGrowsSince(now);
  // `GrowsSince` has brought the field up to date above. Time before `fullUntil` doesn't count,
  // and a start that lies ahead gives a negative span, from which no points come.
  return now - std::max(growsSince, fullUntil);
}

void StaminaManager::SetupStamina() {
  // Belongs to whoever played before, and would hold back what has grown for this player.
  fullUntil = {};
  if (QovApp::Instance().profile->timeGetStamina.value_or("").empty()) {
    CurrencyManager::Instance()->AddByItself(CurrencyType::Stamina, MaxStamina() - Held());
    SetGrowsSince(WorldTimeAPI::GetCurrentUtcDateTime());
  }
  CalculateStamina();
  isInitialized = true;
}

void StaminaManager::OnUserSignOut() {
  isInitialized = false;
  if (staminaPopup) staminaPopup->Close();
}

/// False when there was nothing to add.
bool StaminaManager::Grow() {
  // With 5 minutes per point, 12 minutes give 2 points; the other 2 minutes stay on the clock for
  // the next.
  const int points = Held() < MaxStamina() ? int(TimeGrown().TotalMinutes() / MinutesPerPoint()) : 0;
  if (points > 0) UpdateStaminaChange(points, "", "", true);
  return points > 0;
}

void StaminaManager::CalculateStamina() {
  Pause = false;
  // When points were added, `UpdateStaminaChange` posts this event itself.
  if (!Grow()) EventDispatcher::PostEvent(EventID::UpdateCountdownTimer, this, Held() < MaxStamina());
}

void StaminaManager::OnFrame() {
  if (!isInitialized) return;
  // Moves on with each full frame, even during a pause, so that the first point after spending
  // takes its whole time.
  if (Held() >= MaxStamina()) return void(fullUntil = WorldTimeAPI::GetCurrentUtcDateTime());
  if (Pause) return;
  const TimeSpan elapsed = TimeGrown();
  if (elapsed.TotalMinutes() >= MinutesPerPoint())
    CalculateStamina();
  else
    cooldownTime = float(MinutesPerPoint() * 60 - elapsed.TotalSeconds());
}

// Asking ends a pause, as `CalculateStamina` clears the flag.
bool StaminaManager::EnoughStamina(int requiredStamina) {
  if (Pause) CalculateStamina();  // a battle may have lasted for some points
  return Held() >= requiredStamina;
}
bool StaminaManager::EnoughStaminaToPlay() { return EnoughStamina(RemoteConfigSDK::Values().staminaMinusOnPlay); }
/// What has grown by then belongs to the time before: there may have been no room for all of it.
void StaminaManager::MinusStamina(int amount, const std::string& location, const std::string& eventOc) {
  // With 29 of 30 held and 3 points due, spending 5 leaves 25: growth stops at 30 first. The other
  // way round it would be 24 + 3 = 27.
  Grow();
  UpdateStaminaChange(-amount, location, eventOc, false);
}
void StaminaManager::AddStamina(int amount, const std::string& location, const std::string& eventOc) {
  Grow();
  UpdateStaminaChange(amount, location, eventOc, false);
}

void StaminaManager::ShowStaminaPopup(Callback<> onClose) {
  if (staminaPopup) staminaPopup->Show(std::move(onClose));
}

/// The time is set first: whoever hears of the change may ask at once what has grown.
void StaminaManager::UpdateStaminaChange(int change, const std::string& location, const std::string& eventOc,
                                         bool onClock) {
  const int before = Held(), most = MaxStamina();
  // In 64 bits, so that a large gift can't overflow the sum.
  const int64_t sum = int64_t(before) + change;
  if (sum < 0) return;
  // The clock fills up to the maximum and no further; a gift may go beyond.
  const int after = std::min(Holdable(sum), onClock ? most : std::numeric_limits<int>::max());
  // Reaching the maximum or falling below it starts the clock anew. Otherwise growth moves it by
  // the minutes its points took, and spending or gifts leave it alone, so that a begun point isn't
  // lost.
  if ((before < most) != (after < most))
    SetGrowsSince(WorldTimeAPI::GetCurrentUtcDateTime());
  else if (onClock)
    SetGrowsSince(std::max(GrowsSince(), fullUntil) + TimeSpan::FromMinutes((after - before) * MinutesPerPoint()));
  CurrencyManager& wallet = *CurrencyManager::Instance();
  const bool isDone = onClock       ? wallet.AddByItself(CurrencyType::Stamina, after - before)
                      : change >= 0 ? wallet.AddCurrency(CurrencyType::Stamina, after - before, location, eventOc)
                                    : wallet.RemoveCurrency(CurrencyType::Stamina, -change, location, eventOc);
  if (!isDone) return;
  EventDispatcher::PostEvent(EventID::Stamina, this);
  EventDispatcher::PostEvent(EventID::UpdateCountdownTimer, this, after < most);
}

}  // namespace Varnholt
