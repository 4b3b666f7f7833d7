/*
 * Holds the training slots and works out how many levels a hero gains from the time spent there.
 * Setup reads the slots from the profile, the methods change them in memory, and SaveData writes
 * all of them back and syncs. Levels are not stored while training runs: GetProgress derives them
 * from the start time, and only ClaimTrainingProgress gives them to the hero.
 */
#include "game/hero_management/training/training_hero_manager.h"

#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_manager.h"

namespace Varnholt {

constexpr int levelsToLimitBreak = 20, highestLevel = 120;
constexpr DateTime notSet;

static DateTime Now() { return WorldTimeAPI::GetCurrentUtcDateTime(); }
static bool IsTraining(const TrainingHeroSlotData& slot) { return slot.hasUnlocked && slot.heroId != 0; }

void TrainingHeroManager::LoadConfig(ExportGameTraningDto newConfig) {
  config = std::move(newConfig);
  // GetProgress walks the rows upwards and stops at the first one it cannot pass, so they must be
  // in order of level.
  std::ranges::stable_sort(config.levelings, {}, &TrainingHeroData::level);
  std::ranges::stable_sort(config.slots, {}, &SlotTrainingHeroData::slotId);
}

// ---- as the profile keeps them

static TrainingHeroSlotData Parse(const std::vector<PlayerTrainingHeroDto>& kept, int slotId) {
  auto slot = std::ranges::find(kept, slotId, &PlayerTrainingHeroDto::slotId);
  // A slot the profile does not know yet starts locked and empty.
  if (slot == kept.end()) return {.slotId = slotId};
  return {slotId, slot->heroId.value_or(0), slot->startedAt.value_or(notSet), slot->unlocked};
}

static PlayerTrainingHeroDto Encode(const TrainingHeroSlotData& slot) {
  PlayerTrainingHeroDto kept{.slotId = slot.slotId, .unlocked = slot.hasUnlocked};
  // No hero and no start time are left out of the profile entry, and Parse turns them back into 0
  // and notSet.
  if (slot.heroId != 0) kept.heroId = slot.heroId;
  if (slot.timeStartTraining != notSet) kept.startedAt = slot.timeStartTraining;
  return kept;
}

void TrainingHeroManager::Setup() {
  for (int id = 1; id <= slotCount; ++id) Slot(id) = Parse(Qov::QovApp::Instance().profile->traningHeroes, id);
  bool wasWrong = false;
  // A start time from a wrong clock is replaced by the present, so that training counts from zero
  // again; one save covers all slots.
  for (TrainingHeroSlotData& slot : slots)
    if (WorldTimeAPI::IsFromWrongClock(slot.timeStartTraining)) slot.timeStartTraining = Now(), wasWrong = true;
  if (wasWrong) SaveData();
}

void TrainingHeroManager::SaveData() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  std::vector<PlayerTrainingHeroDto>& kept = app.profile->traningHeroes;
  // The list only ever grows here, as transform needs room for each slot. Entries are written by
  // position and any beyond the slots stay as they were.
  if (kept.size() < slots.size()) kept.resize(slots.size());
  std::ranges::transform(slots, kept.begin(), Encode);
  app.MarkProfileChange(Qov::ProfileSyncTag::Traning, true);
  app.SyncChangedData();
}

// ---- slots

const TrainingHeroSlotData* TrainingHeroManager::GetSlotData(int slotId) const {
  // Ids begin at 1, so id 1 is slots[0], and 0 or slotCount + 1 gives null.
  return slotId >= 1 && slotId <= slotCount ? &slots[size_t(slotId - 1)] : nullptr;
}

const SlotTrainingHeroData* TrainingHeroManager::GetSlotDataTraining(int slotId) const {
  auto row = std::ranges::find(config.slots, slotId, &SlotTrainingHeroData::slotId);
  // Points into config, so it must not be kept beyond the next LoadConfig.
  return row == config.slots.end() ? nullptr : &*row;
}

bool TrainingHeroManager::IsSlotUnLocked(int slotId) const {
  const TrainingHeroSlotData* slot = GetSlotData(slotId);
  return slot && slot->hasUnlocked;
}

void TrainingHeroManager::UnlockSlot(int slotId) {
  Slot(slotId).hasUnlocked = true;
  SaveData();
}

void TrainingHeroManager::SetHeroToSlot(int heroId, int slotId) {
  Slot(slotId).heroId = heroId;
  Slot(slotId).timeStartTraining = Now();
  SaveData();
}

