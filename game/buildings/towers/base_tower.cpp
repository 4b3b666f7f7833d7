/*
 * Finds a target, turns to it and times the shots for the towers derived from it. The sensor
 * reports who comes and goes, and each arrival of a character makes FindNearestTarget ask the
 * physics afresh; it is nearest that gets shot at, not the list of targets. Derived towers check
 * MayAttack and HasTargetInRange in a frame, then turn, and shoot by _currentTime, which Shoot
 * sets back to 0.
 */
#include "game/buildings/towers/base_tower.h"

#include "engine/animation/animator.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/combat/character/base_character_controller.h"
#include "game/core/scenes/in_scene_asset_manager.h"

namespace Varnholt {

constexpr float keptBeyondRange = 2;  // metres

void BaseTower::OnStart() {
  BaseBuilding::OnStart();
  if (!BattleController::instance) return;
  if (attackChecker) {
    attackChecker->onTriggerEnter.Add(this, &BaseTower::OnAddTarget);
    attackChecker->onTriggerExit.Add(this, &BaseTower::OnRemoveTarget);
  }
  if (!projectilePrefab.IsEmpty()) LoadProjectile();
}

Task<> BaseTower::LoadProjectile() {
  const Load<Node> load = InSceneAssetManager::Instance()->LoadAssetHandle(projectilePrefab);
  // Arrives some time after OnStart, so whoever shoots has to check _projectileRef first.
  _projectileRef = co_await load;
}

void BaseTower::InitOnSpawn(Vec3 position, Quat rotation) {
  targets.clear();
  nearest = nullptr;
  _currentTime = 0;
  BaseBuilding::InitOnSpawn(position, rotation);
}

void BaseTower::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  if (attackChecker) attackChecker->Get<SphereCollider>()->SetRadius(config.ConvertAttackRange());
  if (attackRange) attackRange->SetLocalScale(config.ConvertAttackRange());
  BattleController::instance ? HideAttackRange() : ShowAttackRange();
}

void BaseTower::ShowAttackRange() {
  if (attackRange) attackRange->SetActive(true);
}

void BaseTower::HideAttackRange() {
  if (attackRange) attackRange->SetActive(false);
}

// ---- targets

bool BaseTower::FightsMonsters() const { return targetLayerMask.Has("Enemy"); }

void BaseTower::SetTargetLayers(LayerMask layers) {
  targetLayerMask = layers;
  // Whoever was noted under the old mask may now be on its own side.
  targets.clear();
  nearest = nullptr;
  if (attackChecker) attackChecker->node->SetLayer(FightsMonsters() ? "Sense" : "MonsterSense");
}

BaseCharacterController* BaseTower::Nearest() const { return nearest.Get(); }

void BaseTower::OnAddTarget(Collider& other) {
  auto* character = other.Get<BaseCharacterController>();
  if (!character) return;
  targets.push_back(character);
  FindNearestTarget();
}

// Leaves nearest alone, so a target that steps out of the sensor is still followed as far as
// keptBeyondRange.
void BaseTower::OnRemoveTarget(Collider& other) {
  if (auto* character = other.Get<BaseCharacterController>()) RemoveTarget(*character);
}

void BaseTower::RemoveTarget(BaseCharacterController& character) { std::erase(targets, Ref(&character)); }

void BaseTower::FindNearestTarget() {
  const auto found = PhysicsHelper::SphereCast(Position(), buildingConfig.ConvertAttackRange(), targetLayerMask);
  // Squared distances sort the same and spare the root. When nobody is found, nearest becomes
  // null.
  const auto first = std::ranges::min_element(
      found, {}, [this](const Collider* one) { return LengthSquared(one->node->Position() - Position()); });
  nearest = first == found.end() ? nullptr : (*first)->Get<BaseCharacterController>();
}

bool BaseTower::FilterListTargets() {
  std::erase_if(targets, [](const auto& target) { return !target || target->IsDead(); });
  FindNearestTarget();
  return bool(nearest);
}

bool BaseTower::HasTargetInRange() {
  // A target is picked within the range but kept a little further, so that it isn't lost and found
  // again at the edge: with a range of 5 it is held up to 7, measured along the ground.
  const bool keeps =
      nearest && !nearest->IsDead() &&
      glm::length(Flat(nearest->Position() - Position())) <= buildingConfig.ConvertAttackRange() + keptBeyondRange;
  return keeps || FilterListTargets();
}

// ---- turning and shooting

bool BaseTower::MayAttack() { return BattleController::IsGamePlaying() && !BattleController::IsNewEndGame(); }

void BaseTower::RotateToTarget() {
  if (shooter) TurnToTarget(*shooter);
}

void BaseTower::TurnToTarget(Node& part) const {
  if (!nearest) return;
  // Flat, so that the part stays level whatever the height of the target.
  const Quat look = LookRotation(Flat(nearest->Position() - part.Position()));
  // At 180 degrees a second, a frame of 0.02 s turns it by 3.6 degrees at most.
  part.SetRotation(TurnToward(part.Rotation(), look, maxRotation * Time::Frame()));
}

// Needs _projectileRef to have loaded. The copy hangs under the environment root and not under the
// tower, so it doesn't move with it.
Node* BaseTower::CopyProjectile(Vec3 position, Quat rotation) const {
  Node* shot = Copy(*_projectileRef, position, rotation, CoreBattleSceneStuff::EnvironmentRoot());
  shot->SetLayer(FightsMonsters() ? "HeroAttack" : "MonsterAttack");
  return shot;
}

// Starts the animation and the timer only; making the projectile is up to the derived tower.
void BaseTower::Shoot() {
  if (animator) animator->SetTrigger("Shoot");
  _currentTime = 0;
}

bool BaseTower::ShootOld() {
  _currentTime += Time::Frame();
  // attackSpeed is the seconds between shots, so a higher one is slower. A tower that advances
  // _currentTime itself uses CanShoot instead, or each frame would count twice.
  if (_currentTime < buildingConfig.attackSpeed) return false;
  Shoot();
  return true;
}

}  // namespace Varnholt
