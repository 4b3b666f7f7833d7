#pragma once
#include "engine/events/callback.h"
#include "game/core/names.h"

namespace Varnholt {

enum class BattleMode : int;

/// Switches of scenes that the player sees: behind the curtain, and with a question when one fails.
struct SceneLoaderHelper {
  /// Replaces all scenes. Without `isFadeOut` the new one opens the curtain.
  static void LoadSceneAddictive(const std::string& sceneName, bool isFadeOut);
  /// For callers that have closed the curtain. `onComplete` runs when the battle has its controller.
  static void LoadBattleScene(BattleMode mode, int mapType, Callback<> onComplete);
  static void LoadBattleSceneAddictive();
};

}  // namespace Varnholt
