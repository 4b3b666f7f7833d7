/*
 * Runs scene switches as coroutines while the curtain hides them. The steps of a switch go to
 * Watch, which awaits them, logs an exception and hands over to OfferRetry, so a step reports
 * failure simply by throwing. LoadSceneAddictive closes the curtain itself; LoadBattleScene needs
 * it closed beforehand, so LoadBattleSceneAddictive and the battle's retry wrap it in
 * BehindCurtain. For battles the mode and map type are stored before loading, and the completion
 * callback waits until the battle's controller exists.
 */
#include "game/core/scenes/scene_loader_helper.h"

#include "engine/base/log.h"
#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/time_tracking.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/battle_fee.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

constexpr const char* battleScene = "BattleScene";
constexpr int mapPollingTime = 100, mapSettlingTime = 500;  // milliseconds

/// A switch belongs to the curtain: whoever asked for it goes with the old scene.
static void BehindCurtain(std::function<void()> steps) {
  TransitionFX::Instance()->StartFade({TransitionFX::Instance(), std::move(steps)});
}

/// Opens the curtain on the scene that is still there, and asks. Whoever stays has paid for no battle, nor has who is
/// signed out meanwhile.
static Task<> OfferRetry(std::function<void()> retry, bool canStay) {
  TransitionFX::Instance()->EndFade();
  LoadingFX::ToggleIfThere(false);
  const auto& box = NotificationController::instance;
  if (!box) co_return;
  // Shared because the button's callback and this coroutine each hold a copy, and the coroutine
  // reads the answer after the box has closed.
  const auto triesAgain = std::make_shared<bool>(false);
  auto again = [triesAgain, retry = std::move(retry)] { *triesAgain = true, retry(); };
  box->Initialize()
      .SetErrorTitle()
      .SetText(Localized("NOTIF_LOAD_FAILED"))
      .WithYesButton(Localized("RETRY"), {TransitionFX::Instance(), again});
  if (canStay) box->WithNoButton(Localized("CANCEL"), nullptr);
  box->Show();
  // Ends too when the box itself is gone; that counts as no retry.
  co_await While([&] { return box && box->IsShowing(); });
  if (!*triesAgain) BattleFee::GiveBack();
}

/// The curtain never stays closed over a switch that failed.
static Task<> Watch(Task<> steps, std::function<void()> retry, bool canStay) {
  try {
    co_await steps;
  } catch (...) {
    LogError("while switching scenes", std::current_exception());
    // A handler can't await, so the question runs on by itself after Watch ends.
    OfferRetry(std::move(retry), canStay);
  }
}

static Task<> Open(std::string sceneName) {
  if (!co_await AddressableSceneManager::LoadNewScene(sceneName))
    throw std::runtime_error("the scene " + sceneName + " can't be loaded");
}

static Task<> Switch(std::string sceneName, bool isFadeOut) {
  co_await Open(sceneName);
  if (isFadeOut) TransitionFX::Instance()->EndFade();
}

void SceneLoaderHelper::LoadSceneAddictive(const std::string& sceneName, bool isFadeOut) {
  // A retry runs the whole method again, closing the curtain that the question had opened. There
  // is no cancel button here.
  BehindCurtain([=] { Watch(Switch(sceneName, isFadeOut), [=] { LoadSceneAddictive(sceneName, isFadeOut); }, false); });
}

// ---- battles

static Task<> SwitchToBattle(BattleMode mode, int mapType, Callback<> onComplete) {
  GameEventManager& events = *GameEventManager::Instance();
  events.targetGameMode = mode;
  events.targetMapType = mapType;
  co_await Open(battleScene);
  while (!BattleController::Instantiated()) {
    co_await NextFrame();
    // Without this check the loop would wait for ever once the battle scene was unloaded;
    // onComplete is then not called.
    if (!AddressableSceneManager::IsSceneLoaded(battleScene)) co_return;
  }
  BattleController::instance->battleMode = mode;
  onComplete();
}

void SceneLoaderHelper::LoadBattleScene(BattleMode mode, int mapType, Callback<> onComplete) {
  // The way from the sign-in leads nowhere else.
  const bool canStay = BattleController::instance || AddressableSceneManager::IsSceneLoaded(SceneName::MainMenuScene);
  const auto retry = [=] { BehindCurtain([=] { LoadBattleScene(mode, mapType, onComplete); }); };
  Watch(SwitchToBattle(mode, mapType, onComplete), retry, canStay);
}

static Task<> ReportPvpBattle() {
  while (PvPMapManager::Exists() && !PvPMapManager::Instance()->isInitialized) co_await Delay(mapPollingTime);
  // With the map ready after 230 ms, the polls at 0, 100 and 200 fail, the one at 300 passes, and
  // the report goes out at about 800 ms.
  co_await Delay(mapSettlingTime);
  float duration = TimeTracking::Exists() ? TimeTracking::Instance()->timeOpenApp : 0;
  if (CoreAnalytic::Exists())
    CoreAnalytic::Instance()->TrackGameFlow(EventName::load_first_battle_done, {{"duration", duration}}, true, false);
}

void SceneLoaderHelper::LoadBattleSceneAddictive() {
  BehindCurtain([] { LoadBattleScene(BattleMode::Pvp, 0, [] { ReportPvpBattle(); }); });
}

}  // namespace Varnholt
