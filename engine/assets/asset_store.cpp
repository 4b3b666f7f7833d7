/*
 * Keeps assets and templates in memory, reads them on demand and frees what nobody needs. `held`
 * has them all, and `byPath` finds those with a path. Load reads at once; Begin only queues, and
 * FinishLoads works off the queue in the input phase. UnloadUnused takes references between held
 * objects off the counts, marks what is still used along with all it refers to, and frees the
 * rest. Released and destroyed assets are dealt with at the end of the frame.
 */
#include "engine/assets/asset_store.h"

#include "engine/assets/blueprint.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/scenes/world.h"

namespace Engine {

AssetStore& AssetStore::Get() {
  static auto* store = new AssetStore;  // outlives whoever still refers to an asset when the program ends
  return *store;
}

// ---- reading

static const AssetFolder* MakerOf(const std::string& path) { return AssetFolder::MakerOf(path, &AssetStore::Exists); }

bool AssetStore::Exists(const std::string& path) {
  if (Get().byPath.contains(path) || MakerOf(path)) return true;
  const Pack::Entry* entry = Pack::Game().Find(path);
  return entry && entry->kind != PackFormat::EntryKind::File;
}

/// Others that it refers to may refer back to it, so it is known before its fields are read.
Object* AssetStore::Read(const std::string& path) {
  std::string key = path.substr(path.find('/') + 1);
  if (const AssetFolder* maker = MakerOf(path)) {
    Asset* asset = maker->make(key);
    Adopt(asset, path);
    return asset;
  }
  const Pack::Entry* entry = Pack::Game().Find(path);
  if (!entry || entry->kind == PackFormat::EntryKind::File) throw DataError("there is no such thing");
  Blueprint blueprint(Pack::Game(), *entry);
  Object* object = blueprint.Make();
  Adopt(object, path);
  blueprint.FillFields();
  return object;
}

Object& AssetStore::Load(const std::string& path) {
  // An object whose fields are still being read is found here too; that ends the circle when two
  // refer to each other.
  auto known = byPath.find(path);
  if (known != byPath.end()) return *known->second;
  try {
    Object* object = Read(path);
    if (auto* asset = dynamic_cast<Asset*>(object)) {
      asset->key = path.substr(path.find('/') + 1);
      asset->OnLoaded();
    }
    return *object;
  } catch (const std::exception& error) {
    std::string why = error.what();
    // Looked up anew, since Read may have adopted the object before it failed. A half-read one is
    // freed, so the next Load starts afresh instead of finding it.
    known = byPath.find(path);
    if (known != byPath.end()) Free(held.find(known->second));
    throw DataError(path + ": " + why);
  }
}

Object& AssetStore::Load(const Type& type, const std::string& path) {
  Object& object = Load(path);
  auto* asset = dynamic_cast<Asset*>(&object);
  // Only assets are compared; templates are let through whatever type was asked for.
  if (asset && !TypeOf(*asset).DerivesFrom(type))
    throw DataError(path + " is a " + TypeOf(*asset).name + ", not a " + type.name);
  return object;
}

Object* AssetAt(std::string_view path) try { return &AssetStore::Get().Load(std::string(path)); } catch (...) {
  LogError("loading", std::current_exception());
  return nullptr;
}

void AssetStore::Adopt(Object* object, std::string path) {
  if (!path.empty()) byPath[path] = object;
  held[object].path = std::move(path);
}

// ---- loads that take their time

struct AnyLoad::Shared {
  ~Shared() { End(); }
  void End() {
    // Only a finished load was counted, so only that is taken back, while `result` still names the
    // object. The state is Released afterwards, so the destructor takes nothing off a second time.
    if (state == LoadState::Done && result) AssetStore::Get().CountLoad(result.Get(), -1);
    state = LoadState::Released;
    result = nullptr;
  }

