/// What an effect is made of: sparks, smoke, light. One file of a few lines for each:
///
///   # content/effects/hit_spark.yaml
///   emitters:
///     sparks:
///       burst: 10
///       life: [0.2, 0.35]                          # seconds, between these
///       look: Streak
///       colors: [[0, white], [1, "#ffb020"]]       # over its life
///       size: [0.1, 0.2]
///       sizes: [[0, 1], [1, 0]]                    # over its life, as a part of that
///       from: { shape: Sphere, size: 0.1 }
///       speed: [4, 7]
///       gravity: 8
///
/// The first emitter is the main one: what game code writes to an effect means that one, the others keep in proportion.
#pragma once
#include "engine/data/curve.h"
#include "engine/figures/figure_model.h"
#include "engine/particles/stamps.h"

namespace Engine {

/// One number, or any between two: 0.3 or [0.2, 0.4].
struct Range {
  float least = 0, most = 0;

  Range() = default;
  Range(float value) : least(value), most(value) {}
  Range(float least, float most) : least(least), most(most) {}
  float At(float share) const { return least + (most - least) * share; }
  Range operator*(float factor) const { return {least * factor, most * factor}; }
  bool operator==(const Range&) const = default;
};
template <>
struct TextForm<Range> {
  static std::string ToText(const Range& range);
  static bool FromText(Range& range, std::string_view text);
};

/// Where particles begin, and which way they fly: away from the middle (Sphere, Dome, Rim of a flat circle), up (Cone,
/// Disc, Box) or forward (Jet).
ENUM(Origin, Sphere, Dome, Rim, Cone, Disc, Box, Jet)

struct ParticleOrigin {
  Origin shape = Origin::Cone;
  Vec3 size{0}, at{0};
  float angle = 25;  // of Cone and Jet, in degrees to each side
  FIELDS(ParticleOrigin, shape, size, at, angle)
};

struct ParticleTail {
  float width = 0.1f;
  float time = 0.2f;  // seconds it reaches back
  FIELDS(ParticleTail, width, time)
};

struct Emitter {
  // How many: at once, per second, and per metre that the object moves.
  int burst = 0;
  Map<float, int> bursts;  // at other moments
  float rate = 0, perMetre = 0;
  float wait = 0;  // seconds until it begins

  Range life{0.5f};
  ParticleOrigin from;
  Range speed, size{0.2f}, turn, spin;  // degrees, and degrees per second
  Curve sizes, speeds;                  // over its life, as parts of those
  /// One for its whole life, a name of the palette; or how it changes.
  std::string color = "white";
  Gradient colors;
  std::vector<std::string> anyColor;  // each takes one of these on top
  float gravity = 0, drag = 0;
  float swirl = 0;  // degrees per second around the middle of the effect

  // How each looks: a stamp, a sprite, or a solid shape like the parts of a figure.
  Stamp look = Stamp::Glow;
  Ref<Sprite> sprite;
  std::optional<Shape> solid;
  Vec3 form{1};          // of it, wide and high
  bool shines = false;   // adds light to what is behind it
  float stretch = 0;     // longer along its way, by that part of a second
  bool lies = false;     // flat on the ground, turned as its object is
  bool inFront = false;  // also of what stands before it
  bool follows = false;  // moves with the object after its birth
  int order = 0;
  std::optional<ParticleTail> tail;

  /// Things on these layers stop it; the object hears of it.
  LayerMask hits;
  float bounce = -1;  // how much speed is left after a hit; below 0 it ends there
  FIELDS(Emitter, burst, bursts, rate, perMetre, wait, life, from, speed, size, turn, spin, sizes, speeds, color,
         colors, anyColor, gravity, drag, swirl, look, sprite, solid, form, shines, stretch, lies, inFront, follows,
         order, tail, hits, bounce)

  // Looked up in the palette.
  Color plain;
  std::vector<Color> choice;
};

class ParticleEffect : public Asset {
public:
  float duration = 1;  // seconds in which it emits
  bool loop = false;
  Map<std::string, Emitter> emitters;
  FIELDS(ParticleEffect, duration, loop, emitters)

  void OnLoaded() override;
};
ASSET_FOLDER(effects, ParticleEffect)

}  // namespace Engine
