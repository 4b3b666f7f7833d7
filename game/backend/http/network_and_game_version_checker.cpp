#include "game/backend/http/network_and_game_version_checker.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/files/network_utils.h"

namespace Qov {

constexpr float secondsBetweenDots = 0.5f;

Task<> NetworkAndGameVersionChecker::Check() {
  txtLoading->SetText("Checking network connection");
  isNetworkAvailable = co_await NetworkUtils::CheckConnectionAsync();
  if (!IsAlive()) co_return;
  txtLoading->SetText("Checking network connection done");
  if (!isNetworkAvailable) co_return;
  txtLoading->SetText("Checking game version");
  doneCheckingGameVersion = co_await QovApp::Instance().gameConfigServiceProxy.CheckGameVersion();
}

Routine NetworkAndGameVersionChecker::IEUpdateCheckingGameVersionTxt() {
  for (int dots = 0; !doneCheckingGameVersion; dots = (dots + 1) % 3) {
    constexpr const char* texts[] = {"Checking game version .", "Checking game version . .",
                                     "Checking game version . . ."};
    txtLoading->SetText(texts[dots]);
    co_await Seconds(secondsBetweenDots);
  }
}

}  // namespace Qov
