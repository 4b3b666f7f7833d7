/*
 * Keeps the books on scenes in static maps that its calls share. Begin enters a tracked load in
 * loadingScenes, and Track moves it to loadedScenes when it has finished, provided the entry is
 * still there and holds the same load. Taking the entry away in the meantime cancels the opening,
 * and Track unloads the scene when it arrives. A full switch loads the new scene first and clears
 * out the others afterwards. UnloadAfter marks a scene as leaving while its window closes, and a
 * new request for that name unloads it at once.
 */
#include "game/core/scenes/addressable_scene_manager.h"

#include "engine/assets/asset.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/notification_controller.h"

namespace Varnholt {

constexpr int loadPriority = 100;

static void Tell(const std::string& message) { Log("[SceneManager] " + message); }
static void TellFault(const std::string& message) { LogError("[SceneManager] " + message); }

// ---- full switch

Task<bool> AddressableSceneManager::LoadNewScene(std::string sceneName) {
  Tell("Load new scene" + sceneName + ", num Scene in cache: " + std::to_string(loadedScenes->Size()));
  for (auto& [name, load] : *loadedScenes) Tell("Scene in cache: " + name);

  SceneLoad load = LoadScene(sceneName, SceneMode::Single, true, loadPriority);
  co_await load;
  // The maps are still untouched here, so after a failure the old scenes stay known as loaded.
  if (load.HasFailed()) {
    TellFault("Failed to load new scene: " + sceneName);
    co_return false;
  }
  Tell("Loaded new scene: " + sceneName);
  if (NotificationController::instance) NotificationController::instance->HideMatchMaking();  // of the old ones
  co_await UnloadAllBut(sceneName);
  *loadedScenes = {{sceneName, load}};
  *loadedSceneNames = {sceneName};
  EventDispatcher::RemoveRedundancies();

  Tell("after load: " + sceneName + ", num Scene in cache: " + std::to_string(loadedScenes->Size()));
  for (auto& [name, load] : *loadedScenes) Tell("After load: Scene in cache: " + name);
  co_return true;
}

Task<> AddressableSceneManager::UnloadAllBut(std::string sceneName) {
  // Openings asked for over a scene other than the active one are dropped; Track finds no entry
  // for them and unloads them when they finish.
  Map<std::string, Opening> ofNewScene;
  for (auto& [name, opening] : *loadingScenes)
    if (opening.over == ActiveScene()) ofNewScene[name] = opening;
  *loadingScenes = ofNewScene;

  // A copy, since other calls may change loadedScenes while the loop waits for an unload.
  Map<std::string, SceneLoad> old = *loadedScenes;
  for (auto& [name, load] : old) {
    if (name == sceneName) continue;
    if (!load.IsValid()) {
      Log("[SceneManager] Scene handle is invalid: " + name);
      continue;
    }
    co_await Engine::UnloadScene(load);
    Tell("Unloading previous scene: " + name);
  }
}

// ---- one more scene

SceneLoad AddressableSceneManager::Begin(const std::string& sceneName, SceneMode mode, bool activateOnLoad,
                                         bool track) {
  SceneLoad load = LoadScene(sceneName, mode, activateOnLoad, loadPriority);
  if (track) (*loadingScenes)[sceneName] = {load, ActiveScene()};
  return load;
}

static Until Loaded(const SceneLoad& load) {
  return Until([load] { return load.IsDone() || load.IsReady() || load.HasFailed(); });
}

/// False when it failed, or when a full switch has come in between.
Task<bool> AddressableSceneManager::Track(std::string sceneName, SceneLoad load) {
  co_await Loaded(load);
  Opening* opening = loadingScenes->Find(sceneName);
  // UnloadScene may have freed the name, and a later call may have opened it again: then there is
  // an entry, but with another load, and this one has to go.
  if (!opening || opening->load != load) {
    co_await Engine::UnloadScene(load);
    co_return false;
  }
  loadingScenes->Remove(sceneName);
  if (load.HasFailed()) {
    TellFault("Failed to load scene: " + sceneName);
    co_return false;
  }
  (*loadedScenes)[sceneName] = load;
  loadedSceneNames->push_back(sceneName);
  co_return true;
}

/// One whose window is closing is gone for whoever asks for it.
void AddressableSceneManager::EndLeaving(const std::string& sceneName) {
  // Not awaited: UnloadScene frees the name before its first wait, so the caller can start a new
  // load right away.
  if (leavingScenes->Contains(sceneName)) UnloadScene(sceneName).Forget();
}

Task<SceneLoad> AddressableSceneManager::LoadSceneAsync(std::string sceneName, SceneMode mode, bool activateOnLoad,
                                                        bool track) {
  EndLeaving(sceneName);
  if (SceneLoad* loaded = loadedScenes->Find(sceneName)) {
    Log("[SceneManager] Scene already loaded: " + sceneName);
    co_return *loaded;
  }
  // A second request joins the first one's load; its own mode and flags have no effect, and the
  // load it gets may have failed.
  if (Opening* opening = loadingScenes->Find(sceneName)) {
    SceneLoad load = opening->load;
    co_await Loaded(load);
    co_return load;
  }
  SceneLoad load = Begin(sceneName, mode, activateOnLoad, track);
  if (track) {
    if (co_await Track(sceneName, load)) Tell("Loaded scene (await): " + sceneName);
    co_return load;
  }
  // An untracked scene is put in loadedSceneNames alone, so this load does not make IsSceneLoaded
  // true.
  co_await Loaded(load);
  if (load.HasFailed()) {
    TellFault("Failed to load scene: " + sceneName);
  } else {
    Tell("Loaded scene (await): " + sceneName);
    loadedSceneNames->push_back(sceneName);
  }
  co_return load;
}

static Task<> TellWhenOpen(std::string sceneName, Task<bool> tracked) {
  if (co_await tracked) Tell("Loaded (additive): " + sceneName);
}

void AddressableSceneManager::LoadSceneAddictive(const std::string& sceneName) {
  EndLeaving(sceneName);
  if (loadedScenes->Contains(sceneName) || loadingScenes->Contains(sceneName))
    return Log("Scene already loaded: " + sceneName);
  // Catches what is thrown at once, before Begin has made an entry, so the name stays free; Track
  // reports a load that fails later.
  try {
    TellWhenOpen(sceneName, Track(sceneName, Begin(sceneName, SceneMode::Additive, true, true)));
  } catch (...) {  // there is no such scene
    LogError("[SceneManager] Failed to load scene: " + sceneName, std::current_exception());
  }
}

// ---- and one less

Task<> AddressableSceneManager::UnloadScene(std::string sceneName) {
  // The entries go before the wait below, which frees the name for a new load; leaving
  // loadingScenes is what cancels an opening that is still on its way.
  leavingScenes->Remove(sceneName);
  loadingScenes->Remove(sceneName);
  const SceneLoad* found = loadedScenes->Find(sceneName);
  if (!found) {
    Log("[SceneManager] Scene not found or not loaded: " + sceneName);
    co_return;
  }
  // Copied, because found points into the map and the entry is removed next.
  const SceneLoad load = *found;
  loadedScenes->Remove(sceneName);
  auto first = std::find(loadedSceneNames->begin(), loadedSceneNames->end(), sceneName);
  if (first != loadedSceneNames->end()) loadedSceneNames->erase(first);
  co_await Engine::UnloadScene(load);
  Tell("Unloaded scene: " + sceneName);
}

Task<> AddressableSceneManager::UnloadAfter(Ref<Node> window) {
  const std::string scene = window->GetScene()->Name();
  leavingScenes->Add(scene);
  auto isOpen = [&] {  // and no other of that name
    const SceneLoad* load = loadedScenes->Find(scene);
    return load && load->Result() == window->GetScene();
  };
  // An inactive window counts as closed once its scene is in loadedScenes, so one that is inactive
  // while the scene still loads does not end the wait. A window that is destroyed ends it without
  // an unload.
  co_await Until([&] { return !window || (isOpen() && !window->IsActive()); });
  if (window) co_await UnloadScene(scene);
}

Task<> AddressableSceneManager::UnloadTestScene() {
  co_await Engine::UnloadScene(*loadedScenes->Find(testSceneToUnload));
  Tell("Unloading previous scene: " + testSceneToUnload);
}

void AddressableSceneManager::ClearAtlasCache() { UnloadUnusedAssets(); }

}  // namespace Varnholt
