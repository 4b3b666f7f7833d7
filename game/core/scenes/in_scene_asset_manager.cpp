/*
 * Keeps one load for each pair of key and type, and hands it to later callers as long as it is
 * valid and has not failed. Track finds or begins that load; LoadByKey and LoadReference wait for
 * it and throw when it does not succeed. The manager holds the loads until ReleaseAsset or its own
 * end releases them. Instance finds an existing manager or makes one.
 */
#include "game/core/scenes/in_scene_asset_manager.h"

#include "engine/base/log.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

constexpr int pollingTime = 100;  // milliseconds

InSceneAssetManager* InSceneAssetManagerHelper::GetOrCreate() {
  if (auto* found = Find<InSceneAssetManager>()) return found;
  return NewNode("InSceneAssetManager")->Add<InSceneAssetManager>();
}

InSceneAssetManager* InSceneAssetManager::Instance() {
  if (!_instance) _instance = InSceneAssetManagerHelper::GetOrCreate();
  return _instance.Get();
}

AnyLoad InSceneAssetManager::Track(const Type& type, const std::string& key, const AnyLoad& begun) {
  if (auto* loads = trackedAssets.Find(key))
    if (AnyLoad* load = loads->Find(&type); load && load->IsValid() && !load->HasFailed()) return *load;
  // A load that the reference has already begun is taken over instead of starting a second.
  AnyLoad load = begun.IsValid() && !begun.HasFailed() ? begun : BeginLoad(type, key);
  return trackedAssets[key][&type] = load;
}

/// Gives no valid load when there is no such asset.
AnyLoad InSceneAssetManager::TryToTrack(const Type& type, const std::string& key, const AnyLoad& begun) try {
  return Track(type, key, begun);
} catch (...) {
  LogError("loading an asset", std::current_exception());
  return {};
}

static Until Finished(const AnyLoad& load) {
  return Until([load] { return load.State() != LoadState::Pending; });
}

Task<AnyLoad> InSceneAssetManager::LoadByKey(const Type& type, std::string key) {
  AnyLoad load = TryToTrack(type, key);
  co_await Finished(load);
  if (load.IsDone()) co_return load;
  if (!IsAlive()) throw Cancelled();
  throw std::runtime_error("Failed to load addressable asset with key: " + key);
}

// Requests for a key that is pending by reference look again every 100 milliseconds: if the asset
// takes 250, they go on at about 300 and find its load in trackedAssets.
Task<AnyLoad> InSceneAssetManager::LoadReference(const Type& type, std::string key, AnyLoad begun) {
  while (loadingAssets.Contains(key)) co_await Delay(pollingTime);
  AnyLoad load;
  // The manager may have been destroyed during the polling, and a load tracked after its
  // ReleaseAll would stay unreleased.
  if (IsAlive()) load = TryToTrack(type, key, begun);
  if (load.State() == LoadState::Pending) {
    loadingAssets.Add(key);
    co_await Finished(load);
    loadingAssets.Remove(key);
  }
  if (load.IsDone()) co_return load;
  if (!IsAlive()) throw Cancelled();  // the scene is gone, and nothing went wrong
  LogError("Failed to load asset from AssetReference: " + key);
  throw std::runtime_error("Failed to load asset from AssetReference.");
}

// Users are not counted: the loads of all types under the key are released, whoever still holds
// one.
void InSceneAssetManager::ReleaseAsset(const std::string& key) {
  auto* loads = trackedAssets.Find(key);
  if (!loads) return;
  for (auto& [type, load] : *loads) load.Release();
  trackedAssets.Remove(key);
}

void InSceneAssetManager::ReleaseAll() {
  for (auto& [key, loads] : trackedAssets)
    for (auto& [type, load] : loads) load.Release();
  trackedAssets.Clear();
}

void InSceneAssetManager::TestReleaseAll() {
  UnloadUnusedAssets();
  ReleaseAll();
}

void InSceneAssetManager::OnDestroy() {
  ReleaseAll();
  // Another manager may have taken its place already, and that one must stay.
  if (_instance == this) _instance = nullptr;
  if (TutorialCanvas::Exists()) TutorialCanvas::Instance()->ClearAllCallBack();
}

}  // namespace Varnholt
