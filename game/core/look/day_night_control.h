#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Material;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// A background that goes from day to night and back, with a rest at each end. It opens somewhere on the way.
class DayNightControl : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  void ResetBlend();
  void EndRest() { isResting = false; }

  float timeLerp = 600;  // frames at normal speed of the game from one end to the other
  float timeRest = 5;    // seconds
  Ref<Material> dayNightMaterialXmas;
  Ref<ImageView> imgBg;
  Ref<Sprite> xmagBg;
  FIELDS(DayNightControl, timeLerp, timeRest, dayNightMaterialXmas, imgBg, xmagBg)
  METHODS(DayNightControl, ResetBlend, EndRest)

  Ref<Material> matSet;
  float timeCounter = 0;
  bool isDayToNight = true, isResting = false;
};

}  // namespace Varnholt
