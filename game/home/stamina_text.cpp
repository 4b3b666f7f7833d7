/*
 * Keeps an amount label, a fill bar and a countdown in step with the player's stamina. Change
 * events lead to UpdateData, which rewrites all three, while a timer event shows or hides the
 * countdown and decides whether OnFrame goes on refreshing it.
 */
#include "game/home/stamina_text.h"

#include "engine/format/date_time.h"
#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"

namespace Varnholt {

void StaminaText::OnStart() {
  EventDispatcher::RegisterListener(EventID::UpdateCountdownTimer, this, &StaminaText::ToggleCountdownTimer);
  for (EventID change : {EventID::Stamina, EventID::UpdateCurrencyText})
    EventDispatcher::RegisterListener(change, this, &StaminaText::UpdateData);
  // Filled once by hand, because the listeners above hear only of changes that come later.
  UpdateData();
  StaminaManager::Instance()->CalculateStamina();
  btnBuy->clicked.Add(this, [] {
    StaminaManager::Instance()->ShowStaminaPopup();
    CoreAnalytic::SafeLogEvent(false, EventName::bc_stamina_home_click);
  });
}

void StaminaText::UpdateData() {
  const int most = Qov::RemoteConfigSDK::Values().maxStamina;
  const int held = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Stamina);
  text->SetText(Format("{0}/{1}", {held, most}));
  // 5 of 20 fills a quarter. An amount at or above the maximum fills the bar and no more, and that
  // branch also keeps a maximum of 0 out of the division.
  imgSlider->SetValue(held < most ? float(held) / float(most) : 1);
  ShowTime();
}

void StaminaText::ToggleCountdownTimer(bool state) {
  timerText->node->SetActive(state);
  _canUpdate = state;
}

void StaminaText::OnFrame() {
  if (_canUpdate) ShowTime();
}

void StaminaText::ShowTime() {
  const TimeSpan left = TimeSpan::FromSeconds(StaminaManager::Instance()->CooldownTime());
  timerText->SetText(Format("{0:00}:{1:00}", {left.Minutes(), left.Seconds()}));
}

}  // namespace Varnholt
