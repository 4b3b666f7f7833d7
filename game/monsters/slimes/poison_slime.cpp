/*
 * Gives the slime its ranged spit and ties its two skills to events. A hit taken leads to
 * Retaliate, and the slime's removal to LeaveCloud. Init sets up the second tie for every life,
 * while OnStart makes the first.
 */
#include "game/monsters/slimes/poison_slime.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/monsters/slimes/poison_skills.h"

namespace Varnholt {

constexpr float poisonBySize[] = {1.25f, 1, 0.75f, 0.5f};
constexpr float spitFlight = 4;  // times its range

float PoisonSlime::GetSizeMultiplier() const {
  // A size beyond the four entries counts as 1. The cast turns a negative value into a huge one,
  // so the same test catches it.
  return size_t(size) < std::size(poisonBySize) ? poisonBySize[size_t(size)] : 1;
}

void PoisonSlime::OnStart() {
  BaseSlimeController::OnStart();
  characterHeath->onPlayerGetHit.Add(this, &PoisonSlime::Retaliate);
}

void PoisonSlime::Init(bool isByThrone, int level, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                       const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  BaseSlimeController::Init(isByThrone, level, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
  // Taken off before it is put on: if Init finds the listener still there, a second one would
  // leave two clouds.
  RemoveDestroyListener(this, &PoisonSlime::LeaveCloud);
  AddDestroyListener(this, &PoisonSlime::LeaveCloud);  // each death drops it
}

void PoisonSlime::Retaliate(IDamageable*, bool, float) {
  if (!IsDead() && retaliationSkill->IsSkillReady()) retaliationSkill->UseSkill();
}

void PoisonSlime::LeaveCloud(IDamageable*) {
  // A slime can also be removed without dying, and then it leaves no cloud.
  if (isDead) poisonCloudSkill->UseSkill();
}

void PoisonSlime::LogicOnAttackFrame() {
  if (!HasTarget() || IsAttackBrokenOff() || !PrefabPoolSpawner::instance) return;
  PlayAttackSound();
  ArrowAttackBox* spit = PrefabPoolSpawner::instance->Spawn(projectilePrefab, posSpawnPoison->Position(),
                                                            LookRotation(Flat(node->Forward())));
  spit->node->SetLocalScale(spit->node->LocalScale() * GetSizeMultiplier());
  spit->SetData(1, this, NormalAttackData().attackData);
  const CharacterStasConfig& stats = characterStasController->generalConfig;
  spit->SetMove(stats.attackProjectileSpeed);
  // The spit flies well past the distance at which the slime attacks: a range of 3 gives it 12, so
  // a target that backs away can still be hit.
  spit->SetMaxDistanceMove(spitFlight * stats.ConvertRange());
}

}  // namespace Varnholt
