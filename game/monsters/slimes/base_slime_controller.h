#pragma once
#include "game/monsters/melee_monster.h"
#include "game/monsters/slimes/slime_size_config.h"

namespace Varnholt {

class PoisonPuddle;

/// A monster in four sizes that bursts when it dies, and throws slimes of the next smaller one. By itself it is the
/// plain slime.
class BaseSlimeController : public MeleeMonster {
public:
  Ref<SlimeSizeConfig> slimeSizeConfig;
  SlimeSize size = SlimeSize::NORM;

  void SetSize(SlimeSize newSize);
  /// Its stats have just been loaded: makes of them those of its size.
  void InitSlimeStas();
  /// Throws a mini slime of that kind, which lands as its puddle.
  Task<> SpawnSlime(std::string key, Vec3 targetPos);
  /// It is gone, without a death; `dmg` is the rate of the owner's damage at each tick.
  void TurnIntoWaterPuddle(BaseMonster* owner, float dmg, float interval, float duration);

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void DeSpawnEnemyOnDead() override;

protected:
  /// Sends the child of that number on its way.
  using Launch = std::function<void(BaseSlimeController& child, int number)>;

  virtual void InitAttackRange();
  virtual Task<> SpawnSlimesWhenDead();
  /// Between its death and its split.
  virtual Task<> SlimeDead();

  /// It bursts, its body goes, and its children come where it stood. By then the body may be one of them: `launch`
  /// brings along all that it needs to know.
  Task<> Split(bool isUsingPool, Launch launch);
  /// Nothing harms it until it stands again.
  static void Fling(BaseSlimeController& slime, Vec3 targetPos, std::function<void()> onLanding = {});

  int NUM_SLIME_SPAWN_WHEN_DEAD = 2;
  bool isScaleAttackRange = false;

private:
  /// None when the stage has ended meanwhile.
  static Task<BaseSlimeController*> Hatch(std::string key, bool isUsingPool, Vec3 place, SlimeSize size, int level);
  void Burst();

  std::vector<std::string> subSlimeKeys;  // one of these kinds for all children
  Ref<Node> explosionVFX;
  float spawnSlimeOnDeadRadius = 2;
  Ref<PoisonPuddle> poisingRingPrefab;
  FIELDS(BaseSlimeController, slimeSizeConfig, NUM_SLIME_SPAWN_WHEN_DEAD, subSlimeKeys, explosionVFX,
         spawnSlimeOnDeadRadius, size, poisingRingPrefab, isScaleAttackRange)
};

}  // namespace Varnholt
