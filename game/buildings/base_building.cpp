#include "game/buildings/base_building.h"

#include "game/battle/battle_controller.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/buildings/building_data_manager.h"
#include "game/combat/pools/enemy_spawner.h"

namespace Varnholt {

void BaseBuilding::Init(int newId, int newBuildingId, int newLevel, const BuildingConfig* config) {
  id = newId, buildingId = newBuildingId, level = newLevel;
  if (config) currentHealth = health = float(config->health);
}

void BaseBuilding::InitOnSpawn(Vec3 position, Quat rotation) {
  hasDestroyed = false;
  currentHealth = health;
  node->SetPlace(position, rotation);
  node->SetActive(true);
}

bool BaseBuilding::CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool, bool,
                                   DamageData) {
  if (!canBeDamaged || hasDestroyed) return false;
  onHPLoss(int(std::min(damage, currentHealth)));
  currentHealth -= damage;
  BattleTextSpawner::SpawnDamageTxt(Position(), int(damage), isSkillDmg, isCrit, 1);
  if (!isSkillDmg && attacker && attacker->Transform())
    attacker->CastNormalAttackEffect(this, LookRotation(Position() - attacker->Position()));
  if (IsDead()) Remove(false);
  return true;
}

void BaseBuilding::Remove(bool) {
  if (std::exchange(hasDestroyed, true)) return;
  currentHealth = 0;
  if (BattleController::instance) BattleController::instance->DestroyBuilding();
  listeners.onDead(this);
  listeners.onDead.RemoveAll();
  DeSpawnEnemy();
}

void BaseBuilding::DeSpawnEnemy() {
  if (addressableKey.empty() || !EnemySpawner::instance) return Destroy(node);
  EnemySpawner::instance->DespawnEnemy(addressableKey, *node);
}

}  // namespace Varnholt
