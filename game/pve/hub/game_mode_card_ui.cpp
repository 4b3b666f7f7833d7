/*
 * Fills one mode's card: stage, price, lock and countdown are set by separate calls. SetUI hides
 * the countdown, so SetTextCountdown has to follow it.
 */
#include "game/pve/hub/game_mode_card_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/event_time_countdown_helper.h"

namespace Varnholt {

void GameModeCardUI::OnWake() {
  _btn = Get<Engine::Button>();
  countdownObj->SetActive(false);
}

void GameModeCardUI::SetUI(int stage, std::function<void()> onClick, bool showAds) {
  txtStage->node->SetActive(stage >= 1);
  txtStage->SetText(Localized(stageTxt, {stage}));
  currencyCost->SetActive(!showAds);
  adsCost->SetActive(showAds);
  countdownObj->SetActive(false);
  // The card can be set up repeatedly; without this, one click would also run the handlers of
  // earlier calls.
  _btn->clicked.RemoveAll(this);
  _btn->clicked.Add(this, std::move(onClick));
}

void GameModeCardUI::SetStats(bool isLocked, int round) {
  SetStats(isLocked);
  // Comes after the plain SetStats, which empties this text. Chapter 2, counted from 0, is shown
  // as 3.
  if (isLocked) txtStageLocked->SetText(Localized("HUB_UNLOCKS_AT_CHAPTER", {round + 1}));
}

void GameModeCardUI::SetStats(bool isLocked) {
  normal->SetActive(!isLocked);
  locked->SetActive(isLocked);
  txtStageLocked->SetText("");
}

void GameModeCardUI::SetTextCountdown(const DateTime& time, std::function<void()> onTimeEnd) {
  countdownObj->SetActive(true);
  // The former countdown would otherwise go on writing to the same label.
  countdown.Stop();
  countdown = EventTimeCountdownHelper::CountdownUTCTime(time, txtCountdown.Get(), FomatTime::HaMaS, 1, "",
                                                         std::move(onTimeEnd));
}

}  // namespace Varnholt
