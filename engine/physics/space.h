/// Everything that can be touched, and who touches whom. Knows nothing of scenes: whoever is in it has a number.
#pragma once
#include "engine/physics/body.h"
#include "engine/physics/body_grid.h"

namespace Engine {

class Space {
public:
  using Id = uint32_t;
  static constexpr Id none = UINT32_MAX;

  struct Member {
    Body body;
    Layer layer;
    bool isTrigger = false;
    bool makesContacts = true;
    bool hearsStays = false;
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
  /// Anything but whether it is a trigger.
  void Change(Id id, const Member& member);
  /// Its contacts end without a word; added again, it enters anew.
  void Remove(Id id);
  const Member& operator[](Id id) const { return places[id].member; }
  /// False once one of the two was taken out, even if it is back.
  bool Holds(const Contact& contact) const {
    return places[contact.trigger].life == contact.triggerLife && places[contact.other].life == contact.otherLife;
  }

  /// Everybody on these layers whose bounds overlap the area, in no order.
  template <class Visit>
  void Near(const Bounds& area, LayerMask layers, Visit&& visit) const {
    grid.Near(area, layers, visit);
  }

  /// What happened since the last call, by the age of the trigger. A contact stays from the call after its enter on;
  /// stays that nobody hears are left out.
  const Changes& FindContacts();

private:
  struct Touch {
    Id other;
    uint32_t life;
  };
  struct Place {
    uint64_t mark = 0;
    uint32_t life = 0;
    bool isChanged = false;
    Member member;
    std::vector<Touch> touched;  // of triggers; where two touch, of the one with the lower number
  };

  bool Touches(Id trigger, Id other) const;
  void Refresh(Id id);
  void TellStay(Id id, const Touch& touch);
  std::vector<Id>::iterator TriggerPlace(uint32_t age);
  Contact ContactOf(Id id, const Touch& touch) const { return {id, touch.other, places[id].life, touch.life}; }

  BodyGrid grid;
  std::vector<Place> places;
  std::vector<Id> unused, triggers;  // triggers by age
  LayerMask changedLayers;
  uint64_t lastMark = 0;
  Changes changes;
};

}  // namespace Engine
