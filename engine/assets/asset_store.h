/// Every template and asset in memory. Game code uses asset.h.
#pragma once
#include "engine/assets/asset.h"

namespace Engine {

/// Where an asset lies in the pack: "figures/heroes/arthur". Templates lie where their key says.
std::string AssetPath(const Type& type, std::string_view key, const std::function<bool(const std::string&)>& exists);

class AssetStore {
public:
  static AssetStore& Get();

  static bool Exists(const std::string& path);
  /// Reads it unless it is in memory; throws DataError.
  Object& Load(const std::string& path);
  Object& Load(const Type& type, const std::string& path);
  AnyLoad Begin(const Type& type, std::string path);
  void FinishLoads();
  void CountLoad(const Object* object, int change);
  /// Frees it at the end of the frame if nobody refers to it from outside.
  void Release(Object* object) { released.push_back(object); }

  void Adopt(Object* object, std::string path);
  /// Frees at the end of the frame.
  void Destroy(Asset& asset);
  void EndFrame();
  void UnloadUnused();
  void Clear();

private:
  struct Held {
    std::string path;  // none: made while the game runs
    int loads = 0;
    // While looking for those that nobody uses:
    int references = 0;
    bool isUsed = false;
    std::vector<Held*> refersTo;
  };
  using HeldMap = std::unordered_map<Object*, Held>;

  Object* Read(const std::string& path);
  Held* OwnerOf(Object* object);
  void CountReferences(Object* object, Held& held);
  static void MarkUsed(Held& held);
  void TryToFree(Object* object);
  static bool IsRead(Object* object);
  void Free(HeldMap::iterator place);

  HeldMap held;
  std::unordered_map<std::string, Object*> byPath;
  std::vector<std::shared_ptr<AnyLoad::Shared>> pending;
  std::vector<Asset*> destroyed;
  std::vector<Object*> released;
};

}  // namespace Engine
