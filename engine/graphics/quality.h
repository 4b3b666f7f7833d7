/// How much drawing a device can afford. The game chooses; the numbers are its data.
#pragma once
#include "engine/graphics/meshes/shapes.h"

namespace Engine {

struct Quality {
  int shadowSize = 1024;  // of the shadow picture; 0: no shadows
  int shadowTaps = 4;     // 1, 4 or 9: softer edges
  float coarseness = 1;   // above 1: shapes get fewer corners than their size on the screen asks for
  bool outlines = true;
  bool fineLight = true;  // for every pixel, with bright edges
  int samples = 4;        // for smooth edges; 1: none
  float resolution = 1;   // of the world; the interface is always sharp
  int framesPerSecond = 60;
  int triangles = 180'000;  // of a picture: in a crowd, small shapes get fewer corners

  bool operator==(const Quality&) const = default;
  FIELDS(Quality, shadowSize, shadowTaps, coarseness, outlines, fineLight, samples, resolution, framesPerSecond,
         triangles)
  static Quality Low() { return {512, 1, 1.5f, false, false, 1, 1, 60}; }
};

const Quality& CurrentQuality();
void SetQuality(const Quality& quality);

/// Whatever the quality, the world is drawn no finer from now on: without a graphics processor, most of the time goes
/// into its pixels.
void LimitResolution(float most);
constexpr float resolutionInSoftware = 0.7f;

}  // namespace Engine
