/// An object in a scene: a name, a place, children, and the components that make it something.
#pragma once
#include "engine/scenes/component.h"
#include "engine/scenes/labels.h"

namespace Engine {

class Scene;

class Node final : public Object, public Pooled {
public:
  std::string name;
  Tag tag;
  Layer GetLayer() const { return layer; }
  void SetLayer(Layer layer);

  // Active: its own flag, and that of all parents too.
  bool ActiveSelf() const { return activeSelf; }
  bool IsActive() const { return activeInTree; }
  void SetActive(bool on);

  // World place.
  Vec3 Position() const { return InWorld().position; }
  Quat Rotation() const { return InWorld().rotation; }
  Vec3 Scale() const { return InWorld().scale; }
  Vec3 Degrees() const { return ToDegrees(Rotation()); }
  Vec3 Forward() const { return Rotation() * Engine::forward; }
  Vec3 Right() const { return Rotation() * Engine::right; }
  Vec3 Up() const { return Rotation() * Engine::up; }
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);
  void SetDegrees(Vec3 degrees) { SetRotation(FromDegrees(degrees)); }
  void SetPlace(Vec3 position, Quat rotation);
  void SetForward(Vec3 direction) { SetRotation(LookRotation(direction)); }
  void LookAt(Vec3 point, Vec3 upward = Engine::up) { SetRotation(LookRotation(point - Position(), upward)); }
  /// By its own axes.
  void Turn(Vec3 degrees) { SetLocalRotation(LocalRotation() * FromDegrees(degrees)); }
  void TurnAround(Vec3 point, Vec3 axis, float degrees);
  /// Local points, directions and their sizes to the world and back.
  Vec3 ToWorld(Vec3 point) const { return InWorld().position + InWorld().rotation * (InWorld().scale * point); }
  Vec3 ToLocal(Vec3 point) const;
  Mat4 Matrix() const;

  // Place within the parent.
  Vec3 LocalPosition() const { return local.position; }
  Quat LocalRotation() const { return local.rotation; }
  Vec3 LocalScale() const { return local.scale; }
  Vec3 LocalDegrees() const { return ToDegrees(local.rotation); }
  void SetLocalPosition(Vec3 position);
  void SetLocalRotation(Quat rotation);
  void SetLocalDegrees(Vec3 degrees) { SetLocalRotation(FromDegrees(degrees)); }
  void SetLocalScale(Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }

  // Tree. A child destroyed in this frame keeps its number until the frame's flush; no look-up finds it.
  Node* Parent() const { return parent; }
  void SetParent(Node* parent, bool keepWorldPlace = true);
  Node* Root();
  int ChildCount() const { return int(children.size()); }
  Node* Child(int index) const { return children[index]; }
  /// Those that still exist.
  std::vector<Node*> Children() const;
  int ChildIndex() const;
  void SetChildIndex(int index);
  bool IsChildOf(const Node& other) const;
  /// By name or by path: "Body/Head". Inactive ones too.
  Node* FindChild(std::string_view path) const;

  // Components, by class or interface, in the order in which they were added.
  template <class T>
  T* Get() const;
  template <class T>
  std::vector<T*> GetAll() const;
  /// Begin with the object itself; children depth first.
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const;
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactiveToo = false) const;
  template <class T>
  T* GetInParents() const;
  template <class T>
  T* Add() {
    static_assert(Access::IsDescribed<T>(), "a component needs a FIELDS line");
    return static_cast<T*>(Add(TypeOf<T>()));
  }
  Component* Add(const Type& type);
  const std::vector<Component*>& Components() const { return components; }

  Scene* GetScene() const { return scene; }
  /// Survives scene switches, with everything in it. Does nothing to an object that has a parent.
  void KeepAcrossScenes();
  /// Never moves again: may be drawn together with others.
  bool isStatic = false;
  /// A template never wakes; copy it.
  bool IsTemplate() const;

  ~Node() override;
  /// Grows whenever the world place may have changed.
  uint32_t MoveNumber() const { return moveNumber; }

private:
  friend class World;
  friend class Component;
  friend class MoveWatch;
  struct Place {
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
    Vec3 scale{1};
  };

  explicit Node(std::string name) : name(std::move(name)) {}
  const Place& InWorld() const {
    if (placeIsOld) UpdateWorld();
    return world;
  }
  void UpdateWorld() const;
  void Moved();
  void TellWatches();

  Layer layer;
  Place local;
  mutable Place world;
  mutable bool placeIsOld = false;
  bool activeSelf = true;
  bool activeInTree = false;
  uint8_t watchedBy = 0, reportedTo = 0;  // see MoveWatch
  uint32_t moveNumber = 0;
  Node* parent = nullptr;
  Scene* scene = nullptr;
  std::vector<Node*> children;
  std::vector<Component*> components;
};

// ---- making and ending

/// A new object in the active scene, or in its parent's.
Node* NewNode(std::string name, Node* parent = nullptr);

/// Copies a template or an object with everything in it; references inside it point into the copy. Place and parent
/// are in force before its wake and enable hooks run, inside this call; start comes later.
Node* Copy(Node& model, Node* parent = nullptr);
Node* Copy(Node& model, Vec3 position, Quat rotation, Node* parent = nullptr);
/// The same for a component: copies its whole object, and gives that component of the copy.
template <class T, class... Place>
T* Copy(const Ref<T>& model, Place&&... place) {
  if constexpr (std::is_same_v<T, Node>)
    return Copy(*model, std::forward<Place>(place)...);
  else
    return CopyOf(*model, *Copy(*model->node, std::forward<Place>(place)...));
}

/// From this call on it tests absent and nothing finds it; its hooks run in the frame's flush. Destroying what is
/// absent does nothing.
void Destroy(Node* node, float delay = 0);
void Destroy(Component* component, float delay = 0);
template <class T>
void Destroy(const Ref<T>& object, float delay = 0) {
  Destroy(object.Get(), delay);
}
/// Runs its hooks before it returns.
void DestroyNow(Node* node);

// ---- look-ups through all scenes, in the order they were loaded, each depth first, persistent objects last

template <class T>
T* Find(bool inactiveToo = false);
template <class T>
std::vector<T*> FindAll(bool inactiveToo = false);
Node* FindNode(std::string_view name);
std::vector<Node*> FindAllTagged(Tag tag);

}  // namespace Engine

#include "engine/scenes/lookup.h"
