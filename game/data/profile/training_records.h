#pragma once
#include "engine/format/date_time.h"
#include "game/data/shared_types.h"

namespace Varnholt {

/// A training slot as profile and backend keep it.
struct PlayerTrainingHeroDto : UpperCaseRecord {
  int slotId = 0;  // 1 to 3
  std::optional<int> heroId;
  std::optional<DateTime> startedAt;
  bool unlocked = false;
  bool IsSameEntity(const PlayerTrainingHeroDto& other) const { return slotId == other.slotId; }
  bool Equals(const PlayerTrainingHeroDto& other) const {
    return slotId == other.slotId && heroId == other.heroId && startedAt == other.startedAt &&
           unlocked == other.unlocked;
  }
  FIELDS(PlayerTrainingHeroDto, slotId, heroId, startedAt, unlocked)
};

/// The same as training works with it: 0 is no hero, the smallest time is not training.
struct TrainingHeroSlotData {
  int slotId = 0, heroId = 0;
  DateTime timeStartTraining;
  bool hasUnlocked = false;
  FIELDS(TrainingHeroSlotData, slotId, heroId, timeStartTraining, hasUnlocked)
};
struct PlayerTrainingHeroData {
  TrainingHeroSlotData slot1, slot2, slot3;
  FIELDS(PlayerTrainingHeroData, slot1, slot2, slot3)
};

}  // namespace Varnholt
