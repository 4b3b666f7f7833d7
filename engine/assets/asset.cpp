/*
 * Turns a class and a key into the path of an asset and passes that path on to AssetStore, which
 * does the loading and freeing. Folders register with their class; AssetPath looks through those
 * that fit, while templates go through TemplateKey instead. BeginLoad and GetAsset throw on a path
 * that doesn't exist before the store is asked to load it. Assets made or cloned at run time are
 * handed to the store without a path.
 */
#include "engine/assets/asset.h"

#include "engine/assets/asset_store.h"
#include "engine/assets/pack.h"
#include "engine/data/json.h"
#include "engine/scenes/node.h"

namespace Engine {

static std::vector<AssetFolder>& Folders() {
  // Made at the first call, so folders can register from static initialisers in whatever order
  // these run.
  static auto* folders = new std::vector<AssetFolder>;
  return *folders;
}
bool AssetFolder::Register(AssetFolder folder) {
  Folders().push_back(folder);
  return true;
}
const std::vector<AssetFolder>& AssetFolder::All() { return Folders(); }

const std::vector<const AssetFolder*>& AssetFolder::Of(const Type& type) {
  // Filled at the first question about a type and holding pointers into Folders(), so all folders
  // must be registered before anyone asks.
  static std::unordered_map<const Type*, std::vector<const AssetFolder*>> known;
  auto [place, isNew] = known.try_emplace(&type);
  if (isNew)
    for (const AssetFolder& folder : Folders())
      if (type.DerivesFrom(folder.type())) place->second.push_back(&folder);
  return place->second;
}

const AssetFolder* AssetFolder::MakerOf(std::string_view path, const std::function<bool(const std::string&)>& exists) {
  const size_t slash = path.find('/');
  if (slash == path.npos) return nullptr;
  const std::string_view key = path.substr(slash + 1);
  for (const AssetFolder& folder : Folders()) {
    if (!folder.make || path.substr(0, slash) != folder.folder) continue;
    // With `from`, an asset can be made when the same key exists in that other folder; else the
    // folder's own `exists` decides.
    if (folder.from ? exists(folder.from + std::string("/") + std::string(key)) : folder.exists(key)) return &folder;
  }
  return nullptr;
}

std::string AssetPath(const Type& type, std::string_view key, const std::function<bool(const std::string&)>& exists) {
  if (*type.id == typeid(Node)) return std::string(key);
  const std::vector<const AssetFolder*>& folders = AssetFolder::Of(type);
  std::string first;
  for (const AssetFolder* folder : folders) {
    std::string path = std::string(folder->folder) + "/" + std::string(key);
    // A lone folder needs no check; of several, the first that has the key wins. When none has it,
    // the first path comes back, and ExistingPath finds it missing.
    if (folders.size() == 1 || exists(path)) return path;
    if (first.empty()) first = path;
  }
  if (!folders.empty()) return first;
  std::string setting = "settings/" + std::string(key);
  if (exists(setting)) return setting;
  return std::string(key);  // where any kind of asset will do, the folder is part of the key
}

static std::string Letters(std::string_view name) {
  std::string letters;
  for (unsigned char sign : name)
    if (std::isalnum(sign)) letters += char(std::tolower(sign));
  return letters;
}

/// A bare name means the only template that is called so.
static std::string TemplateKey(std::string_view key) {
  std::string found(key);
  if (key.find('/') != key.npos || AssetStore::Exists(found)) return found;
  // Compares only letters and digits, in lower case: "SlimeKing" finds "enemies/slime_king". Two
  // matches give the key back unchanged, and that is already known not to exist.
  const std::string wanted = Letters(key);
  int matches = 0;
  for (const Pack::Entry& entry : Pack::Game().Entries()) {
    const std::string_view path = Pack::Game().PathOf(entry);
    if (entry.kind != PackFormat::EntryKind::Template || path.starts_with("scenes/")) continue;
    if (Letters(path.substr(path.rfind('/') + 1)) == wanted) found = path, ++matches;
  }
  return matches == 1 ? found : std::string(key);
}

static std::string PathOf(const Type& type, std::string_view key) {
  return *type.id == typeid(Node) ? TemplateKey(key) : AssetPath(type, key, &AssetStore::Exists);
}

bool AssetExists(const Type& type, std::string_view key) { return AssetStore::Exists(PathOf(type, key)); }

static std::string ExistingPath(const Type& type, std::string_view key) {
  std::string path = PathOf(type, key);
  if (!AssetStore::Exists(path)) throw DataError("there is no " + type.name + " \"" + std::string(key) + "\"");
  return path;
}
AnyLoad BeginLoad(const Type& type, std::string_view key) {
  return AssetStore::Get().Begin(type, ExistingPath(type, key));
}
Object& GetAsset(const Type& type, std::string_view key) {
  return AssetStore::Get().Load(type, ExistingPath(type, key));
}

void UnloadUnusedAssets() { AssetStore::Get().UnloadUnused(); }

Asset* NewAsset(const Type& type) {
  auto* asset = static_cast<Asset*>(type.create());
  AssetStore::Get().Adopt(asset, "");
  return asset;
}

Asset* CloneAsset(const Asset& model) {
  const Type& type = TypeOf(model);
  Asset* clone = NewAsset(type);
  // `dynamic_cast<void*>` gives the start of the whole object, whatever class it has. The key is
  // not among the FIELDS, so it is copied by hand, and OnLoaded comes last because it may build
  // from the copied fields.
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
    // The clone is already in the store, with nobody referring to it, so a throw here leaves it to
    // the next UnloadUnused.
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
