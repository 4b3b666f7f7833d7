/*
 * Compares a Space with a plain list that is searched in full. Crowd keeps both in step: whatever
 * it adds, removes or changes goes into the space and into members under the same id. Shuffle
 * alters a part of them before each round, then the test asks the space and works out the same
 * answer by trying every member or pair.
 */
#include "engine/physics/space.h"

#include <doctest/doctest.h>

#include <map>
#include <set>

#include "tests/engine/physics/random_bodies.h"

using namespace Engine;

/// Members that come, go, move and change at random, and a plain list of them that knows every answer.
struct Crowd {
  RandomBodies random;
  Space space;
  std::map<Space::Id, Space::Member> members;
  uint32_t age = 0;

  Space::Member NewMember() {
    Space::Member member{random.Any(30), Layer::Numbered(int(random.Number(3, 6)))};
    // One in ten is a huge box, up to 50 in half its length, so large and small members mix.
    if (random.Number(0, 1) < 0.1f) member.body = Body::Box(random.Point(30), {20, 2, random.Number(1, 50)});
    member.isTrigger = random.Number(0, 1) < 0.4f;
    member.age = ++age;
    // Ages 2 and 3 both give 1, ages 4 and 5 both give 2. The address is made up and must not be
    // followed; the test only compares it.
    member.object = reinterpret_cast<void*>(uintptr_t(age / 2));  // two members each
    return member;
  }
  void Add() {
    Space::Member member = NewMember();
    members[space.Add(member)] = member;
  }
  void Remove(Space::Id id) {
    space.Remove(id);
    members.erase(id);
  }
  void Shuffle() {
    // The ids are copied first, because Remove and Add change the map during the loop.
    std::vector<Space::Id> ids;
    for (auto& [id, member] : members) ids.push_back(id);
    for (Space::Id id : ids) {
      // One draw decides it all: below 0.05 the member is replaced, below 0.1 it moves up to 2
      // along each axis and draws a new layer, below 0.2 it only moves that far, below 0.5 it
      // moves up to 0.2, and otherwise it rests.
      float chance = random.Number(0, 1);
      if (chance < 0.05f) {
        Remove(id), Add();
      } else if (chance < 0.5f) {
        members[id].body.center += random.Point(chance < 0.2f ? 2 : 0.2f);
        if (chance < 0.1f) members[id].layer = Layer::Numbered(int(random.Number(3, 6)));
        space.Change(id, members[id]);
      }
    }
  }
};

TEST_CASE("the space finds whoever is near, wherever that is") {
  Crowd crowd;
  for (int i = 0; i < 300; ++i) crowd.Add();
  for (int round = 0; round < 200; ++round) {
    crowd.Shuffle();
    Vec3 half{crowd.random.Number(0, 80), 10, crowd.random.Number(0, 5)}, center = crowd.random.Point(30);
    Bounds area{center - half, center + half};
    LayerMask layers{Layer::Numbered(3), Layer::Numbered(5)};
    // Multisets, so that an id reported twice does not pass for one.
    std::multiset<Space::Id> found, expected;
    crowd.space.Near(area, layers, [&](Space::Id id) {
      const Space::Member& member = crowd.members.at(id);
      CHECK(layers.Has(member.layer));
      // Near may name members whose bounds lie outside the area, so these are sifted out here. A
      // wrong layer is not forgiven.
      if (BoundsOf(member.body).Overlaps(area)) found.insert(id);
    });
    for (auto& [id, member] : crowd.members)
      if (layers.Has(member.layer) && BoundsOf(member.body).Overlaps(area)) expected.insert(id);
    REQUIRE(found == expected);
  }
}

TEST_CASE("each contact is told once when it begins and once when it ends") {
  SetLayersMeet(Layer::Numbered(3), Layer::Numbered(4), false);
  Crowd crowd;
  for (int i = 0; i < 300; ++i) crowd.Add();
  using Pair = std::pair<uint32_t, uint32_t>;  // of ages: no two members ever share one
  // Lives through the rounds and is changed only by what the space tells, so a missed or repeated
  // change shows up.
  std::set<Pair> touching;
  size_t told = 0;
  for (int round = 0; round < 200; ++round) {
    crowd.Shuffle();
    auto pairOf = [&](const Space::Contact& contact) {
      // Both members must still be there, for exits as well.
      CHECK(crowd.space.Holds(contact));
      return std::minmax({crowd.members[contact.trigger].age, crowd.members[contact.other].age});
    };
    std::set<Pair> now;
    std::set<uint32_t> ages;
    for (auto& [a, first] : crowd.members) {
      ages.insert(first.age);
      for (auto& [b, second] : crowd.members)
        if (first.age < second.age && (first.isTrigger || second.isTrigger) && first.object != second.object &&
            LayersMeet(first.layer, second.layer) && Overlap(first.body, second.body))
          now.insert({first.age, second.age});
    }
    const Space::Changes& changes = crowd.space.FindContacts();
    // A pair that lost a member ends without an exit, so it has to go before the exits are
    // compared.
    std::erase_if(touching, [&](Pair pair) { return !ages.contains(pair.first) || !ages.contains(pair.second); });
    for (const Space::Contact& contact : changes.exits) REQUIRE(touching.erase(pairOf(contact)) == 1);
    for (const Space::Contact& contact : changes.enters) REQUIRE(touching.insert(pairOf(contact)).second);
    REQUIRE(touching == now);
    told += changes.exits.size() + changes.enters.size();
  }
  // Makes sure that the rounds brought enough changes to mean something.
  CHECK(told > 1000);
  // The rule between layers outlives the crowd, so it is put back for other tests.
  SetLayersMeet(Layer::Numbered(3), Layer::Numbered(4), true);
}
