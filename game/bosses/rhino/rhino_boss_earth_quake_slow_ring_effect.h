#pragma once
#include "engine/particles/particles.h"
#include "game/core/names.h"

namespace Varnholt {

class AOEIndicator;
class AttackData;
class BaseMonster;

/// Broken ground that spreads step by step, and marks how far the next one will reach. It ends with its boss.
class RhinoBossEarthQuakeSlowRingEffect : public Component {
public:
  /// The first step comes at once.
  void Init(BaseMonster& owner, const Ref<AttackData>& attackData, const Ref<Node>& slowVfxPrefab,
            std::vector<float> radius, float damagePerTick, float interval);

  void OnFrame() override;

private:
  bool HasOwner() const;
  void CauseEarthquake();
  void StrikeAllWithin(float reach);
  void Remove() { Destroy(node); }

  Ref<Particles> earthquakeVfx;
  FIELDS(RhinoBossEarthQuakeSlowRingEffect, earthquakeVfx)
  METHODS(RhinoBossEarthQuakeSlowRingEffect, CauseEarthquake, Remove)

  Ref<BaseMonster> _owner;
  int lifeOfOwner = 0;
  Ref<AttackData> _attackData;
  Ref<Node> _slowVfxPrefab;
  std::vector<float> _radius;
  float _damagePerTick = 0, _interval = 0;
  size_t _triggerTime = 0;  // the step
  Ref<AOEIndicator> nextReach;
};

}  // namespace Varnholt
