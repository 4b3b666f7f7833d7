/*
 * Offers three ways out of one question: rate in the store, send a comment, or close. They share
 * isAnswered, and whichever comes first sets it, so the popup is left once and later taps do
 * nothing. Opening the comment form is no answer yet and leaves the flag alone.
 */
#include "game/home/notices/rating_popup.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/pop_in.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/helpers/tallowend_utils.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/offers/home_popup_showing_manager.h"

namespace Varnholt {

void RatingPopup::OnWake() {
  CoreAnalytic::SafeLogEvent(false, EventName::rating_popup_appear);
  closeBtn->clicked.Add(this, &RatingPopup::Close);
  commentBtn->clicked.Add(this, &RatingPopup::ShowComment);
  rateBtn->clicked.Add(this, &RatingPopup::Rate);
  sendCommentBtn->clicked.Add(this, &RatingPopup::SendComment);
}

void RatingPopup::Rate() {
  if (std::exchange(isAnswered, true)) return;
  // RatingPopupShowingManager reads this mark and doesn't open the popup again while it is set.
  // Closing or commenting doesn't set it.
  PlayerPrefsData::SetClickYesRatingPopup(true);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_love_it);
  AskForReview();
}

/// Where the store doesn't ask by itself, its page opens.
Task<> RatingPopup::AskForReview() {
  try {
    co_await Device::RequestReview();
  } catch (const Cancelled&) {
    // Passed on before the general handler can take a cancelled wait for a failed request and open
    // the store page.
    throw;
  } catch (const std::exception& failure) {
    Log(std::string("the store asks for no rating: ") + failure.what());
    TallowendUtils::GoToAppStore();
  }
  // The popup may have gone during the request.
  if (IsAlive()) Leave();
}

void RatingPopup::ShowComment() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_nope);
  commentPopup->SetActive(true);
}

void RatingPopup::SendComment() {
  if (std::exchange(isAnswered, true)) return;
  Qov::QovApp::Instance().reviewService.SendReviewAsync(inputField->Text());
  Leave();
}

void RatingPopup::Close() {
  if (!std::exchange(isAnswered, true)) Leave();
}

void RatingPopup::Leave() { HomePopupShowingManager::Leave(Get<PopIn>()); }

}  // namespace Varnholt
