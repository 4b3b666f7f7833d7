/*
 * Maps each feature to the place that opens it and compares that with the player's progress. The
 * map is not among the FIELDS, so it has to be built before features are asked for.
 */
#include "game/progression/adventure/adventure_log_data.h"

#include "game/progression/adventure/adventure_log_manager.h"

namespace Varnholt {

void AdventureLogData::BuildFeatureUnlockByChapters() {
  featureUnlockByChapters.Clear();
  // When several levels name a feature, the last in the list decides.
  for (const AdventureLogLevelData& level : adventureLogLevelData)
    for (const std::string& feature : level.featureEnables)
      featureUnlockByChapters[feature] = RpgIndex::LoadIndex(level.unlockChapter, level.unlockStage);
}

bool AdventureLogData::IsFeatureReadyEnabled(int, int, const std::string& feature) const {
  const RpgIndex* opens = featureUnlockByChapters.Find(feature);
  return opens && AdventureLogManager::HasPassLevel(*opens);
}

}  // namespace Varnholt
