#pragma once
#include "engine/reflection/static.h"
#include "engine/scenes/scenes.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Loads and unloads the scenes of the game, and knows which ones it has loaded.
class AddressableSceneManager : public Singleton<AddressableSceneManager> {
public:
  static inline Static<Map<std::string, SceneLoad>> loadedScenes;
  static inline Static<std::vector<std::string>> loadedSceneNames;  // in load order; may hold a name more than once

  /// Replaces all scenes; false when it could not be loaded, and then the old ones run on.
  static Task<bool> LoadNewScene(std::string sceneName);
  /// Gives the scene of that name when there is one already, or soon will be.
  static Task<SceneLoad> LoadSceneAsync(std::string sceneName, SceneMode mode, bool activateOnLoad, bool track);
  /// Opens a feature over the scenes that are there.
  static void LoadSceneAddictive(const std::string& sceneName);
  /// Its name is free inside the call: whoever asks for it again gets a new one. One that still loads never shows.
  static Task<> UnloadScene(std::string sceneName);
  /// Its scene, once the window has closed.
  static Task<> UnloadAfter(Ref<Node> window);
  /// Not while it is still loading.
  static bool IsSceneLoaded(const std::string& sceneName) { return loadedScenes->Contains(sceneName); }
  static void ClearAtlasCache();

  Task<> UnloadTestScene();

private:
  struct Opening {
    SceneLoad load;
    Scene* over;  // the active scene when it was asked for
  };
  static void EndLeaving(const std::string& sceneName);
  static SceneLoad Begin(const std::string& sceneName, SceneMode mode, bool activateOnLoad, bool track);
  static Task<bool> Track(std::string sceneName, SceneLoad load);
  static Task<> UnloadAllBut(std::string sceneName);

  static inline Static<Map<std::string, Opening>> loadingScenes;  // those that will be tracked
  static inline Static<Set<std::string>> leavingScenes;           // their windows are closing

  std::string testSceneToUnload;
  std::vector<std::string> debugSceneNames;
  FIELDS(AddressableSceneManager, testSceneToUnload, debugSceneNames)
  METHODS(AddressableSceneManager, UnloadTestScene)
};

}  // namespace Varnholt
