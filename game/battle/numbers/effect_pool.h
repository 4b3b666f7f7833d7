#pragma once
#include "engine/random/random.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class DamageTextEffect;

/// The floating texts of a battle. When all are in use the oldest makes way.
class EffectPool : public Component {
public:
  /// Shows somewhere around `pos`, and waits for its text.
  DamageTextEffect& Spawn(Vec3 pos, float objectSize);
  /// From the oldest to the newest.
  const std::vector<Ref<DamageTextEffect>>& Active() const { return active; }

  void OnStart() override;
  void OnLate() override;

private:
  Ref<DamageTextEffect> Take();

  int maxPoolSize = 60, numPreload = 0;
  Ref<DamageTextEffect> prefab;    // inactive
  float standardObjectOffset = 0;  // around something of size 1
  FIELDS(EffectPool, maxPoolSize, numPreload, prefab, standardObjectOffset)

  std::vector<Ref<DamageTextEffect>> active, inactive;
  RandomSource scatter;
};

}  // namespace Varnholt
