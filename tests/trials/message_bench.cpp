/*
 * Raises popups, toasts, notices and the loading screen on demand, so that each can be looked at
 * by itself. Most methods pass straight to the shared notification controller, and their answers
 * come back as toasts. The loading screen and the error are the exception: Wait and ShowError put
 * them up, and one routine takes both down again.
 */
#include "tests/trials/message_bench.h"

#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/popups/popup_scheduler.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/data/saves/core_data.h"

namespace Varnholt {

// The first is how long the loading screen stays, the second how long the popup of AskWithLimit
// does.
constexpr float waitingTime = 2, timeLimit = 3;  // seconds

static NotificationController& Box() { return *NotificationController::instance; }

void MessageBench::Ask() {
  Box()
      .Initialize()
      .WithTitle("Gift", true)
      .SetText("A chest was washed ashore.<br>Shall we open it?")
      .WithNoButton("Later", nullptr)
      .WithYesButton("Open", {this, [this] { Toast("It holds <sprite=gem> 25"); }})
      .WithExitButton(nullptr)
      .Show();
}

// There is no other button and no action behind OK, so pressing it and letting the time run out
// lead to nothing further here.
void MessageBench::AskWithLimit() {
  Box().Initialize().SetText("This closes by itself.").WithYesButton("OK", nullptr).WithTimeout(timeLimit).Show();
}

void MessageBench::TellNotEnough() {
  Box().ShowPopupNotEnoughResources({this, [this] { Toast("To the shop!"); }});
}

void MessageBench::Toast(const std::string& text) { Box().ShowToast(text); }

void MessageBench::GrowingToast(const std::string& text) {
  Box().ShowToast(text, 800, 160, 0.3f, 0.3f, 1.5f, true, true);
}

// The number goes up before it is used, so the first is "Notice 1"; it tells queued notices apart.
void MessageBench::Notice() { notices->SchedulePopup("Notice " + std::to_string(++noticeCount)); }

// Returns at once; the routine takes the loading screen away two seconds later.
void MessageBench::Wait(bool isSeen) {
  LoadingFX::Instance()->ToggleLoading(true, isSeen);
  StartRoutine(StopWaiting());
}

Routine MessageBench::StopWaiting() {
  co_await RealSeconds(waitingTime);
  LoadingFX::Instance()->ToggleLoading(false);
  // Needed after ShowError, which relies on Wait to clear its error too.
  LoadingFX::Instance()->ToggleError(false, "");
}

void MessageBench::ShowError() {
  CoreData::Instance()->globalData.isDebug = true;  // until the game ends; nothing saves it here
  LoadingFX::Instance()->ToggleError(true, "The backend answers 503 to /profile/sync");
  // Brings the loading screen up with the error and starts the routine that ends both.
  Wait(true);
}

void MessageBench::AskName() {
  Box().ShowSetNamePanel({this, [this] { Toast("Nice to meet you!"); }});
}

void MessageBench::FailToSwitch() { SceneLoaderHelper::LoadSceneAddictive("Nowhere", true); }

}  // namespace Varnholt