  const Type* type = nullptr;
  std::string path;
  LoadState state = LoadState::Pending;
  Ref<Object> result;
};

AnyLoad AssetStore::Begin(const Type& type, std::string path) {
  auto load = std::make_shared<AnyLoad::Shared>();
  load->type = &type;
  load->path = std::move(path);
  // The queue shares the load, so it is still carried out when all handles are gone; its count is
  // given back as the queue drops it.
  pending.push_back(load);
  return AnyLoad(load);
}

void AssetStore::FinishLoads() {
  // The queue is taken away first, so loads begun while these run wait for the next call. Each has
  // its own try: a failure doesn't stop the others.
  for (auto& load : std::exchange(pending, {})) try {
      if (load->state != LoadState::Pending) continue;
      // Set beforehand, so whatever throws below leaves the load failed.
      load->state = LoadState::Failed;
      load->result = &Load(*load->type, load->path);
      CountLoad(load->result.Get(), 1);
      load->state = LoadState::Done;
    } catch (...) {
      LogError("loading", std::current_exception());
    }
}

void AssetStore::CountLoad(const Object* object, int change) {
  auto place = held.find(const_cast<Object*>(object));
  if (place != held.end()) place->second.loads += change;
}

LoadState AnyLoad::State() const { return shared ? shared->state : LoadState::Released; }
Object* AnyLoad::Loaded() const { return shared ? shared->result.Get() : nullptr; }
void AnyLoad::Release() {
  if (!shared) return;
  Object* object = Loaded();
  shared->End();
  if (object) AssetStore::Get().Release(object);
}

// ---- which ones nobody uses

/// Calls `visit` with everything that the fields of a value refer to.
static void VisitReferences(const Type& type, void* place, const std::function<void(Object*)>& visit) {
  // A reference is reported but not followed, so objects that refer to each other cause no endless
  // walk. Lists and maps of plain values are skipped whole.
  if (type.kind == Kind::Reference) {
    if (Object* target = type.getReference(place)) visit(target);
  } else if (type.kind == Kind::Record) {
    for (const Field& field : type.fields) VisitReferences(*field.type, field.In(place), visit);
  } else if (type.kind == Kind::Pointer) {
    if (void* entry = type.getPointer(place)) VisitReferences(*type.pointerType(place), entry, visit);
  } else if (type.list && !IsPlain(*type.element)) {
    for (size_t i = 0, size = type.list->size(place); i < size; ++i)
      VisitReferences(*type.element, type.list->at(place, i), visit);
  } else if (type.map && !(IsPlain(*type.element) && IsPlain(*type.key))) {
    for (size_t i = 0, size = type.map->size(place); i < size; ++i) {
      VisitReferences(*type.key, const_cast<void*>(type.map->keyAt(place, i)), visit);
      VisitReferences(*type.element, type.map->valueAt(place, i), visit);
    }
  }
}

/// Calls `visit` with an asset, or with a template and every object and component in it.
static void VisitParts(Object* whole, const std::function<void(Object&, const Type*)>& visit) {
  auto* node = dynamic_cast<Node*>(whole);
  if (!node) return visit(*whole, &TypeOf(*whole));
  // Without a type, the node's own fields are not searched, only those of its components.
  visit(*node, nullptr);
  for (Component* component : node->Components()) visit(*component, &component->GetType());
  for (int i = 0; i < node->ChildCount(); ++i) VisitParts(node->Child(i), visit);
}

AssetStore::Held* AssetStore::OwnerOf(Object* object) {
  // A template is held by its root, so a component or an inner node is traced up to it. What the
  // store doesn't hold gives null.
  if (auto* component = dynamic_cast<Component*>(object)) object = component->node;
  if (auto* node = dynamic_cast<Node*>(object)) object = node->Root();
  auto place = held.find(object);
  return place == held.end() ? nullptr : &place->second;
}

/// Of the references to everything in memory, takes off those that come from something in memory.
void AssetStore::CountReferences(Object* object, Held& from) {
  VisitParts(object, [&](Object& part, const Type* type) {
    from.references += part.life->references - 1;
    if (type)
      VisitReferences(*type, dynamic_cast<void*>(&part), [&](Object* target) {
        Held* owner = OwnerOf(target);
        if (!owner) return;
        // May fall below zero until the owner's own parts are counted; only the final sum matters.
        // An asset whose life counts 3, one of them from another held asset, ends at 3 - 1 - 1 = 1
        // and so is still used from outside.
        --owner->references;
        from.refersTo.push_back(owner);
      });
  });
}

void AssetStore::MarkUsed(Held& one) {
  if (std::exchange(one.isUsed, true)) return;
  for (Held* next : one.refersTo) MarkUsed(*next);
}

bool AssetStore::IsRead(Object* object) {
  bool isRead = false;
  VisitParts(object, [&](Object& part, const Type*) { isRead |= part.life->coroutines > 0; });
  return isRead;
}

static bool IsSetting(const std::string& path) { return path.starts_with("settings/"); }

void AssetStore::UnloadUnused() {
  for (auto& [object, one] : held) one.references = 0, one.isUsed = false, one.refersTo.clear();
  for (auto& [object, one] : held) CountReferences(object, one);
  // All must be counted before any is marked. Two assets that only refer to each other both end at
  // 0 and go, unless a load, a coroutine or something marked keeps one of them.
  for (auto& [object, one] : held)
    if (one.references > 0 || one.loads > 0 || IsSetting(one.path) || IsRead(object)) MarkUsed(one);
  for (auto place = held.begin(); place != held.end();) {
    auto next = std::next(place);
    if (!place->second.isUsed) Free(place);
    place = next;
  }
}

void AssetStore::TryToFree(Object* object) {
  auto place = held.find(object);
  if (place == held.end() || place->second.loads > 0 || IsSetting(place->second.path) || IsRead(place->first)) return;
  Held& one = place->second;
  // Only this one is counted, so references from other held objects still keep it; circles wait
  // for UnloadUnused. The counts that this changes in others don't matter, as they are reset
  // before each use.
  one.references = 0, one.refersTo.clear();
  CountReferences(place->first, one);
  if (one.references == 0) Free(place);
}

void AssetStore::Free(HeldMap::iterator place) {
  Object* object = place->first;
  // The path is needed before the entry that holds it goes. The object also leaves `destroyed`, so
  // that EndFrame doesn't meet a deleted pointer there.
  if (!place->second.path.empty()) byPath.erase(place->second.path);
  held.erase(place);
  std::erase(destroyed, object);
  object->life->exists = object->life->usable = false;
  if (auto* node = dynamic_cast<Node*>(object))
    World::DeleteTemplate(node);
  else
    delete object;
}

void AssetStore::Destroy(Asset& asset) {
  // A second Destroy does nothing, so an asset is queued once.
  if (!std::exchange(asset.life->exists, false)) return;
  destroyed.push_back(&asset);
}

void AssetStore::EndFrame() {
  for (Object* object : released) TryToFree(object);
  released.clear();
  // An asset with coroutines is queued again and looked at in the next frame.
  for (Asset* asset : std::exchange(destroyed, {}))
    if (asset->life->coroutines > 0)
      destroyed.push_back(asset);
    else if (auto place = held.find(asset); place != held.end())
      Free(place);
}

// Frees everything, used or not.
void AssetStore::Clear() {
  pending.clear();
  destroyed.clear();
  released.clear();
  while (!held.empty()) Free(held.begin());
}

// ---- when

static const AtPhase loads(Phase::Input, [] { AssetStore::Get().FinishLoads(); });
static const AtPhase frees(Phase::EndOfFrame, [] { AssetStore::Get().EndFrame(); });

/// After a switch, what only the old scene needed goes.
static const AtPhase unloads(Phase::Input, [] {
  // Null at first, so the first active scene counts as a switch too.
  static const Scene* last = nullptr;
  if (std::exchange(last, ActiveScene()) != ActiveScene()) AssetStore::Get().UnloadUnused();
});

/// Made anew whenever a test begins afresh.
struct FreshAssets {
  FreshAssets() { AssetStore::Get().Clear(); }
};
static Static<FreshAssets> fresh;

}  // namespace Engine
