/*
 * Takes over the training table and sorts it by level and by slot, whatever order it came in.
 */
#include "game/hero_management/training_hero_manager.h"

namespace Varnholt {

void TrainingHeroManager::LoadConfig(ExportGameTraningDto newConfig) {
  config = std::move(newConfig);
  std::ranges::stable_sort(config.levelings, {}, &TrainingHeroData::level);
  std::ranges::stable_sort(config.slots, {}, &SlotTrainingHeroData::slotId);
}

}  // namespace Varnholt
