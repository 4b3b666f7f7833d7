/// Runs an effect on an object: sparks, smoke, rain.
#pragma once
#include "engine/particles/cloud.h"
#include "engine/scenes/node.h"

namespace Engine {

class DrawList;

class Particles : public Component {
public:
  // With the effects on all children.
  void Play();   // from its beginning; what flies already flies on
  void Stop();   // nothing new comes
  void Clear();  // what flies is gone
  /// Emits, or something of it still flies.
  bool IsPlaying() const;
  const ParticleEffect* Effect() const { return effect.Get(); }
  void SetEffect(const Ref<ParticleEffect>& other);

  // What differs from the content, for what comes from now on. Sizes and lifetimes mean the main emitter; the others
  // keep their proportion to it. Counts, rates, sprites and the room it begins in are the main emitter's alone.
  float Duration() const { return duration; }
  void SetDuration(float seconds) { duration = seconds; }
  void SetLoops(bool on) { loops = on; }
  Range StartSize();
  void SetStartSize(Range size);
  Range Lifetime();
  void SetLifetime(Range seconds);
  int BurstCount();
  void SetBurstCount(int count);
  void SetRate(float perSecond);
  void SetRatePerMetre(float count);
  void SetOriginSize(Vec3 size);
  void SetSprite(const Ref<Sprite>& sprite);

  /// Those of the main emitter that live now; change them as you like. Valid until the next frame.
  std::span<Particle> Live();

  /// It flies around its object, in metres, and no camera shows it: see ParticleView.
  void SetOnCanvas() { isOnCanvas = true; }
  void Show(DrawList& list, Color tint) const;

  void OnEnable() override;
  void OnDisable() override;

  static void MoveAll(float gameTime, float realTime);
  template <class Batch>
  static void ShowAll(Batch& batch);

private:
  void ForAll(void (Particles::*action)());
  void PlayOwn();
  void StopOwn() { isEmitting = false; }
  void ClearOwn();
  void Prepare();
  Cloud* Main();  // none without an effect
  void Move(float step);
  Affine Place() const;

  Ref<ParticleEffect> effect;
  bool playsByItself = true;  // at every activation
  bool inRealTime = false;
  FIELDS(Particles, effect, playsByItself, inRealTime)
  METHODS(Particles, Play, Stop, Clear)

  Found<Cloud> clouds;  // one for each emitter
  float duration = 1, time = 0;
  bool loops = false, isEmitting = false, isOnCanvas = false;
  Vec3 lastPlace{0};
};

}  // namespace Engine
