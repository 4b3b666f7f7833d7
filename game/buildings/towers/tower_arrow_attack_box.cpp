/*
 * Flies an arrow to a point fixed at launch, so it doesn't follow a target that moves on. Init
 * must come first, as OnFrame does nothing until the arrow is flying. Steer then sets the
 * velocity, OnFrame applies it, and reaching height 0 leads to Land, which sticks the arrow or
 * removes it.
 */
#include "game/buildings/towers/tower_arrow_attack_box.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/towers/archer_tower.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float probeFromAbove = 0.5f, probeLength = 5;  // metres: whether there is ground where it lands

void TowerArrowAttackBox::Init(BaseBuilding& building, float dmg, float speed, Vec3 target) {
  _building = &building, _damage = dmg, _speed = speed, targetPoint = target;
  velocity = Normalized(Flat(target - node->Position())) * speed;
  if (velocity != Vec3(0)) node->SetForward(velocity);
  totalDistance = glm::distance(node->Position(), target);
  isFlying = true;
}

void TowerArrowAttackBox::OnFrame() {
  const float seconds = Time::Frame();
  if (!isFlying || seconds == 0) return;
  Steer(seconds);
  const Vec3 next = node->Position() + velocity * seconds;
  if (next.y <= 0) return Land(Flat(next));
  node->SetPlace(next, TurnToward(node->Rotation(), LookRotation(velocity), turnSpeedDegPerSec * seconds));
}

void TowerArrowAttackBox::Steer(float seconds) {
  const Vec3 way = targetPoint - node->Position();
  // Once the velocity points down, this block is skipped and gravity alone bends the path. With a
  // way of 10 metres and a ratio of 0.7, the arrow stays level until it is 3 metres from its
  // point, then aims straight at it.
  if (velocity.y >= 0) {
    // From a high bow it may never come near enough: it drops at the latest when it is over its point.
    const bool isLevel =
        totalDistance - glm::length(way) < totalDistance * descendRatio && glm::length(Flat(way)) > _speed * seconds;
    velocity = Normalized(isLevel ? Flat(way) : way) * _speed;
    // An arrow without speed would hover for good, so it falls instead.
    if (isLevel && _speed > 0) return;
  }
  velocity.y += gravity * seconds;
}

void TowerArrowAttackBox::Land(Vec3 place) {
  node->SetPlace(place, LookRotation(velocity));
  isFlying = false, isStuck = true;
  // The ray starts 0.5 metres above the place and so reaches 4.5 metres below it.
  if (Raycast({place + up * probeFromAbove, -up}, probeLength, LayerMask{"Ground"}))
    StickToGround();
  else
    Vanish();
}

void TowerArrowAttackBox::StickToGround() {
  // A stuck arrow must not hurt those who walk into it.
  Get<Collider>()->SetEnabled(false);
  After("Vanish", destroyAfterStuck);
}

void TowerArrowAttackBox::OnContactEnter(Collider& other) {
  auto* victim = other.Get<BaseCharacterController>();
  // After Vanish, further contacts no longer count, so an arrow that doesn't pierce hurts one
  // victim.
  if (!victim || !IsAlive()) return;
  VFXPoolManager::SpawnVFXSafe(impactVFX, victim->Position());
  victim->CheckTakeDamage(_damage, false, false, _building.Get());
  if (BattleController::instance) BattleController::instance->AddDmgTowerToList(ArcherTower::reportName, _damage);
  if (!isPierce) Vanish();
  if (SoundManager::instance) SoundManager::instance->PlayBuildingBowImpact();
}

}  // namespace Varnholt
