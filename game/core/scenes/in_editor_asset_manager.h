#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// Assets for tools that export level designs, which have no scene to own them.
class InEditorAssetManager {
public:
  static InEditorAssetManager& Instance();

  void EnsureInitialize() {}
  std::string GetAssetPathFromAddress(const std::string& address);
  /// References are only for running scenes: gives none.
  template <class T>
  T* LoadAssetAsync(const AssetId<T>&) {
    return nullptr;
  }
  template <class T>
  Task<T*> LoadAssetAsync(std::string key) {
    if (AnyLoad* load = trackedAssets.Find(key)) co_return Load<T>(*load).Result();
    Load<T> load = LoadAsset<T>(key);
    T* asset = co_await load;
    if (!asset) throw std::runtime_error("Failed to load addressable asset with key: " + key);
    trackedAssets[key] = load;
    co_return asset;
  }

private:
  Map<std::string, AnyLoad> trackedAssets;
};

}  // namespace Varnholt
