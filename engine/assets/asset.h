/// What the game loads by key: settings, figures, sprites, sounds, texts. One shared object each.
///
/// An asset is a class with FIELDS, and a folder of content/ whose files fill them:
///
///   class SlimeSettings : public Asset {
///     float jumpHeight = 1;
///     FIELDS(SlimeSettings, jumpHeight)
///   };
///   ASSET_FOLDER(figures, FigureModel)   // content/figures/heroes/arthur.yaml is FigureModel "heroes/arthur"
///
/// Files in content/settings/ name their class themselves. Settings stay loaded for the whole run, every holder sees
/// what is written to them, and nothing saves them.
#pragma once
#include "engine/reflection/type.h"
#include "engine/routines/task.h"

namespace Engine {

class Node;

class Asset : public Object {
public:
  std::string key;
  /// Once its fields are read: the place to build meshes or decode pictures.
  virtual void OnLoaded() {}
  FIELDS(Asset)
};

enum class LoadState { Pending, Done, Failed, Released };

/// One load of one asset. Two loads of one key give two handles on the same asset; it goes when the last is released
/// and nobody refers to it any more. Copies of a handle are the same load, and forgetting all of them releases it too,
/// though the asset then stays until the next scene switch.
class AnyLoad {
public:
  struct Shared;
  AnyLoad() = default;
  explicit AnyLoad(std::shared_ptr<Shared> shared) : shared(std::move(shared)) {}
  LoadState State() const;
  bool IsValid() const { return shared && State() != LoadState::Released; }
  bool IsDone() const { return State() == LoadState::Done; }
  bool HasFailed() const { return State() == LoadState::Failed; }
  void Release();

protected:
  Object* Loaded() const;
  std::shared_ptr<Shared> shared;
};

template <class T>
class Load : public AnyLoad {
public:
  Load() = default;
  explicit Load(AnyLoad load) : AnyLoad(std::move(load)) {}
  /// None while pending, and when it failed.
  T* Result() const { return dynamic_cast<T*>(Loaded()); }
  /// Awaited, it gives the result; never in the call that began the load, even when the asset is in memory.
  Task<T*> Wait() const {
    Load kept = *this;
    co_await Until([&] { return kept.State() != LoadState::Pending; });
    co_return kept.Result();
  }
  Task<T*> operator co_await() const { return Wait(); }
};

AnyLoad BeginLoad(const Type& type, std::string_view key);  // throws when there is no such key
bool AssetExists(const Type& type, std::string_view key);

/// Templates are Load<Node>: a load yields the template, never a copy.
template <class T>
Load<T> LoadAsset(std::string_view key) {
  return Load<T>(BeginLoad(TypeOf<T>(), key));
}
template <class T>
bool AssetExists(std::string_view key) {
  return AssetExists(TypeOf<T>(), key);
}
/// At once, for what is known to be small or loaded already; throws when it can't be had.
Object& GetAsset(const Type& type, std::string_view key);
template <class T>
T& GetAsset(std::string_view key) {
  return dynamic_cast<T&>(GetAsset(TypeOf<T>(), key));
}

/// Names an asset without loading it. May be empty.
template <class T>
class AssetId {
public:
  AssetId() = default;
  AssetId(std::string key) : key(std::move(key)) {}
  const std::string& Key() const { return key; }
  bool IsEmpty() const { return key.empty(); }
  bool operator==(const AssetId& other) const { return key == other.key; }

  /// The load that this id began, while it is valid; else a new one.
  Load<T> Begin() {
    if (!load.IsValid()) load = LoadAsset<T>(key);
    return load;
  }
  const Load<T>& Current() const { return load; }
  void Release() { load.Release(); }

private:
  std::string key;
  Load<T> load;
};

/// Lets go of every asset that nobody refers to; happens by itself after each scene switch.
void UnloadUnusedAssets();

// ---- assets made while the game runs; they go like the others, or when they are destroyed

Asset* NewAsset(const Type& type);
/// With all fields of the model, or with fresh ones and only those that are named.
Asset* CloneAsset(const Asset& model);
Asset* CloneAsset(const Asset& model, std::initializer_list<std::string_view> fields);
void Destroy(Asset* asset);

template <class T>
T* NewAsset() {
  return static_cast<T*>(NewAsset(TypeOf<T>()));
}
template <class T>
T* Clone(const T& model) {
  return static_cast<T*>(CloneAsset(model));
}
template <class T>
T* Clone(const T& model, std::initializer_list<std::string_view> fields) {
  return static_cast<T*>(CloneAsset(model, fields));
}

namespace Describing {
template <class T>
struct Fill<AssetId<T>> {
  static void In(Type& type) {
    Single<AssetId<T>>(type, "asset", Kind::AssetKey);
    type.target = []() -> const Type* { return &TypeOf<T>(); };
    type.toText = [](const void* id) { return static_cast<const AssetId<T>*>(id)->Key(); };
    type.fromText = [](void* id, std::string_view key) {
      *static_cast<AssetId<T>*>(id) = AssetId<T>(std::string(key));
      return true;
    };
  }
};
}  // namespace Describing

/// Says which class the files of a folder of content/ fill. With a maker, the assets of that folder are made from
/// something else than a file each: icons of one picture, sounds, fonts.
struct AssetFolder {
  const char* folder;
  const Type& (*type)();
  bool (*exists)(std::string_view key) = nullptr;
  Asset* (*make)(std::string_view key) = nullptr;
  std::vector<std::string> (*keys)() = nullptr;  // all there are, to find what a misspelt one meant
  const char* from = nullptr;                    // another folder: there is one for each of its assets

  static bool Register(AssetFolder folder);
  static const std::vector<AssetFolder>& All();
  /// Where assets of that class may lie; settings, which name their class themselves, in none of them.
  static const std::vector<const AssetFolder*>& Of(const Type& type);
  /// Whose assets are made; none when a file of its own lies at that path, or there is no such thing.
  static const AssetFolder* MakerOf(std::string_view path, const std::function<bool(const std::string&)>& exists);
};
#define ASSET_FOLDER(folder, Class) \
  static const bool folder##IsKnown = Engine::AssetFolder::Register({#folder, &Engine::TypeOf<Class>});
/// ASSET_MAKER(icons, Sprite, exists, make, keys)
#define ASSET_MAKER(folder, Class, ...) \
  static const bool folder##IsKnown = Engine::AssetFolder::Register({#folder, &Engine::TypeOf<Class>, __VA_ARGS__});

}  // namespace Engine
