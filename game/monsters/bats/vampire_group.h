#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

class Vampire;

ENUM(BatFormationType, Circle, Cluster, VShape)

/// A component on a template that sends further monsters.
class IMonsterGroup {
public:
  virtual std::vector<AssetId<Node>> GetSpawnReferences() const = 0;
};

/// What a swarm is about; its bats are its children, and fly with it.
struct SwarmFlight {
  std::vector<Ref<Vampire>> bats;
  Ref<Node> currTarget;        // the squad
  bool isReformation = false;  // gathers, and stays where it is
  Vec3 moveDirection{0};
  int numFly = 2, countFly = 0;  // passes that it may make, and has begun
};

/// A swarm of bats. It gathers, sweeps through the squad, gathers beyond it and sweeps back; after some passes, or when
/// few are left, it breaks up.
class VampireGroup : public BaseMonster, public IMonsterGroup, public SwarmFlight {
public:
  /// `onDead` is told of each bat that dies, and of the swarm itself in place of each that couldn't come.
  void Init(int level, int numBat, std::function<void(BaseMonster&)> onDead);
  void ReFormation();
  void FinishReformation();
  void OnBatDead(IDamageable* bat);
  bool IsHasFewBatLeft() const { return int(bats.size()) < minBatInGroup; }
  void Reset();

  // Its formations.
  static BatFormationType GetFormationType(int numBat);
  void SetupFormationConfig(int numBat);
  std::vector<Vec3> GetBatsPosition(int numBat, BatFormationType type, const Node* hero) const;
  /// In rows.
  std::vector<Vec3> GetBatsPosition(int numBat, int numPerRow) const;

  Task<BaseMonster*> SpawnBat(Vec3 position, int level, std::function<void(BaseMonster&)> onDead);
  /// They stay beside the swarm, and hunt by themselves.
  Task<> SpawnBatsAroundHero(Ref<Node> hero, int batCount, float minRadius, float maxRadius);
  std::vector<AssetId<Node>> GetSpawnReferences() const override { return {batReference}; }

  // As whoever handles monsters calls it: it takes part without bats.
  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ForceFollowCharacter() override {}
  void CallEndGame() override;
  void OnWake() override {}
  void OnStart() override;
  void OnFrame() override;

  bool isSkipMove = false;
  BatFormationType formationType = BatFormationType::Circle;  // in which it gathers

private:
  Task<> InitGroups(int numBat, std::function<void(BaseMonster&)> onDead);
  Vec3 DirectionToTarget() const;
  void CheckPassedTarget();
  void LetGo(Vampire& bat);
  void BreakUp();

  int numbatTest = 20;          // that a developer's key sends
  float distanceToReturn = 10;  // metres past its target at which it turns
  AssetId<Node> batReference;
  float batSpeed = 0;
  float batSize = 1;              // by which formations are spaced
  float delayReformation = 3;     // seconds that it hangs in the air beyond its target
  float timeReturnFormation = 2;  // and in which it gathers
  int minBatInGroup = 5;          // fewer break up
  float circleBaseRadius = 4, circleRadiusJitter = 0.2f, circleVerticalJitter = 0.3f;
  float clusterRadius = 5, clusterVerticalSpread = 0.5f;
  Ref<Node> vampireSpawnVFX;
  FIELDS(VampireGroup, numbatTest, distanceToReturn, batReference, batSpeed, batSize, delayReformation,
         timeReturnFormation, formationType, isSkipMove, minBatInGroup, circleBaseRadius, circleRadiusJitter,
         circleVerticalJitter, clusterRadius, clusterVerticalSpread, vampireSpawnVFX)
  METHODS(VampireGroup, ReFormation, FinishReformation)

  bool isSpawning = false;
};

}  // namespace Varnholt
