#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

struct CharacterStasConfig;

/// On the root of a map that serves for all stages that have none: fits its spawn groups to the stage and the team,
/// before they wake.
class StandInStage : public Component {
public:
  /// Of a monster, as the tables give them.
  void Fit(CharacterStasConfig& stats) const;

  void OnWake() override;

private:
  /// A group that doesn't come on every stage.
  struct Guest {
    Ref<Node> group;
    int fromChapter = 0;
    std::vector<int> stages;  // of a chapter, from 0; none: all
    FIELDS(Guest, group, fromChapter, stages)
  };

  std::vector<Guest> guests;
  int levelsPerChapter = 2, strongerFromStage = 3;
  // Shares of monsters that come on top.
  float morePerStage = 0, morePerChapter = 0, morePerHero = 0, mostMore = 0;
  float healthFactor = 1, damageFactor = 1, expFactor = 1;
  FIELDS(StandInStage, healthFactor, damageFactor, expFactor, guests, levelsPerChapter, strongerFromStage, morePerStage,
         morePerChapter, morePerHero, mostMore)
};

}  // namespace Varnholt
