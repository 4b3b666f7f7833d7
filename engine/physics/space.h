/// Everything that can be touched, and who touches whom. Knows nothing of scenes: whoever is in it has a number.
#pragma once
#include "engine/physics/body.h"
#include "engine/physics/body_grid.h"

namespace Engine {

class Space {
public:
  using Id = uint32_t;

  struct Member {
    Body body;
    Layer layer;
    bool isTrigger = false;
    bool makesContacts = true;
    bool hearsStays = false;
    uint32_t life = 0;             // given by the space: tells whether a number is still the same member
    uint32_t age = 0;              // answers come in this order
    const void* object = nullptr;  // two members of one object never touch each other
    void* owner = nullptr;
  };
  /// Of a trigger and somebody else, perhaps a trigger too.
  struct Contact {
    Id trigger, other;
    uint32_t triggerLife, otherLife;
  };
  struct Changes {
    std::vector<Contact> exits, enters, stays;
  };

  Id Add(const Member& member);
  /// Its body, layer and flags, but not whether it is a trigger.
  void Change(Id id, const Member& member);
  /// Its contacts end without a word; added again, it enters anew.
  void Remove(Id id);
  const Member& operator[](Id id) const { return places[id].member; }
  /// False once one of the two was taken out, even if it is back.
  bool Holds(const Contact& contact) const {
    return IsStill(contact.trigger, contact.triggerLife) && IsStill(contact.other, contact.otherLife);
  }

  /// Everybody on these layers whose bounds overlap the area, and some who are close to it, in no order.
  template <class Visit>
  void Near(const Bounds& area, LayerMask layers, Visit&& visit) const {
    grid.Near(area, layers, visit);
  }

  /// What happened since the last call, by the age of the trigger. A contact stays from the call after its enter on;
  /// stays that nobody hears are left out.
  const Changes& FindContacts();

private:
  /// Somebody whom a trigger touches, or may touch soon.
  struct Neighbour {
    Id id;
    uint32_t life : 31, touches : 1;
  };
  struct alignas(64) Place {
    Member member;
    Bounds reach;       // it lies somewhere in here; when it gets out, its neighbours are looked for anew
    Bounds knownReach;  // where it was when its neighbours were last looked for
    bool isChanged = false, isOut = false;
    uint64_t mark = 0;
    std::vector<Neighbour> neighbours;  // of triggers; where two meet, of the one with the lower number
  };

  bool IsStill(Id id, uint32_t life) const { return places[id].member.life == life; }
  std::vector<Id>::iterator TriggerPlace(uint32_t age);
  void GetOut(Id id, const Bounds& reach);
  bool Keeps(Id id, Id other) const;
  void FindNeighbours(Id id);
  void BecomeKnown(Id id, Id trigger);
  void ForgetDistant(Id trigger);
  void Refresh(Id id);
  void TellStay(Id trigger, const Neighbour& other);
  void Tell(std::vector<Contact>& contacts, Id trigger, const Neighbour& other) const {
    contacts.push_back({trigger, other.id, places[trigger].member.life, other.life});
  }

  BodyGrid grid;
  std::vector<Place> places;
  std::vector<Id> unused, out, triggers;  // triggers by age
  LayerMask changedLayers;
  uint64_t lastMark = 0;
  Changes changes;
};

}  // namespace Engine
