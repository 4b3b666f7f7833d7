/// Draws the parts of a figure flat: each as the outline it has from the front, the nearest last.
#pragma once
#include "engine/figures/stance.h"
#include "engine/ui/draw.h"

namespace Engine {

struct StickerLook {
  float outline = 3;  // in units of the canvas
  Color tint;
};

/// The viewer looks along z.
void DrawStickers(const FigureModel& model, const Stance& stance, const StickerLook& look, DrawList& list);

}  // namespace Engine
