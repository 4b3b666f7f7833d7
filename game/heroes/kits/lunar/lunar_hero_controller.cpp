#include "game/heroes/kits/lunar/lunar_hero_controller.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/hero_attack_logic.h"

namespace Varnholt {

void LunarHeroController::LogicOnAttackFrame() {
  if (SoundManager::instance) SoundManager::instance->PlayBowAttack();
  const CharacterStasConfig& stats = characterStasController->generalConfig;
  SpawnArrow(prefabNormalArrow, node->Rotation(), 1, stats.attackProjectileSpeed,
             heroSkillConfig->skill1.ConvertProjectileRange());
  BaseHeroController::LogicOnAttackFrame();
}

ArrowAttackBox* LunarHeroController::SpawnArrow(const Ref<ArrowAttackBox>& prefab, Quat rotation, float rateDmg,
                                                float speed, float distance) {
  ArrowAttackBox* arrow = PrefabPoolSpawner::instance->Spawn(prefab, BowPosition(), rotation);
  if (!arrow) return nullptr;
  arrow->SetData(rateDmg, this, nullptr);
  const HeroAttackLogic& logic = *GetHeroAttackLogic();
  arrow->SetImpactVFX(logic.impactVfxPrefab, logic.critImpactVfxPrefab);
  arrow->SetMove(speed);
  arrow->SetMaxDistanceMove(distance);
  return arrow;
}

}  // namespace Varnholt
