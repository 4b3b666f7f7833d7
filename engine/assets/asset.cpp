#include "engine/assets/asset.h"

#include "engine/assets/asset_store.h"
#include "engine/data/json.h"
#include "engine/scenes/node.h"

namespace Engine {

static std::vector<AssetFolder>& Folders() {
  static auto* folders = new std::vector<AssetFolder>;
  return *folders;
}
bool AssetFolder::Register(AssetFolder folder) {
  Folders().push_back(folder);
  return true;
}
const std::vector<AssetFolder>& AssetFolder::All() { return Folders(); }

const AssetFolder* AssetFolder::Of(const Type& type) {
  for (const AssetFolder& folder : Folders())
    if (type.DerivesFrom(folder.type())) return &folder;
  return nullptr;
}

std::string AssetPath(const Type& type, std::string_view key) {
  if (*type.id == typeid(Node)) return std::string(key);
  const AssetFolder* folder = AssetFolder::Of(type);
  return std::string(folder ? folder->folder : "settings") + "/" + std::string(key);
}

bool AssetExists(const Type& type, std::string_view key) { return AssetStore::Exists(AssetPath(type, key)); }

AnyLoad BeginLoad(const Type& type, std::string_view key) {
  std::string path = AssetPath(type, key);
  if (!AssetStore::Exists(path)) throw DataError("there is no " + type.name + " \"" + std::string(key) + "\"");
  return AssetStore::Get().Begin(type, std::move(path));
}

Object& GetAsset(const Type& type, std::string_view key) { return AssetStore::Get().Load(type, AssetPath(type, key)); }

void UnloadUnusedAssets() { AssetStore::Get().UnloadUnused(); }

Asset* NewAsset(const Type& type) {
  auto* asset = static_cast<Asset*>(type.create());
  AssetStore::Get().Adopt(asset, "");
  return asset;
}

Asset* CloneAsset(const Asset& model) {
  const Type& type = TypeOf(model);
  Asset* clone = NewAsset(type);
  Copy(type, dynamic_cast<void*>(clone), dynamic_cast<const void*>(&model));
  clone->key = model.key;
  clone->OnLoaded();
  return clone;
}

Asset* CloneAsset(const Asset& model, std::initializer_list<std::string_view> fields) {
  const Type& type = TypeOf(model);
  Asset* clone = NewAsset(type);
  for (std::string_view name : fields) {
    const Field* field = type.FindField(name);
    if (!field) throw DataError(type.name + " has no field \"" + std::string(name) + "\"");
    Copy(*field->type, field->In(dynamic_cast<void*>(clone)), field->In(dynamic_cast<const void*>(&model)));
  }
  clone->key = model.key;
  clone->OnLoaded();
  return clone;
}

void Destroy(Asset* asset) {
  if (asset) AssetStore::Get().Destroy(*asset);
}

}  // namespace Engine
