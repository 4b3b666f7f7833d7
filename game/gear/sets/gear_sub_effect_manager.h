#pragma once
#include "engine/events/event.h"
#include "game/core/singleton.h"

namespace Varnholt {

class BaseHeroController;
class EvilSpiritsAttack;
class GearSubEffect;
class GearSubEffectDatabase;
class IceMeteorController;
class LightningLine;
class StoneShardsAttack;
class TornadoGearEffectAttacker;
class TsunamiController;

/// Gives heroes what their sets of gear do in a battle, and holds the templates that those effects share.
class GearSubEffectManager : public Singleton<GearSubEffectManager> {
public:
  Event<> onTick;  // each frame

  Ref<Node> lunarSproutPrefab;  // the roots that hold a character
  Ref<LightningLine> chainLightningPrefab;
  Ref<Node> chainLightningImpactVfxPrefab;
  float chainLightningTimeNextTarget = 0.1f, chainLightningTimeExpose = 0.2f;  // seconds: until it jumps, and it shows
  Ref<IceMeteorController> meteorPrefab;
  Ref<Node> thunderBoltPrefab, sproutPrefab;
  Ref<TsunamiController> tsunamiPrefab;
  Ref<Node> reflectDamageEffect;
  Ref<EvilSpiritsAttack> attackEvilSpirits;
  Ref<StoneShardsAttack> attackStoneShards;
  Ref<Node> evilSpiritsImpact;  // where spirits, stones and flakes of ice burst
  Ref<TornadoGearEffectAttacker> tornadoGearEffectAttacker;
  Ref<Node> parentListObjectAttacker;  // of the tornadoes

  /// The hero's own copy of the effect with that id or slug, at work as long as he lives; none when there is no such
  /// effect.
  GearSubEffect* AddEffect(std::string_view id, BaseHeroController* owner, float remoteValue = -1);
  /// Of all heroes, in the order in which they got them.
  std::vector<GearSubEffect*> CopiesOf(std::string_view slug) const;

  void OnFrame() override { onTick(); }

private:
  Ref<GearSubEffectDatabase> gearSubEffectDatabase;
  FIELDS(GearSubEffectManager, gearSubEffectDatabase, lunarSproutPrefab, chainLightningPrefab,
         chainLightningImpactVfxPrefab, chainLightningTimeNextTarget, chainLightningTimeExpose, meteorPrefab,
         thunderBoltPrefab, sproutPrefab, tsunamiPrefab, reflectDamageEffect, attackEvilSpirits, attackStoneShards,
         evilSpiritsImpact, tornadoGearEffectAttacker, parentListObjectAttacker)

  std::vector<Ref<GearSubEffect>> liveEffects;
};

}  // namespace Varnholt
