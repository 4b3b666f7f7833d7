/// Finding components by class or interface: the templates behind node.h.
#pragma once
#include "engine/scenes/node.h"

namespace Engine {

/// Where one class or interface lies inside each component class: asked of the compiler's own tables once, then
/// remembered.
class CastOffsets {
public:
  void* Cast(Component* component, void* (*ask)(Component*)) {
    const size_t number = component->GetType().number;
    const ptrdiff_t offset = number < count && offsets[number] != unknown ? offsets[number] : Learn(component, ask);
    return offset == none ? nullptr : reinterpret_cast<char*>(component) + offset;
  }

private:
  static constexpr ptrdiff_t unknown = PTRDIFF_MIN, none = PTRDIFF_MAX;
  ptrdiff_t Learn(Component* component, void* (*ask)(Component*));

  ptrdiff_t* offsets = nullptr;  // by the number of the class; kept until the program ends
  size_t count = 0;
};

template <class T>
class CastTable {
public:
  static T* Cast(Component* component) { return static_cast<T*>(offsets.Cast(component, &Ask)); }

private:
  static void* Ask(Component* component) { return const_cast<std::remove_const_t<T>*>(dynamic_cast<T*>(component)); }
  static inline constinit CastOffsets offsets;
};

template <class T>
T* Node::Get() const {
  for (Component* component : components)
    if (component->IsAlive())
      if (T* found = CastTable<T>::Cast(component)) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Node::GetAll() const {
  std::vector<T*> found;
  for (Component* component : components)
    if (component->IsAlive())
      if (T* one = CastTable<T>::Cast(component)) found.push_back(one);
  return found;
}

/// Depth first until `visit` answers true.
template <class Visit>
bool WalkTree(const Node& node, bool inactiveToo, Visit&& visit) {
  if (!node.IsAlive() || (!inactiveToo && !node.IsActive())) return false;
  if (visit(const_cast<Node&>(node))) return true;
  for (int i = 0; i < node.ChildCount(); ++i)
    if (WalkTree(*node.Child(i), inactiveToo, visit)) return true;
  return false;
}

template <class T>
T* Node::GetInChildren(bool inactiveToo) const {
  T* found = nullptr;
  WalkTree(*this, inactiveToo, [&](Node& node) { return (found = node.Get<T>()) != nullptr; });
  return found;
}

template <class T>
std::vector<T*> Node::GetAllInChildren(bool inactiveToo) const {
  std::vector<T*> found;
  WalkTree(*this, inactiveToo, [&](Node& node) {
    for (Component* component : node.Components())
      if (component->IsAlive())
        if (T* one = CastTable<T>::Cast(component)) found.push_back(one);
    return false;
  });
  return found;
}

template <class T>
T* Node::GetInParents() const {
  for (const Node* node = this; node; node = node->Parent())
    if (T* found = node->Get<T>()) return found;
  return nullptr;
}

template <class T>
T* Component::Get() const {
  return node->Get<T>();
}

/// All roots of all scenes in look-up order.
const std::vector<Node*>& AllRoots();

template <class T>
T* Find(bool inactiveToo) {
  for (Node* root : AllRoots())
    if (T* found = root->GetInChildren<T>(inactiveToo)) return found;
  return nullptr;
}

template <class T>
std::vector<T*> FindAll(bool inactiveToo) {
  std::vector<T*> found;
  for (Node* root : AllRoots())
    for (T* one : root->GetAllInChildren<T>(inactiveToo)) found.push_back(one);
  return found;
}

/// The component of `copy` that stands where `model` does on its own object.
Component* SameComponent(const Component& model, const Node& copy);
template <class T>
T* CopyOf(const T& model, Node& copy) {
  return dynamic_cast<T*>(SameComponent(dynamic_cast<const Component&>(model), copy));
}

}  // namespace Engine
