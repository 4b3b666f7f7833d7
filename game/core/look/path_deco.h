#pragma once
#include "engine/graphics/renderer.h"
#include "game/core/names.h"

namespace Varnholt {

/// How often the texture of a material repeats on this object alone, and where it begins.
class PathDeco : public Component {
public:
  void OnStart() override;

private:
  Vec2 offest{0}, tilings{1};
  FIELDS(PathDeco, offest, tilings)
};

/// The same for several pieces, so that the texture runs on from one to the next.
class SharedMaterialUV : public Component {
public:
  std::vector<Ref<Renderer>> renderers;  // one may be missing

  void OnStart() override;

private:
  Vec2 tilings{1};
  std::vector<Vec2> offsets;  // one for each
  FIELDS(SharedMaterialUV, renderers, tilings, offsets)
};

}  // namespace Varnholt
