#include "game/hero_management/training/training_hero_manager.h"

#include "game/backend/qov_app.h"

namespace Varnholt {

void TrainingHeroManager::LoadConfig(ExportGameTraningDto newConfig) {
  config = std::move(newConfig);
  std::ranges::stable_sort(config.levelings, {}, &TrainingHeroData::level);
  std::ranges::stable_sort(config.slots, {}, &SlotTrainingHeroData::slotId);
}

void TrainingHeroManager::Setup() {
  const std::vector<PlayerTrainingHeroDto>& kept = Qov::QovApp::Instance().profile->traningHeroes;
  for (int i = 0; i < int(slots.size()); ++i) {
    slots[i] = {.slotId = i + 1};
    auto slot = std::ranges::find(kept, i + 1, &PlayerTrainingHeroDto::slotId);
    if (slot == kept.end()) continue;
    slots[i].heroId = slot->heroId.value_or(0);
    slots[i].timeStartTraining = slot->startedAt.value_or(DateTime());
    slots[i].hasUnlocked = slot->unlocked;
  }
}

const TrainingHeroSlotData* TrainingHeroManager::GetSlotData(int slotId) const {
  return slotId >= 1 && slotId <= int(slots.size()) ? &slots[slotId - 1] : nullptr;
}

bool TrainingHeroManager::IsInTrainingHero(int heroId) const {
  return heroId > 0 && std::ranges::any_of(slots, [&](const TrainingHeroSlotData& slot) {
           return slot.hasUnlocked && slot.heroId == heroId;
         });
}

}  // namespace Varnholt
