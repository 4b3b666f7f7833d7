/// What only the backend can make: buildings, gear, and what is in boxes.
#pragma once
#include "game/data/game_resource.h"

namespace Qov {

struct PurchaseBuilding : UpperCaseRecord {
  int buildingId = 0;  // of its kind
  FIELDS(PurchaseBuilding, buildingId)
};
struct CreateGearsCommand : UpperCaseRecord {
  std::vector<int> gearIds;  // models, one for each gear
  bool operator==(const CreateGearsCommand&) const = default;
  FIELDS(CreateGearsCommand, gearIds)
};
struct ValidateGearsCommand : UpperCaseRecord {
  std::vector<int> playerGearIds;
  bool operator==(const ValidateGearsCommand&) const = default;
  FIELDS(ValidateGearsCommand, playerGearIds)
};
struct ConsumeGachaBoxQuery : UpperCaseRecord {
  int gachaBoxId = 0, amount = 0;
  bool operator==(const ConsumeGachaBoxQuery&) const = default;
  FIELDS(ConsumeGachaBoxQuery, gachaBoxId, amount)
};
struct ConsumeGachaBoxResponse : UpperCaseRecord {
  std::vector<GameResource> resources;
  int openCount = 0;  // boxes of that kind that the player ever opened
  FIELDS(ConsumeGachaBoxResponse, resources, openCount)
};

}  // namespace Qov
