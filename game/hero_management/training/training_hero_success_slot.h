#pragma once
#include "engine/format/date_time.h"
#include "game/hero_management/training/trained_hero_ui.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

/// What a hero has learnt: the bar fills once for each level.
class TrainingHeroSuccessSlot : public TrainedHeroUI {
public:
  /// Gives the level that he had reached by `end`.
  int ShowData(int heroId, int slotId, const DateTime& end, std::function<void()> onShow);

private:
  Routine IeShowUp(int level, int count);
  void Celebrate(int step);

  Ref<Particles> particle;
  FIELDS(TrainingHeroSuccessSlot, particle)

  std::function<void()> onShowDone;
};

}  // namespace Varnholt
