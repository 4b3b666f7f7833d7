/*
 * Keeps track of which triggers touch whom without testing all pairs. A member has a reach, and
 * only when it gets out of that are its neighbours looked for in the grid. Add and Change just
 * note what is new; FindContacts first updates the neighbour lists, then tests the bodies of
 * triggers that may be affected and repeats the known stays of the others.
 */
#include "engine/physics/space.h"

namespace Engine {

constexpr float roomToMove = 0.5f;  // metres that somebody who moves may go before its neighbours are looked for anew
constexpr float farAway = std::numeric_limits<float>::max();
// Inverted, with min above max, so it overlaps no real bounds and every trigger close by counts as
// new.
constexpr Bounds nowhere{Vec3(farAway), Vec3(-farAway)};

std::vector<Space::Id>::iterator Space::TriggerPlace(uint32_t age) {
  return std::lower_bound(triggers.begin(), triggers.end(), age,
                          [this](Id id, uint32_t wanted) { return places[id].member.age < wanted; });
}

Space::Id Space::Add(const Member& member) {
  if (unused.empty()) unused.push_back(Id(places.size())), places.emplace_back();
  Id id = unused.back();
  unused.pop_back();
  if (member.isTrigger) triggers.insert(TriggerPlace(member.age), id);
  Place& place = places[id];
  // Life is odd while the member is in and even once it is out: 1 after the first Add, 2 after
  // Remove, 3 when the number is used again. Old contacts and neighbours thus don't match the new
  // member.
  uint32_t life = place.member.life + 1;
  place.member = member;
  place.member.life = life;
  place.knownReach = nowhere;
  GetOut(id, BoundsOf(member.body));
  return id;
}

// The age has to stay the one given to Add, since the triggers are sorted by it and aren't sorted
// again here.
void Space::Change(Id id, const Member& member) {
  Place& place = places[id];
  assert(member.isTrigger == place.member.isTrigger);
  bool isOnNewLayer = place.member.layer != member.layer;
  if (isOnNewLayer) place.knownReach = nowhere;
  // The old layer counts as changed too, so that triggers meeting only that one notice the end of
  // a contact.
  changedLayers.bits |= 1u << place.member.layer.Number();
  uint32_t life = place.member.life;
  place.member = member;
  place.member.life = life;
  place.isChanged = true;
  Bounds bounds = BoundsOf(member.body);
  // A body from 0 to 1 gets a reach from -0.5 to 1.5. At 0.4 to 1.4 it is still within; at 0.6 to
  // 1.6 it gets a new one, from 0.1 to 2.1.
  if (isOnNewLayer || !place.reach.Contains(bounds.min) || !place.reach.Contains(bounds.max))
    GetOut(id, {bounds.min - roomToMove, bounds.max + roomToMove});
}

void Space::GetOut(Id id, const Bounds& reach) {
  Place& place = places[id];
  place.reach = reach;
  place.isChanged = true;
  changedLayers.bits |= 1u << place.member.layer.Number();
  grid.Put(id, reach, place.member.layer);
  if (!std::exchange(place.isOut, true)) out.push_back(id);
}

void Space::Remove(Id id) {
  Place& place = places[id];
  if (place.member.isTrigger) triggers.erase(std::find(TriggerPlace(place.member.age), triggers.end(), id));
  ++place.member.life;
  place.neighbours.clear();
  grid.Remove(id);
  unused.push_back(id);
}

const Space::Changes& Space::FindContacts() {
  changes.exits.clear(), changes.enters.clear(), changes.stays.clear();
  for (Id id : out)
    if (places[id].member.life % 2 == 1) FindNeighbours(id);
  // Cleared only after all searches, because FindNeighbours leaves a pair to the other trigger's
  // own search when that one is out as well.
  for (Id id : out) places[id].isOut = false;
  out.clear();
  LayerMask changed = std::exchange(changedLayers, {});
  for (Id id : triggers) {
    Place& trigger = places[id];
    // The exchange stands first so that the flag is cleared even when the layers alone would call
    // for a refresh.
    if (std::exchange(trigger.isChanged, false) || changed.bits & LayersThatMeet(trigger.member.layer).bits)
      Refresh(id);
    else
      for (const Neighbour& other : trigger.neighbours) TellStay(id, other);
  }
  return changes;
}

/// Whether the contact of the two is kept by the first one.
bool Space::Keeps(Id id, Id other) const {
  return places[id].member.isTrigger && (!places[other].member.isTrigger || id < other);
}

void Space::FindNeighbours(Id id) {
  Place& place = places[id];
  // Comes before the marking: a leftover entry for a reused number would otherwise make its new
  // member look known.
  ForgetDistant(id);
  uint64_t known = ++lastMark;
  for (const Neighbour& other : place.neighbours) places[other.id].mark = known;
  grid.Near(place.reach, LayersThatMeet(place.member.layer), [&](Id otherId) {
    Place& other = places[otherId];
    if (other.member.object == place.member.object) return;
    if (Keeps(id, otherId)) {
      if (other.mark != known) place.neighbours.push_back({otherId, other.member.life, false});
    } else if (other.member.isTrigger && !other.isOut && !place.knownReach.Overlaps(other.reach)) {
      BecomeKnown(id, otherId);
    }
  });
  place.knownReach = place.reach;
}

void Space::BecomeKnown(Id id, Id trigger) {
  std::vector<Neighbour>& neighbours = places[trigger].neighbours;
  uint32_t life = places[id].member.life;
  for (const Neighbour& one : neighbours)
    if (one.id == id && one.life == life) return;
  if (neighbours.size() == neighbours.capacity()) ForgetDistant(trigger);
  neighbours.push_back({id, life, false});
}

void Space::ForgetDistant(Id trigger) {
  // A neighbour that still touches stays in the list however far it went, since Refresh has yet to
  // tell its exit.
  std::erase_if(places[trigger].neighbours, [&](const Neighbour& other) {
    return !IsStill(other.id, other.life) ||
           (!other.touches && !places[other.id].reach.Overlaps(places[trigger].reach));
  });
}

void Space::Refresh(Id id) {
  const Member& trigger = places[id].member;
  LayerMask meets = LayersThatMeet(trigger.layer);
  if (!trigger.makesContacts) meets = {};
  size_t exits = changes.exits.size(), enters = changes.enters.size();
  for (Neighbour& other : places[id].neighbours) {
    const Member& its = places[other.id].member;
    bool isThere = its.life == other.life;
    bool touches = isThere && its.makesContacts && meets.Has(its.layer) && Overlap(trigger.body, its.body);
    if (touches != other.touches) {
      // When the other one was taken out, the contact is dropped silently, even if its number is
      // in use again.
      if (isThere) Tell(touches ? changes.enters : changes.exits, id, other);
      other.touches = touches;
    } else if (trigger.hearsStays || its.hearsStays) {
      TellStay(id, other);
    }
  }
  auto byAge = [this](const Contact& a, const Contact& b) {
    return places[a.other].member.age < places[b.other].member.age;
  };
  // Sorts only what this trigger added. Triggers come by age themselves, so the whole list is
  // ordered by trigger, then by the other one.
  std::sort(changes.exits.begin() + ptrdiff_t(exits), changes.exits.end(), byAge);
  std::sort(changes.enters.begin() + ptrdiff_t(enters), changes.enters.end(), byAge);
}

void Space::TellStay(Id trigger, const Neighbour& other) {
  bool isHeard = places[trigger].member.hearsStays || places[other.id].member.hearsStays;
  if (other.touches && isHeard && IsStill(other.id, other.life)) Tell(changes.stays, trigger, other);
}

}  // namespace Engine
