#pragma once
#include "game/monsters/harpies/harpy.h"

namespace Varnholt {

class BossHPConfig;
class HarpyAnimatorController;
class HarpyBossTower;

/// What she forgets between two lives.
struct HarpyBossLife {
  bool isChanggingState = false;  // nothing can hurt her meanwhile
  int currBossLevel = 0;
};

/// The harpy as a boss, out of every sword's reach while her four towers stand: each that falls brings her down for a
/// while. As her health falls she goes from one chain of skills to the next.
class HarpyBoss : public Harpy, public HarpyBossLife {
public:
  HarpyAnimatorController& Anim() const;
  void Charge(bool isSetImmortal);
  void EndCharge();
  void EndChargeDelay(float delay);

  void NormalAttack() override;
  void ResetForReuse() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override { RemoveTowers(); }

private:
  void PlaceTowers();
  void RemoveTowers();
  void OnTowerFall();
  void EndStun();
  void CheckLevel();
  int DueLevel() const;
  void ChangeLevel(MonsterSkillManager& chain);

  Ref<BossHPConfig> bossHpConfig;
  Ref<MonsterSkillManager> level2SkillManager, level3SkillManager;
  float timeChangeStateAnim = 2;  // seconds
  Ref<HarpyBossTower> tower;
  std::vector<Vec3> towerPositions;  // from her
  float towerHealth = 0.1f;          // a share of hers
  Ref<Node> chargeVFX;               // an inactive child; may be none
  FIELDS(HarpyBoss, bossHpConfig, level2SkillManager, level3SkillManager, timeChangeStateAnim, tower, towerPositions,
         towerHealth, chargeVFX)
  METHODS(HarpyBoss, EndStun, EndCharge)

  Ref<MonsterSkillManager> firstSkillManager;
  std::vector<Ref<HarpyBossTower>> listTower;
};

}  // namespace Varnholt