void TrainingHeroManager::RemoveSlot(int slotId) {
  if (!IsSlotUnLocked(slotId)) return;
  // The start time stays behind; SetHeroToSlot overwrites it for the next hero.
  Slot(slotId).heroId = 0;
  SaveData();
}

void TrainingHeroManager::RemoveHeroId(int heroId) {
  for (TrainingHeroSlotData& slot : slots) {
    if (!slot.hasUnlocked) return;
    if (slot.heroId != heroId) continue;
    slot.heroId = 0;
    break;
  }
  SaveData();
}

// ---- who trains

bool TrainingHeroManager::IsInTrainingHero(int heroId) const {
  return std::ranges::any_of(slots, [&](const auto& slot) { return IsTraining(slot) && slot.heroId == heroId; });
}

int TrainingHeroManager::CountInTraining() const { return int(std::ranges::count_if(slots, IsTraining)); }

DateTime TrainingHeroManager::GetTimeStartTraining() const {
  // The first training slot by number decides, not the earliest start. With nobody training the
  // present is returned, which leaves TimeTrained at about zero.
  auto first = std::ranges::find_if(slots, IsTraining);
  return first != slots.end() && first->timeStartTraining != notSet ? first->timeStartTraining : Now();
}

TimeSpan TrainingHeroManager::TimeTrained() const { return std::max(Now() - GetTimeStartTraining(), TimeSpan()); }

// ---- what they learn

int TrainingHeroManager::GetNextLevelTraining(int level) {
  // The next multiple of 20 above the level: 37 gives 40, 40 gives 60, and 120 would give 140 but
  // is held at 120.
  return std::clamp((level / levelsToLimitBreak + 1) * levelsToLimitBreak, levelsToLimitBreak, highestLevel);
}

// Spends the trained minutes row by row. Take level 18 with 60 minutes for row 18 and 90 for row
// 19: after 100 minutes the hero is at 19 with 40 left, so next is about 0.44. After 200 minutes
// he reaches 20, the cap, and next stays empty.
TrainingProgress TrainingHeroManager::GetProgress(const DateTime& start, int heroId, const DateTime& end) const {
  if (heroId == 0) return {};
  // A copy, because its level is raised below to ask IsLevelUpable about each level in turn; the
  // hero in the collection must not change.
  HeroData hero = *HeroCollectionManager::Instance()->GetHeroData(heroId);
  TrainingProgress progress{.startLevel = hero.level, .level = hero.level};
  const int cap = GetNextLevelTraining(hero.level);
  // No start time, or one that lies after the end, counts as no training at all.
  double minutes = start == notSet ? 0 : std::max((end - start).TotalMinutes(), 0.0);
  for (const TrainingHeroData& row : config.levelings) {
    if (row.level < progress.startLevel) continue;
    if (row.level >= cap || !HeroDataExtensions::IsLevelUpable(hero)) break;
    if (minutes < row.requireMinutes) {
      // Stays below 1, and the division never meets a zero: minutes is not negative, so a row of 0
      // minutes is passed instead.
      progress.next = float(minutes / row.requireMinutes);
      break;
    }
    minutes -= row.requireMinutes;
    progress.level = ++hero.level;
  }
  return progress;
}

bool TrainingHeroManager::HasLevelCanClaim() const {
  return std::ranges::any_of(slots, [this](const TrainingHeroSlotData& slot) {
    return IsTraining(slot) && GetLevelCanReach(slot.timeStartTraining, slot.heroId) > 0;
  });
}

void TrainingHeroManager::ClaimTrainingProgress(const DateTime& end) {
  for (TrainingHeroSlotData& slot : slots) {
    if (!IsTraining(slot)) continue;
    // The gain is counted once before the loop, since GetProgress starts from the hero's current
    // level and would give another answer after each level-up.
    for (int levels = GetProgress(slot.timeStartTraining, slot.heroId, end).LevelsGained(); levels > 0; --levels)
      HeroCollectionManager::Instance()->LevelUpHero(slot.heroId, nullptr, nullptr);
    slot.timeStartTraining = Now();
    // Emptying the slot keeps a second claim from giving the same levels again.
    slot.heroId = 0;
  }
  SaveData();
}

void TrainingHeroManager::CheatMinus(int minus) {
  for (TrainingHeroSlotData& slot : slots)
    if (IsTraining(slot)) slot.timeStartTraining = slot.timeStartTraining - TimeSpan::FromMinutes(minus);
  SaveData();
}

}  // namespace Varnholt
