#include "game/progression/adventure/adventure_log_data.h"

namespace Varnholt {

void AdventureLogData::BuildFeatureUnlockByChapters() {
  featureUnlockByChapters.Clear();
  for (const AdventureLogLevelData& level : adventureLogLevelData)
    for (const std::string& feature : level.featureEnables)
      featureUnlockByChapters[feature] = RpgIndex::LoadIndex(level.unlockChapter, level.unlockStage);
}

}  // namespace Varnholt
