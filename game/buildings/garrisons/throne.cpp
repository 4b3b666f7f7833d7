/*
 * Ties a throne's protection to the life of the king on it. ApplyBuildingStats raises the shield
 * while he lives, and his death, heard through the listener set in OnStart, lowers it.
 * ThroneTrigger waits for a hero to come near, calls SkeletonKingWakeup and then destroys its own
 * node, so it does this once.
 */
#include "game/buildings/garrisons/throne.h"

#include "engine/base/log.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/boss_music.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

std::vector<BaseCharacterController*> Throne::AttachMonsters() {
  return _skeletonKing ? std::vector<BaseCharacterController*>{_skeletonKing.Get()}
                       : std::vector<BaseCharacterController*>();
}

void Throne::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  attackRange->SetLocalScale(config.ConvertAttackRange());
  // Applying the stats shows the ring only where no battle is on.
  attackRange->SetActive(!BattleController::instance);
  Protect(_skeletonKing && !_skeletonKing->IsDead());
}

void Throne::Protect(bool isOn) {
  isProtected = isOn;
  if (vfxShield) vfxShield->SetActive(isOn);
}

void Throne::OnKingDead(IDamageable*) {
  Protect(false);
  vfxSleep->SetActive(false);
}

void Throne::OnStart() {
  BaseBuilding::OnStart();
  if (_skeletonKing) _skeletonKing->AddDestroyListener(this, &Throne::OnKingDead);
  if (BattleController::instance) node->SetParent(CoreBattleSceneStuff::EnvironmentRoot());
}

void Throne::SkeletonKingWakeup() {
  if (!_skeletonKing || _skeletonKing->IsDead()) return;
  Log("Skeleton king wake up");
  vfxSleep->SetActive(false);
  _skeletonKing->node->tag = "Enemy";
  if (auto* music = _skeletonKing->Get<BossMusic>()) music->SetEnabled(true);
  _skeletonKing->AnimatorControl().SetTrigger("WakeUp");
  _skeletonKing->WakeUpAttack();
}

// ---- who comes too near

void ThroneTrigger::OnStart() {
  // The parent's scale enlarges the collider, so it is divided out: a range of 12 at scale 2 needs
  // a radius of 6.
  Get<SphereCollider>()->SetRadius(GetThrone().throneConfig->range / node->Parent()->LocalScale().x);
}

void ThroneTrigger::OnContactEnter(Collider& other) {
  static const Tag player = "Player";
  // OnContactStay comes here too, so a hero who stood inside before the battle was playing still
  // wakes him.
  if (!BattleController::IsGamePlaying() || other.node->tag != player || !other.Get<BaseHeroController>()) return;
  Log("Touch " + other.node->name);
  GetThrone().SkeletonKingWakeup();
  Destroy(node);
}

}  // namespace Varnholt
