#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Bar;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Somebody at the training ground, and a bar from one level to the next.
class TrainedHeroUI : public Component {
protected:
  void SetDataHero(int heroId);
  /// There may be no next one.
  void ShowLevels(int level, std::optional<int> next);

  Ref<ImageView> imageHero;
  Ref<Label> txtNameHero, txtLevelPre, txtLevelNext;
  Ref<Bar> slideProgress;

private:
  Task<> LoadPortrait(int heroId);
  FIELDS(TrainedHeroUI, imageHero, txtNameHero, txtLevelPre, txtLevelNext, slideProgress)

  int heroShown = 0;
};

}  // namespace Varnholt
