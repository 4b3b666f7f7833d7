/// Finding components by class or interface: the templates behind node.h.
#pragma once
#include "engine/scenes/node.h"

namespace Engine {

/// Where a `T` lies inside each component class: asked of the compiler's own tables once, then remembered.
template <class T>
class CastTable {
public:
  static T* Cast(Component* component) {
    static std::vector<ptrdiff_t> offsets;
    constexpr ptrdiff_t unknown = PTRDIFF_MIN, none = PTRDIFF_MAX;
    size_t number = component->GetType().number;
    if (number >= offsets.size()) offsets.resize(number + 64, unknown);
    ptrdiff_t& offset = offsets[number];
    if (offset == unknown) {
      T* found = dynamic_cast<T*>(component);
      offset = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : none;
    }
    return offset == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + offset);
  }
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
