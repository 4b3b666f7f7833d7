#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"
#include "game/data/profile/training_records.h"

namespace Varnholt {

struct TrainingHeroData {
  int level = 0, requireMinutes = 0;  // from there to the next level
  FIELDS(TrainingHeroData, level, requireMinutes)
};
struct SlotTrainingHeroData {
  int slotId = 0;               // 1 to 3
  GameResource resourceUnlock;  // its price
  FIELDS(SlotTrainingHeroData, slotId, resourceUnlock)
};
/// The table "game_traning".
struct ExportGameTraningDto {
  std::vector<TrainingHeroData> levelings;
  std::vector<SlotTrainingHeroData> slots;
  FIELDS(ExportGameTraningDto, levelings, slots)
};

/// Heroes who gain levels with time.
class TrainingHeroManager : public Singleton<TrainingHeroManager> {
public:
  void LoadConfig(ExportGameTraningDto config);
  // By level, and by slot.
  const std::vector<TrainingHeroData>& TrainingHeroDataList() const { return config.levelings; }
  const std::vector<SlotTrainingHeroData>& SlotDataList() const { return config.slots; }

  /// With the profile of the player who signed in. Slots that it lacks are locked.
  void Setup();
  /// None when there is no such slot.
  const TrainingHeroSlotData* GetSlotData(int slotId) const;
  /// Who trains can neither be raised nor go into battle.
  bool IsInTrainingHero(int heroId) const;

private:
  ExportGameTraningDto config;
  std::array<TrainingHeroSlotData, 3> slots;
  FIELDS(TrainingHeroManager)
};

}  // namespace Varnholt
