/// Small white pictures for particles, painted by the engine itself at the first use of each, on one texture.
#pragma once
#include "engine/graphics/textures/texture.h"

namespace Engine {

/// Drawn white, so that they take any colour.
ENUM(Stamp, Glow, Disc, Ring, Star, Streak, Puff, Flame, Drop, Slash, Bolt, Leaf, Square, Heart, Circle, Shard, Cross,
     Peak, Dome)

/// All of them together.
const Texture& StampTexture();
/// Where one lies on it, in parts from its bottom left.
Rect StampRegion(Stamp stamp);
/// To be called before its first use in a picture.
void PaintStamp(Stamp stamp);

}  // namespace Engine
