#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"

namespace Engine {
class Bar;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The loading screen of every battle. It brings the controller, the HUD, the characters and the parts of the mode, in
/// this order, and goes.
class BattleSceneLoader : public FastSingleton<BattleSceneLoader> {
public:
  /// For whatever keeps a battle from loading: tells the log, and shows the player the way home.
  static void GiveUp(std::exception_ptr error, Callback<> retry = nullptr);
  /// And the player hasn't chosen to try again.
  static bool HasGivenUp() { return instance && instance->isAsking; }

  /// What battles of a mode have besides the parts of every battle.
  void SetMapStuffs(BattleMode mode, AssetId<Node> parts) { dictMapStuffs[mode] = std::move(parts); }

  void OnStart() override { StartRoutine(LoadBattlePhases()); }

private:
  Routine LoadBattlePhases();
  Task<> Bring(const char* caption, AssetId<Node> part);
  AssetId<Node> PartsOfMode() const;
  void UpdateProgress();
  Task<> OfferWayHome(Callback<> retry);
  void GoHome();

  Ref<Bar> loadingBarFillImg;
  Ref<Label> loadingText;
  AssetId<Node> battleController, uiStuffs, CharacterStuffs;
  Map<BattleMode, AssetId<Node>> dictMapStuffs;
  float totalPhases = 5;
  FIELDS(BattleSceneLoader, loadingBarFillImg, loadingText, battleController, uiStuffs, CharacterStuffs, dictMapStuffs,
         totalPhases)

  int currentPhase = 0;
  float targetProgress = 0;
  bool isAsking = false;
};

}  // namespace Varnholt
