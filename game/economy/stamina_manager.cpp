#include "game/economy/stamina_manager.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/world_time_api.h"
#include "game/economy/currency_manager.h"
#include "game/economy/popup_stamina.h"

namespace Varnholt {

using Qov::QovApp;
using Qov::RemoteConfigSDK;
using StringFormat::DateTimeFormat;

static int MaxStamina() { return RemoteConfigSDK::Values().maxStamina; }
static int MinutesPerPoint() { return std::max(int(RemoteConfigSDK::Values().timeAddaStamina) / 60, 1); }
static int Held() { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Stamina); }

/// Since then the next point grows. Read anew only when the profile says something else.
const DateTime& StaminaManager::TimeGetStamina() {
  const std::optional<std::string>& text = QovApp::Instance().profile->timeGetStamina;
  if (timeInProfile != text || !text) {
    timeInProfile = text;
    timeGetStamina = StringFormat::StringToDateTime(text.value_or(""), DateTimeFormat::DateAndTime);
  }
  return timeGetStamina;
}
void StaminaManager::SetTimeGetStamina(const DateTime& time) {
  timeGetStamina = time;
  timeInProfile = StringFormat::DateTimeToString(time, DateTimeFormat::DateAndTime);
  QovApp::Instance().profile->timeGetStamina = timeInProfile;
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
}

TimeSpan StaminaManager::TimeGrown() {
  const DateTime now = WorldTimeAPI::GetCurrentDateTime();
  if (TimeGetStamina() > now) SetTimeGetStamina(now);  // the clock or its time zone has changed
  return now - timeGetStamina;
}

void StaminaManager::SetupStamina() {
  if (QovApp::Instance().profile->timeGetStamina.value_or("").empty()) {
    CurrencyManager::Instance()->AddByItself(CurrencyType::Stamina, MaxStamina() - Held());
    SetTimeGetStamina(WorldTimeAPI::GetCurrentDateTime());
  }
  CalculateStamina();
  isInitialized = true;
}

void StaminaManager::OnUserSignOut() {
  isInitialized = false;
  if (staminaPopup) staminaPopup->Close();
}

void StaminaManager::CalculateStamina() {
  Pause = false;
  const int points = Held() < MaxStamina() ? int(TimeGrown().TotalMinutes() / MinutesPerPoint()) : 0;
  if (points > 0) return UpdateStaminaChange(points, "", "", true);
  EventDispatcher::PostEvent(EventID::UpdateCountdownTimer, this, Held() < MaxStamina());
}

void StaminaManager::OnFrame() {
  if (!isInitialized || Pause || Held() >= MaxStamina()) return;
  const TimeSpan elapsed = TimeGrown();
  if (elapsed.TotalMinutes() >= MinutesPerPoint())
    CalculateStamina();
  else
    cooldownTime = float(MinutesPerPoint() * 60 - elapsed.TotalSeconds());
}

bool StaminaManager::EnoughStamina(int requiredStamina) {
  if (Pause) CalculateStamina();  // a battle may have lasted for some points
  return Held() >= requiredStamina;
}
bool StaminaManager::EnoughStaminaToPlay() { return EnoughStamina(RemoteConfigSDK::Values().staminaMinusOnPlay); }
void StaminaManager::MinusStamina(int amount, const std::string& location, const std::string& eventOc) {
  UpdateStaminaChange(-amount, location, eventOc, false);
}
void StaminaManager::AddStamina(int amount, const std::string& location, const std::string& eventOc) {
  UpdateStaminaChange(amount, location, eventOc, false);
}

void StaminaManager::ShowStaminaPopup(Callback<> onClose) {
  if (staminaPopup) staminaPopup->Show(std::move(onClose));
}

void StaminaManager::UpdateStaminaChange(int change, const std::string& location, const std::string& eventOc,
                                         bool onClock) {
  const int before = Held(), most = MaxStamina();
  const int64_t sum = int64_t(before) + change;
  const int after = std::min(Holdable(sum), onClock ? most : std::numeric_limits<int>::max());
  CurrencyManager& wallet = *CurrencyManager::Instance();
  const bool isDone = onClock ? wallet.AddByItself(CurrencyType::Stamina, after - before)
                      : change >= 0
                          ? wallet.AddCurrency(CurrencyType::Stamina, after - before, location, eventOc)
                          : sum >= 0 && wallet.RemoveCurrency(CurrencyType::Stamina, -change, location, eventOc);
  if (!isDone) return;
  EventDispatcher::PostEvent(EventID::Stamina, this);
  if ((before < most) != (after < most))
    SetTimeGetStamina(WorldTimeAPI::GetCurrentDateTime());
  else if (onClock && after > before)
    SetTimeGetStamina(TimeGetStamina() + TimeSpan::FromMinutes((after - before) * MinutesPerPoint()));
  EventDispatcher::PostEvent(EventID::UpdateCountdownTimer, this, after < most);
}

}  // namespace Varnholt
