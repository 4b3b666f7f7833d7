#include "game/pvp/match_making_manager.h"

#include "game/core/notification_controller.h"
#include "game/data/core_data.h"

namespace Varnholt {

/// So far everybody is found on the device.
void MatchMakingManager::StartBattleWithUser(const std::string&, std::function<void()> onFail, const Guid&,
                                             const Cancellation& search) {
  currentResponse.reset();
  if (search.IsCancelled()) return;
  currentResponse = CoreData::Instance()->globalData.GetLocalMatch();
  if (currentResponse)
    onComplete();
  else
    ShowMatchingErrorNotification(std::move(onFail));
}

void MatchMakingManager::ShowMatchingErrorNotification(std::function<void()> onFail) {
  NotificationController::instance->Initialize()
      .WithTitle("INFOMATION", false)
      .SetText("We couldn't find a suitable match for you at this time.\nPlease try again.!")
      .WithYesButton("OK", std::move(onFail))
      .Show();
}

}  // namespace Varnholt
