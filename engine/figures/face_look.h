/// A face of a figure's own, painted on the sphere that is its head:
///
///   face:
///     eyes: { at: [0.17, -0.02], size: [0.15, 0.2], tilt: 0.2, pupil: 0.7 }
///     brows: { at: [0.17, 0.14], size: [0.2, 0.05], tilt: -0.3, color: hair }
///     mouth: { at: -0.25, size: [0.2, 0.08], smile: 0.05 }
///
/// Places and sizes are parts of the head. What is said of the right side holds for the left one.
#pragma once
#include "engine/base/map.h"
#include "engine/reflection/type.h"

namespace Engine {

struct EyesLook {
  Vec2 at{0.17f, -0.05f};
  Vec2 size{0.154f, 0.23f};
  float tilt = 0;   // lifts the outer corners
  float pupil = 1;  // how much of the eye it fills; the rest is white
  // How far they close it, up to 1.
  float upperLid = 0, lowerLid = 0;
  float slope = 0;   // of the upper lid: above 0 it falls toward the nose, as in anger
  float squint = 0;  // how far the right eye closes beyond that, up to 1
  FIELDS(EyesLook, at, size, tilt, pupil, upperLid, lowerLid, slope, squint)
};

struct BrowsLook {
  Vec2 at{0.17f, 0.13f};
  Vec2 size{0};    // none, unless it is given
  float tilt = 0;  // lifts the outer ends
  float arch = 0;  // lifts the middle
  std::string color = "ink";
  FIELDS(BrowsLook, at, size, tilt, arch, color)
};

struct MouthLook {
  float at = -0.25f;
  Vec2 size{0};     // none, unless it is given; the height of an open one, with its teeth, or 0 for a line
  float smile = 0;  // how far its corners rise
  FIELDS(MouthLook, at, size, smile)
};

struct FaceLook {
  EyesLook eyes;
  BrowsLook brows;
  MouthLook mouth;
  float cheeks = 0.55f;  // how red they are
  FIELDS(FaceLook, eyes, brows, mouth, cheeks)

  /// For Part::face.
  uint8_t Number(const Map<std::string, std::string>& colors) const;
};

}  // namespace Engine
