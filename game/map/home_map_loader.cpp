/*
 * Signs in first when nobody is, then waits for the map manager, hands it the stored island and at
 * last switches the camera control on. The waits for the service and the manager also end when
 * this component dies, and then nothing more is done. A failure leads to a question: yes runs
 * LoadMap again, without the sign-in, and no loads the home UI.
 */
#include "game/map/home_map_loader.h"

#include "engine/base/log.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/map/cameras/base_camera_controller.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

static IMapManagementService* IslandService() {
  // Null until both the container and its map service exist, which is what Begin waits for.
  return ServiceContainer::instance ? ServiceContainer::instance->mapService.get() : nullptr;
}

Task<> HomeMapLoader::Begin() {
  // A second sign-in would end by closing every other scene, this one too.
  if (!Qov::QovApp::Instance().isLoggedIn) {
    co_await AddressableSceneManager::LoadSceneAsync("InitialScene", SceneMode::Additive, true, true);
    co_await Until([this] { return !IsAlive() || IslandService(); });
  }
  if (IsAlive()) co_await LoadMap();
}

Task<> HomeMapLoader::LoadMap() {
  co_await Until([this] { return !IsAlive() || PvPMapManager::Exists(); });
  if (!IsAlive()) co_return;
  if (!IslandService()) {
    LogError("there is no map service to take the island from");
    co_return OfferRetry();
  }
  const IslandMap island = IslandService()->LoadMapData();
  const bool stands =
      co_await PvPMapManager::Instance()->LoadMap(island.first, island.second, true, true, ThemeConfig::firstTheme);
  // The component may have died while the map was loading, so this comes before any member is
  // used.
  if (!IsAlive()) co_return;
  if (!stands) co_return OfferRetry();
  basementCameraController->SetEnabled(true);
}

void HomeMapLoader::OfferRetry() {
  // The curtain goes first, or it would still cover the question.
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
  if (const auto& box = NotificationController::instance)
    box->Initialize()
        .SetErrorTitle()
        .SetText(Localized("NOTIF_LOAD_FAILED"))
        .WithYesButton(Localized("RETRY"), {this, [this] { LoadMap(); }})
        .WithNoButton(Localized("BATTLE_HOME"), [] { SceneLoaderHelper::LoadSceneAddictive("UI_Home", true); })
        .Show();
}

}  // namespace Varnholt
