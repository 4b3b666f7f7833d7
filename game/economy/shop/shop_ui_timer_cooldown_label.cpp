/*
 * Stores the target time even while the node is inactive, so that OnEnable can start the countdown
 * that SetCooldownTime had to skip.
 */
#include "game/economy/shop/shop_ui_timer_cooldown_label.h"

#include "game/core/texts/localization_manager.h"
#include "game/core/time/event_time_countdown_helper.h"
#include "game/core/time/player_day.h"

namespace Varnholt {

void ShopUITimerCooldownLabel::OnEnable() {
  if (targetTime) SetCooldownTime(*targetTime);
}

void ShopUITimerCooldownLabel::SetCooldownTime(DateTime time) {
  targetTime = time;
  // Comes before the active check, so a hidden label keeps no earlier countdown running.
  countdown.Stop();
  if (node->IsActive())
    countdown = EventTimeCountdownHelper::CountdownUTCTime(PlayerDay::ToUtc(time), timeLabel.Get(), FomatTime::HaMaS, 1,
                                                           Localized(timeFormat));
}

}  // namespace Varnholt
