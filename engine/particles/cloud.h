/// All particles of one emitter: what it makes, how they fly, how they look.
#pragma once
#include "engine/base/found.h"
#include "engine/figures/affine.h"
#include "engine/particles/effect.h"

namespace Engine {

class Collider;
class DrawList;
class Quads;

struct Particle {
  Vec3 at{0}, speed{0};  // in the world, or from the object when the emitter says that they follow it
  float age = 0, life = 1;
  float size = 1, turn = 0, spin = 0;
  Color color;
};

/// Where a particle ran into something.
struct ParticleTouch {
  Ref<Collider> collider;
  Vec3 point, normal;
};

class Cloud {
public:
  explicit Cloud(const Emitter& emitter);

  /// What comes between two moments of the effect, in seconds since it began; `way` is how far the object moved.
  void Emit(float from, float to, const Affine& place, Vec3 way);
  void Move(float step, Vec3 object, std::vector<ParticleTouch>& touches);
  void Show(const Affine& object, Layer layer, Quads& quads) const;
  void Show(const Affine& object, Layer layer, Parts& parts) const;
  /// Flat, one unit to a metre; without tails.
  void Show(DrawList& list, Color tint) const;

  void Clear() { particles.clear(), tails.clear(); }

  // As the emitter has it, until game code changes it.
  Range size, life;
  int burst = 0;
  float rate = 0, perMetre = 0;
  Vec3 originSize{0};
  Ref<Sprite> sprite;

  Found<Particle> particles;

private:
  static constexpr int tailPoints = 8;
  struct Tail {
    std::array<Vec3, tailPoints> points;  // from the particle backward
    void Follow(Vec3 head, float closer);
  };
  void Make(const Affine& place, Vec3 at);
  bool Fly(Particle& particle, float step, std::vector<ParticleTouch>& touches) const;
  void Remove(size_t number);
  bool Touch(Particle& particle, Vec3 way, std::vector<ParticleTouch>& touches) const;
  Color ColorOf(const Particle& particle) const;
  float SizeOf(const Particle& particle) const;
  Bounds Reach(const Affine& space) const;
  void ShowPictures(const Affine& space, Quads& quads) const;
  void ShowStreaks(const Affine& space, Quads& quads) const;
  void ShowTails(const Affine& space, Quads& quads) const;

  const Emitter* emitter = nullptr;
  float owed = 0;     // parts of a particle that the rate has not made yet
  Found<Tail> tails;  // beside the particles, when the emitter has them
};

}  // namespace Engine
