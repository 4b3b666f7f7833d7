#pragma once
#include "game/combat/character/damageable.h"
#include "game/core/singleton.h"
#include "game/roguelike/roguelike_config.h"

namespace Varnholt {

/// What the squad gains in a battle, and the orbs in which it comes.
class RoguelikeSystem : public FastSingleton<RoguelikeSystem> {
public:
  int goldCollected = 0, soulCollected = 0;
  Event<int, float> onGainExp;  // level, and experience within it

  /// The share of an aura's damage that a monster takes.
  static float GetPercentRateDmgToMonster(MonsterType monsterType);
  /// Throws `amount` out in orbs; less than one orb's worth is lost. Nothing drops where there is no system.
  static void SpawnOrb(ResourceType type, Vec3 pos, float amount);
  /// All of them fly to the first hero who lives.
  void CollectAllOrbs();

  int Level() const { return level; }
  float Exp() const { return exp; }
  void ForceLevelUp();

  void OnStart() override;

private:
  void SpawnResourceOrb(ResourceType type, Vec3 pos, float value, float delay);
  Ref<ResourceOrbController> TakeFreeOrb();
  void AddResource(ResourceOrbController& orb);
  void GainExp(float gain);

  Ref<RoguelikeConfig> config;
  Ref<ResourceOrbController> resourceOrbPrefab;  // inactive
  int numOrbInPool = 200;                        // with so many in the map, a new one takes up the oldest
  FIELDS(RoguelikeSystem, config, resourceOrbPrefab, numOrbInPool)

  int level = 0;
  float exp = 0;
  std::vector<Ref<ResourceOrbController>> listOrbInMap, freeOrbs;
};

}  // namespace Varnholt
