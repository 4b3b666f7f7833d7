#pragma once
#include "engine/graphics/material.h"
#include "engine/ui/graphic.h"
#include "game/core/names.h"

namespace Varnholt {

/// Sea or land of the chapter map: a material fills its rectangle, and moves in the player's time.
class ChartPicture : public Graphic {
public:
  /// The same number gives the same bays.
  void ShapeCoast(int number);

  void OnFrame() override;
  void Draw(DrawList& list) override;

private:
  Material& Own();

  Ref<Material> material;
  FIELDS(ChartPicture, material)

  Ref<Material> own;
  float seconds = 0;
};

}  // namespace Varnholt
