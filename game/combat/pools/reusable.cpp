/*
 * Takes a snapshot of an object's tree once and writes it back on demand. Of wakes a sleeping
 * copy, then Remember stores the settings of each node and, in a bare object of the same class,
 * the fields of chosen components. Restore first lets the IReusable parts reset themselves, then
 * writes back the components and last the nodes. Links are copied in neither direction, so they
 * keep what they hold.
 */
#include "game/combat/pools/reusable.h"

#include "engine/physics/collider.h"

namespace Varnholt {

/// The engine's other components keep what they derive from their fields.
static bool HasFieldsToRestore(const Component& component) {
  return !component.GetType().fullName.starts_with("Engine::") || dynamic_cast<const Collider*>(&component);
}

static void AssignAllButLinks(const Type& type, Object& to, const Object& from) {
  for (const Field& field : type.fields) {
    const Type& held = field.type->element ? *field.type->element : *field.type;
    // For a container the element type decides, so a list of links is left out as well.
    if (held.kind == Kind::Reference) continue;
    // The cast to void* gives the start of the whole object, not of its Object base, which can lie
    // elsewhere when a class has several bases.
    Copy(*field.type, field.In(dynamic_cast<void*>(&to)), field.In(dynamic_cast<const void*>(&from)));
  }
}

FreshState& FreshState::Of(Node& copy) {
  // A FreshState without nodes has remembered nothing yet: it is filled below, and no second one
  // is added.
  if (auto* known = copy.Get<FreshState>(); known && !known->nodes.empty()) return *known;
  if (!copy.ActiveSelf()) {  // it may have slept since it was made
    copy.SetActive(true);
    copy.SetActive(false);
  }
  FreshState& state = *(copy.Get<FreshState>() ? copy.Get<FreshState>() : copy.Add<FreshState>());
  WalkTree(copy, true, [&](Node& part) { return state.Remember(part), false; });
  return state;
}

void FreshState::Remember(Node& part) {
  nodes.push_back({&part, part.Parent(), part.ActiveSelf(), part.tag, part.GetLayer(), part.LocalPosition(),
                   part.LocalScale(), part.LocalRotation()});
  for (Component* component : part.Components()) {
    if (!component->IsAlive() || component == this) continue;
    std::shared_ptr<Object> fields(HasFieldsToRestore(*component) ? component->GetType().create() : nullptr);
    if (fields) AssignAllButLinks(component->GetType(), *fields, *component);
    components.push_back({component, component->IsEnabled(), dynamic_cast<IReusable*>(component), std::move(fields)});
  }
}

void FreshState::Restore() {
  // All resets run before any field is written, so where both touch a field the remembered value
  // stands.
  for (const OfComponent& was : components)
    if (was.component && was.reusable) was.reusable->ResetForReuse();
  for (const OfComponent& was : components) {
    if (!was.component) continue;
    was.component->CancelCalls();
    was.component->SetEnabled(was.isEnabled);
    if (was.fields) AssignAllButLinks(was.component->GetType(), *was.component, *was.fields);
  }
  for (const OfNode& was : nodes)
    if (was.node) Restore(was);
}

void FreshState::Restore(const OfNode& was) const {
  Node& part = *was.node;
  part.tag = was.tag;
  part.SetLayer(was.layer);
  const bool hasMoved = was.parent != part.Parent();
  if (&part == node && hasMoved) part.SetParent(was.parent.Get());  // it fell in a group, which may be off by now
  if (&part == node || hasMoved) return;                            // whoever took a child away looks after it
  part.SetActive(was.isActive);
  part.SetLocalPosition(was.position);
  part.SetLocalRotation(was.rotation);
  part.SetLocalScale(was.scale);
}

}  // namespace Varnholt
