#pragma once
#include "game/core/singleton.h"
#include "game/core/time/world_time_api.h"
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

/// What training has made of a hero by now.
struct TrainingProgress {
  int startLevel = 0, level = 0;
  std::optional<float> next;  // the part of the way to one more level; none when he has learnt all he can here
  int LevelsGained() const { return level - startLevel; }
};

/// Heroes who gain levels with time, also while the game is closed. They keep them once their training is finished.
class TrainingHeroManager : public Singleton<TrainingHeroManager> {
public:
  static constexpr int slotCount = 3;

  void LoadConfig(ExportGameTraningDto config);
  // By level, and by slot.
  const std::vector<TrainingHeroData>& TrainingHeroDataList() const { return config.levelings; }
  const std::vector<SlotTrainingHeroData>& SlotDataList() const { return config.slots; }

  /// With the profile of the player who signed in. Slots that it lacks are locked.
  void Setup();

  // Slots count from 1. Whoever changes one has seen to its price, and to who may train.
  /// None when there is no such slot.
  const TrainingHeroSlotData* GetSlotData(int slotId) const;
  /// None for one that isn't for sale.
  const SlotTrainingHeroData* GetSlotDataTraining(int slotId) const;
  bool IsSlotUnLocked(int slotId) const;
  void UnlockSlot(int slotId);
  void SetHeroToSlot(int heroId, int slotId);
  void RemoveSlot(int slotId);
  /// Looks no further than the first locked slot.
  void RemoveHeroId(int heroId);

  /// Who trains can neither be raised nor go into battle.
  bool IsInTrainingHero(int heroId) const;
  int CountInTraining() const;
  bool IsInTrainingProgress() const { return CountInTraining() > 0; }
  /// Of the first who trains; else now.
  DateTime GetTimeStartTraining() const;
  TimeSpan TimeTrained() const;

  /// Training takes nobody further than the next limit break.
  static int GetNextLevelTraining(int level);
  /// Nobody learns while a limit break is due, nor beyond the highest level of his rarity.
  TrainingProgress GetProgress(const DateTime& start, int heroId,
                               const DateTime& end = WorldTimeAPI::GetCurrentUtcDateTime()) const;
  int GetLevelCanReach(const DateTime& start, int heroId) const { return GetProgress(start, heroId).LevelsGained(); }
  bool HasLevelCanClaim() const;
  /// All heroes get the levels that they had learnt by then, and leave their slots.
  void ClaimTrainingProgress(const DateTime& end = WorldTimeAPI::GetCurrentUtcDateTime());

  /// For developers: as if everybody had begun so many minutes earlier.
  void CheatMinus(int minus);

private:
  TrainingHeroSlotData& Slot(int slotId) { return slots.at(size_t(slotId - 1)); }
  void SaveData();

  ExportGameTraningDto config;
  std::array<TrainingHeroSlotData, slotCount> slots;
  FIELDS(TrainingHeroManager)
};

}  // namespace Varnholt
