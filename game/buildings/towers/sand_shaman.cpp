/*
 * Keeps the shooter turned to the nearest target in each frame in which it may attack, and gives
 * its shell a burst that hurts and slows.
 */
#include "game/buildings/towers/sand_shaman.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void SandShaman::OnFrame() {
  BallisticTower::OnFrame();
  if (MayAttack() && nearest) RotateToTarget();
}

void SandShaman::RotateToTarget() {
  const Vec3 way = nearest->Position() - shooter->Position();
  // A zero vector has no direction to look in, so the shooter keeps its rotation.
  if (way != Vec3(0)) shooter->SetRotation(LookRotation(way));
}

void SandShamanAttackBox::Burst() {
  for (Collider* body : PhysicsHelper::SphereCast(node->Position(), _radius, heroLayer)) {
    // Two separate lookups: whatever can take damage is hurt, but only heroes are slowed.
    if (auto* victim = body->Get<IDamageable>()) Hurt(*victim);
    if (auto* hero = body->Get<BaseHeroController>()) hero->SlowDown(nullptr, speedRate, slowTime);
  }
  if (explodeVfxPrefab)
    Copy(*explodeVfxPrefab, node->Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
}

}  // namespace Varnholt
