#pragma once
#include "game/buildings/garrisons/guarded_building.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

/// The heart of an island. Its waves go for the squad at once; its guards fall with it.
class Castle : public GuardedBuilding {
public:
  // How it looks.
  void ShowOldCastle() { ShowRepaired(false); }
  void RepairCastle() { ShowRepaired(true); }

  bool CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                       bool deadKnockBack = false, DamageData damageData = {}) override;
  void Remove(bool isForce) override;

  void OnWake() override;
  void OnEnable() override;

private:
  void ShowRepaired(bool isRepaired);
  Routine SendWaves();

  BoolReference hasDestroyCastleVariable;
  Ref<Particles> spawnVFX;        // after each wave
  Ref<Node> castleVictoryPrefab;  // left where it stood
  Ref<Node> castleOld, castleNew;
  FIELDS(Castle, hasDestroyCastleVariable, spawnVFX, castleVictoryPrefab, castleOld, castleNew)

  bool fistTimeTakeDmg = true;
};

}  // namespace Varnholt
