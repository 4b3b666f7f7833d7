#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"
#include "game/data/profile/rpg_index.h"

namespace Varnholt {

/// A reward for reaching a chapter, with the features that it announces.
struct AdventureLogLevelData {
  int level = 0;
  int unlockChapter = 0, unlockStage = 0;  // from 0
  int amountMedal = 0;
  std::vector<GameResource> listReward;
  std::vector<std::string> featureEnables;
  /// The last stage before it opens.
  RpgIndex UnlockIndex() const { return RpgIndex::LoadIndex(RpgIndex::LoadIndex(unlockChapter, 0).index - 1); }
  FIELDS(AdventureLogLevelData, level, unlockChapter, unlockStage, amountMedal, listReward, featureEnables)
};

class AdventureLogData : public Asset {
public:
  std::vector<AdventureLogLevelData> adventureLogLevelData;
  Map<std::string, RpgIndex> featureUnlockByChapters;  // made of it
  void BuildFeatureUnlockByChapters();
  /// The player has come as far as the log promises it; the place itself doesn't matter.
  bool IsFeatureReadyEnabled(int chapter, int stage, const std::string& feature) const;
  FIELDS(AdventureLogData, adventureLogLevelData)
};

}  // namespace Varnholt
