/// Who owns the assets that are loaded while the game runs: each is loaded once, however many ask for it.
#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

/// Lets go of its assets together with its scene. A task for one that can't be had, or that comes when the scene is
/// gone, throws.
class InSceneAssetManager : public Component {
public:
  static InSceneAssetManager* Instance();

  template <class T>
  Task<T*> LoadAssetAsync(std::string key) {
    co_return Load<T>(co_await LoadByKey(TypeOf<T>(), std::move(key))).Result();
  }
  template <class T>
  Task<T*> LoadAssetAsync(AssetId<T> reference) {
    co_return Load<T>(co_await LoadReference(TypeOf<T>(), reference.Key(), reference.Current())).Result();
  }
  template <class T>
  Load<T> LoadAssetHandle(const std::string& key) {
    return Load<T>(Track(TypeOf<T>(), key));
  }
  template <class T>
  Load<T> LoadAssetHandle(const AssetId<T>& reference) {
    return Load<T>(Track(TypeOf<T>(), reference.Key(), reference.Current()));
  }
  void ReleaseAsset(const std::string& key);
  void TestReleaseAll();

  void OnDestroy() override;

private:
  void ReleaseAll();
  AnyLoad Track(const Type& type, const std::string& key, const AnyLoad& begun = {});
  AnyLoad TryToTrack(const Type& type, const std::string& key, const AnyLoad& begun = {});
  Task<AnyLoad> LoadByKey(const Type& type, std::string key);
  Task<AnyLoad> LoadReference(const Type& type, std::string key, AnyLoad begun);

  static inline Ref<InSceneAssetManager> _instance;

  Map<std::string, Map<const Type*, AnyLoad>> trackedAssets;  // assets of several types may share a key
  Set<std::string> loadingAssets;                             // asked for by reference
  FIELDS(InSceneAssetManager)
  METHODS(InSceneAssetManager, TestReleaseAll)
};

struct InSceneAssetManagerHelper {
  static InSceneAssetManager* GetOrCreate();
};

struct AddressableHelper {
  static bool IsAssetReferenceNull(const AssetId<Sprite>& reference) { return reference.IsEmpty(); }
};

}  // namespace Varnholt
