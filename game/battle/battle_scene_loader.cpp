/*
 * Loads a battle part by part behind a progress bar, then fades the screen out and switches it
 * off. Each part is awaited and copied into the scene before the next is asked for, because the
 * mode's own parts are looked up through the controller that the first step brings. A failure ends
 * the sequence in GiveUp, which logs it and asks the player once how to go on.
 */
#include "game/battle/battle_scene_loader.h"

#include "engine/tweens/tween.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

// Seconds after the last phase. They are the player's: a developer may have stopped the game's time before.
constexpr float screenStays = 0.8f, screenFades = 0.2f;

Routine BattleSceneLoader::LoadBattlePhases() {
  loadingText->SetText(Localized("LOADING_BATTLE_CORE"));
  // The first of five steps: with totalPhases at 5 the bar starts at 0.2, and the four parts take
  // it to 1. Another part needs a higher total.
  UpdateProgress();
  try {
    co_await Bring("LOADING_BATTLE_CONTROLLER", battleController);
    co_await Bring("LOADING_BATTLE_UI", uiStuffs);
    co_await Bring("LOADING_BATTLE_CHARACTERS", CharacterStuffs);
    co_await Bring("LOADING_BATTLE_HELPERS", PartsOfMode());
  } catch (...) {
    co_return GiveUp(std::current_exception());
  }
  loadingText->SetText(Localized("LOADING_BATTLE_DONE"));
  co_await RealSeconds(screenStays);
  if (auto* screen = Get<AlphaGroup>()) Tween::Fade(screen, 0, screenFades).InRealTime();
  co_await RealSeconds(screenFades);
  node->SetActive(false);
}

Task<> BattleSceneLoader::Bring(const char* caption, AssetId<Node> part) {
  loadingText->SetText(Localized(caption));
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetHandle(part);
  // The loader may go while the asset loads, so this comes before its members are used and before
  // a missing model is reported.
  if (!IsAlive()) throw Cancelled();
  if (!model) throw std::runtime_error(part.Key() + " can't be loaded");
  Copy(*model);
  UpdateProgress();
}

AssetId<Node> BattleSceneLoader::PartsOfMode() const {
  const BattleMode mode = BattleController::instance->battleMode;
  if (const AssetId<Node>* parts = dictMapStuffs.Find(mode)) return *parts;
  throw std::runtime_error("dictMapStuffs has no entry for " + EnumToText(TypeOf<BattleMode>(), int(mode)));
}

void BattleSceneLoader::UpdateProgress() {
  targetProgress = float(++currentPhase) / totalPhases;
  loadingBarFillImg->SetValue(targetProgress);
}

void BattleSceneLoader::GiveUp(std::exception_ptr error, Callback<> retry) {
  LogError("while the battle loaded", error);
  // The exchange lets the first failure open the box; later ones are only logged until a retry
  // clears isAsking.
  if (instance && !std::exchange(instance->isAsking, true)) instance->OfferWayHome(std::move(retry));
}

/// Whatever the box says before may be that the player is signed out.
Task<> BattleSceneLoader::OfferWayHome(Callback<> retry) {
  const auto& box = NotificationController::instance;
  co_await Until([&] { return !IsAlive() || !box || (!box->IsShowing() && Qov::QovApp::Instance().isLoggedIn); });
  if (!IsAlive() || !box) co_return;
  const Callback<> goHome{this, &BattleSceneLoader::GoHome};
  box->Initialize().SetErrorTitle().SetText(Localized("NOTIF_BATTLE_NOT_LOADED"));
  // A retry clears isAsking before it runs, so that a new failure can ask again. Without one, home
  // is the only choice.
  if (retry)
    box->WithYesButton(Localized("RETRY"), {this, [this, retry] { isAsking = false, retry(); }})
        .WithNoButton(Localized("BATTLE_HOME"), goHome);
  else
    box->WithYesButton(Localized("BATTLE_HOME"), goHome);
  box->Show();
}

/// Until this scene has gone nothing begins here.
void BattleSceneLoader::GoHome() { SceneLoaderHelper::LoadSceneAddictive("UI_Home", true); }

}  // namespace Varnholt
