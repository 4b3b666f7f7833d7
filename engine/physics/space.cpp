#include "engine/physics/space.h"

namespace Engine {

std::vector<Space::Id>::iterator Space::TriggerPlace(uint32_t age) {
  return std::lower_bound(triggers.begin(), triggers.end(), age,
                          [this](Id id, uint32_t wanted) { return places[id].member.age < wanted; });
}

Space::Id Space::Add(const Member& member) {
  if (unused.empty()) unused.push_back(Id(places.size())), places.emplace_back();
  Id id = unused.back();
  unused.pop_back();
  if (member.isTrigger) triggers.insert(TriggerPlace(member.age), id);
  places[id].member.isTrigger = member.isTrigger;
  Change(id, member);
  return id;
}

void Space::Change(Id id, const Member& member) {
  Place& place = places[id];
  assert(member.isTrigger == place.member.isTrigger);
  for (Layer layer : {place.member.layer, member.layer}) changedLayers.bits |= 1u << layer.Number();
  place.member = member;
  place.isChanged = true;
  grid.Put(id, BoundsOf(member.body), member.layer);
}

void Space::Remove(Id id) {
  Place& place = places[id];
  if (place.member.isTrigger) triggers.erase(std::find(TriggerPlace(place.member.age), triggers.end(), id));
  ++place.life;
  place.touched.clear();
  grid.Remove(id);
  unused.push_back(id);
}

const Space::Changes& Space::FindContacts() {
  changes.exits.clear(), changes.enters.clear(), changes.stays.clear();
  LayerMask changed = std::exchange(changedLayers, {});
  for (Id id : triggers) {
    Place& trigger = places[id];
    if (std::exchange(trigger.isChanged, false) || changed.bits & LayersThatMeet(trigger.member.layer).bits)
      Refresh(id);
    else
      for (const Touch& touch : trigger.touched) TellStay(id, touch);
  }
  return changes;
}

bool Space::Touches(Id trigger, Id other) const {
  const Member &a = places[trigger].member, &b = places[other].member;
  return a.object != b.object && a.makesContacts && b.makesContacts && !(b.isTrigger && other < trigger) &&
         Overlap(a.body, b.body);
}

void Space::Refresh(Id id) {
  std::vector<Touch>& touched = places[id].touched;
  uint64_t before = ++lastMark, still = ++lastMark;
  for (const Touch& touch : touched)
    if (places[touch.other].life == touch.life) places[touch.other].mark = before;

  size_t known = touched.size(), kept = 0;
  Near(BoundsOf(places[id].member.body), LayersThatMeet(places[id].member.layer), [&](Id other) {
    if (!Touches(id, other)) return;
    if (places[other].mark == before)
      places[other].mark = still;
    else
      touched.push_back({other, places[other].life});
  });

  for (size_t i = 0; i < known; ++i) {
    Touch touch = touched[i];
    if (places[touch.other].life != touch.life) continue;
    if (places[touch.other].mark == still) {
      TellStay(id, touch);
      touched[kept++] = touch;
    } else {
      changes.exits.push_back(ContactOf(id, touch));
    }
  }
  std::sort(touched.begin() + known, touched.end(),
            [this](const Touch& a, const Touch& b) { return places[a.other].member.age < places[b.other].member.age; });
  for (size_t i = known; i < touched.size(); ++i) changes.enters.push_back(ContactOf(id, touched[i]));
  touched.erase(touched.begin() + kept, touched.begin() + known);
}

void Space::TellStay(Id id, const Touch& touch) {
  const Place& other = places[touch.other];
  if (other.life == touch.life && (other.member.hearsStays || places[id].member.hearsStays))
    changes.stays.push_back(ContactOf(id, touch));
}

}  // namespace Engine
