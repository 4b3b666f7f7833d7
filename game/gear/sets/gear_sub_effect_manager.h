#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class BaseHeroController;
class GearSubEffect;
class GearSubEffectDatabase;
class LightningLine;

/// Gives heroes what their sets of gear do in a battle, and holds the templates that those effects share.
class GearSubEffectManager : public Singleton<GearSubEffectManager> {
public:
  Ref<Node> lunarSproutPrefab;  // the roots that hold a character
  Ref<LightningLine> chainLightningPrefab;
  Ref<Node> chainLightningImpactVfxPrefab;
  float chainLightningTimeNextTarget = 0.1f, chainLightningTimeExpose = 0.2f;  // seconds: until it jumps, and it shows
  Ref<Node> evilSpiritsImpact;                                                 // where spirits and flakes of ice burst

  /// The hero's own copy of the effect with that id or slug, already at work; none when there is no such effect.
  GearSubEffect* AddEffect(std::string_view id, BaseHeroController* owner, float remoteValue = -1);

private:
  Ref<GearSubEffectDatabase> gearSubEffectDatabase;
  FIELDS(GearSubEffectManager, gearSubEffectDatabase, lunarSproutPrefab, chainLightningPrefab,
         chainLightningImpactVfxPrefab, chainLightningTimeNextTarget, chainLightningTimeExpose, evilSpiritsImpact)

  std::vector<Ref<GearSubEffect>> liveEffects;
};

}  // namespace Varnholt
