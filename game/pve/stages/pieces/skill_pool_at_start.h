#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Offers cards to the first hero who steps into its trigger, and goes.
class SkillPoolAtStart : public Component {
public:
  void OnContactEnter(Collider& other) override { OnContactStay(other); }
  void OnContactStay(Collider& other) override;

private:
  int numSkillAtStart = 10;
  bool isOnlyMythicCard = false;
  FIELDS(SkillPoolAtStart, numSkillAtStart, isOnlyMythicCard)

  bool hasTriggered = false;
};

}  // namespace Varnholt
