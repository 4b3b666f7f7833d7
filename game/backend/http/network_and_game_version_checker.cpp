#include "game/backend/http/network_and_game_version_checker.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/files/network_utils.h"
#include "game/core/texts/localization_manager.h"

namespace Qov {

constexpr float secondsBetweenDots = 0.5f;

Task<> NetworkAndGameVersionChecker::Check() {
  txtLoading->SetText(Localized("LOADING_CONNECT"));
  isNetworkAvailable = co_await NetworkUtils::CheckConnectionAsync();
  if (!IsAlive()) co_return;
  txtLoading->SetText(Localized("LOADING_CONNECT_DONE"));
  if (!isNetworkAvailable) co_return;
  txtLoading->SetText(Localized("LOADING_VERSION"));
  doneCheckingGameVersion = co_await QovApp::Instance().gameConfigServiceProxy.CheckGameVersion();
}

Routine NetworkAndGameVersionChecker::IEUpdateCheckingGameVersionTxt() {
  for (int dots = 0; !doneCheckingGameVersion; dots = (dots + 1) % 3) {
    constexpr const char* endings[] = {" .", " . .", " . . ."};
    txtLoading->SetText(Localized("LOADING_VERSION") + endings[dots]);
    co_await Seconds(secondsBetweenDots);
  }
}

}  // namespace Qov
