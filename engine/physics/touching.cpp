/*
 * Connects colliders to the space and passes its contacts on to components. Colliders enter and
 * leave through Add and Remove, and moved nodes are collected by the watch until FollowMoves
 * copies their new bodies into the space. TellContacts does that first, so contacts are found for
 * current places, then tells exits, enters and stays in that order.
 */
#include "engine/physics/touching.h"

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/scenes/world.h"

namespace Engine {

static MoveWatch moves;

Touching& Touching::Get() {
  static Static<Touching> touching;
  return *touching;
}

// A collider that hasn't started makes no contacts, though queries can find it. The node serves as
// the object, so colliders on the same node never touch each other.
Space::Member Touching::MemberFor(Collider& collider) {
  Space::Member member{collider.WorldBody(), collider.node->GetLayer(), collider.trigger, collider.hasStarted};
  for (Component* component : collider.node->Components())
    member.hearsStays |= component->GetType().hooks >> HookContactStay & 1;
  member.age = collider.age;
  member.object = collider.node;
  member.owner = &collider;
  return member;
}

void Touching::Add(Collider& collider) {
  collider.number = space.Add(MemberFor(collider));
  moves.Watch(*collider.node);
}
void Touching::Remove(Collider& collider) {
  // The number is reset in the same step, so a second Remove does nothing.
  if (collider.number != Collider::outside) space.Remove(std::exchange(collider.number, Collider::outside));
}
void Touching::Change(Collider& collider) { space.Change(collider.number, MemberFor(collider)); }

void Touching::FollowMoves() {
  for (Node* node : moves.TakeMoved())
    for (Component* component : node->Components())
      if (auto* collider = CastTable<Collider>::Cast(component))
        if (collider->number != Collider::outside) Change(*collider);
}

static void Tell(Collider& receiver, Collider& other, Hook hook, void (Component::*call)(Collider&)) {
  const std::vector<Component*>& components = receiver.node->Components();
  // Goes by index and reads the size anew each time, because a call may add components and move
  // the list.
  for (size_t i = 0; i < components.size(); ++i) {
    Component& component = *components[i];
    if (!(component.GetType().hooks >> hook & 1) || !World::HearsContacts(component)) continue;
    // Caught for each component, so one that throws doesn't keep the others from hearing.
    try {
      (component.*call)(other);
    } catch (...) {
      LogError("in a contact of " + component.GetType().name, std::current_exception());
    }
  }
}

void Touching::TellContacts() {
  FollowMoves();
  // This is the space's own list, which the next FindContacts clears, so a contact callback must
  // not lead back here.
  const Space::Changes& changes = space.FindContacts();
  auto tell = [this](const std::vector<Space::Contact>& contacts, Hook hook, void (Component::*call)(Collider&)) {
    for (const Space::Contact& contact : contacts) {
      // An earlier callback may have removed one of the two, or its number may already belong to
      // another collider.
      if (!space.Holds(contact)) continue;
      Collider& trigger = *static_cast<Collider*>(space[contact.trigger].owner);
      Collider& other = *static_cast<Collider*>(space[contact.other].owner);
      if (!trigger.IsAlive() || !other.IsAlive()) continue;
      Tell(trigger, other, hook, call);
      Tell(other, trigger, hook, call);
    }
  };
  tell(changes.exits, HookContactExit, &Component::OnContactExit);
  tell(changes.enters, HookContactEnter, &Component::OnContactEnter);
  tell(changes.stays, HookContactStay, &Component::OnContactStay);
}

static const AtPhase contacts(Phase::Contacts, [] { Touching::Get().TellContacts(); });

}  // namespace Engine
