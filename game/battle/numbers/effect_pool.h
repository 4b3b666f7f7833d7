#pragma once
#include "engine/graphics/camera.h"
#include "engine/random/random.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class DamageTextEffect;

/// The floating texts of a battle. They drift away from the squad, and none covers a hero or another text: the older
/// one makes way, or goes. So does the oldest when all are in use.
class EffectPool : public Component {
public:
  /// Shows somewhere around `pos`, and waits for its text.
  DamageTextEffect& Spawn(Vec3 pos, float objectSize);
  /// From the oldest to the newest.
  const std::vector<Ref<DamageTextEffect>>& Active() const { return active; }

  void OnWake() override { scatter.emplace(); }
  void OnStart() override;
  void OnLate() override;

private:
  Ref<DamageTextEffect> Take();
  void Despawn(const Ref<DamageTextEffect>& text);
  void LookAtPicture();
  Vec2 Along(Vec3 point) const { return Vec2(glm::conjugate(view) * point); }
  Rect PictureAt(Vec3 point) const;
  bool FindRoom(DamageTextEffect& text);
  float WayOut(const Rect& area, Vec2 direction, size_t obstacles) const;

  int maxPoolSize = 60, numPreload = 0;
  Ref<DamageTextEffect> prefab;    // inactive
  float standardObjectOffset = 0;  // around something of size 1
  FIELDS(EffectPool, maxPoolSize, numPreload, prefab, standardObjectOffset)

  std::vector<Ref<DamageTextEffect>> active, inactive;
  std::optional<RandomSource> scatter;  // made on waking: reading the template must not shift what a seed gives

  // Of this frame, in metres along the picture.
  Quat view{1, 0, 0, 0};
  std::optional<View> seen;
  std::vector<Rect> taken;  // first by the heroes, then by texts
  size_t numHeroes = 0;
};

}  // namespace Varnholt
