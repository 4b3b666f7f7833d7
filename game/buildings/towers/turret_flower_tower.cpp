/*
 * Launches seeds that hurt where they burst and leave a harmful area behind. The tower copies its
 * area settings into each seed at launch, and the seed passes them on to the area with its own
 * damage and radius. Burst deals the direct hit, while Destroy creates the area; the area then
 * slows characters from entering until leaving.
 */
#include "game/buildings/towers/turret_flower_tower.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/character/base_character_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/slimes/ground_hazard.h"

namespace Varnholt {

constexpr float burstLasts = 1;       // seconds
constexpr float untilItLeaves = 999;  // seconds

void TurretFlowerTower::OnLaunched(BallisticShell& seed) {
  if (shootVfx) shootVfx->Play();
  // The cast is unchecked: the seed has to be a TurretFlowerAttacker.
  static_cast<TurretFlowerAttacker&>(seed).SetArea(timeAttackArea, interval, slowRateArea);
  if (SoundManager::instance) SoundManager::instance->PlayFlowerShoot();
}

void TurretFlowerAttacker::Burst() {
  HurtCharacters();
  if (explodeVfxPrefab) {
    Node* burst = Copy(*explodeVfxPrefab, node->Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
    // The qualifier is needed because this class has a Destroy of its own, which hides the
    // engine's function.
    Engine::Destroy(burst, burstLasts);
  }
  if (SoundManager::instance) SoundManager::instance->PlayFlowerExplode();
}

void TurretFlowerAttacker::Destroy() {
  // The area comes first, since it takes its position and layer from this node.
  SpawnAreaAttack();
  BallisticShell::Destroy();
}

void TurretFlowerAttacker::SpawnAreaAttack() const {
  auto* area = Copy(*areaAttackDmg->node, node->Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot())
                   ->Get<TurretFlowerAreaAttackDmg>();
  area->node->SetLayer(node->GetLayer());
  // The mask must be exactly the Player layer to give the tag Player; a mask with further layers
  // gives Enemy.
  area->SetData(_damage, _interval, _duration, _radius, _slow,
                targetLayerMask == LayerMask{"Player"} ? "Player" : "Enemy");
}

void TurretFlowerAreaAttackDmg::SetData(float dmg, float seconds, float totalTime, float range, float rateSlow,
                                        Tag tag) {
  _damage = dmg, interval = seconds, slowDownRate = rateSlow, tagAttack = tag;
  node->SetLocalScale(range);
  if (totalTime > 0) GroundHazard::Remove(*node, totalTime);
}

bool TurretFlowerAreaAttackDmg::CheckHitCondition(Collider& other, IDamageable*& target) const {
  target = other.Get<IDamageable>();
  return target && other.node->tag == tagAttack;
}

void TurretFlowerAreaAttackDmg::OnEntered(IDamageable& target) {
  if (auto* character = dynamic_cast<BaseCharacterController*>(&target))
    character->SlowDown(nullptr, slowDownRate, untilItLeaves);
}

void TurretFlowerAreaAttackDmg::OnLeft(IDamageable& target) {
  if (auto* character = dynamic_cast<BaseCharacterController*>(&target)) character->RemoveSlowDown();
}

}  // namespace Varnholt
