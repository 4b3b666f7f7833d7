/*
 * Moves a snowflake along an arc and turns it into a trap where it meets the ground. Init has to
 * come first: it computes the arc and starts the flight, which OnFrame carries on. A contact with
 * the ground ends the flight, and a later one with an enemy freezes those around and removes the
 * flake. Two flags, isMoving and isActiveTrap, decide which contacts count.
 */
#include "game/heroes/kits/ice_bear/ice_bear_snow_flake_attack.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

// A flake that misses the ground would fall on forever; below this height it is removed.
constexpr float lostAtHeight = -1;

void IceBearSnowFlakeAttack::OnStart() {
  EventDispatcher::RegisterListener(EventID::EndGame, this, &IceBearSnowFlakeAttack::CallEndGame);
}

void IceBearSnowFlakeAttack::Init(Vec3 startPos, Vec3 targetPos, float speed, float freezeRadius, float seconds) {
  speedRate = speed;
  radius = freezeRadius;
  freezeTime = seconds;
  // The arc needs the new speed, so speedRate is set before it.
  arc = HighArc(startPos, targetPos, speedRate, gravity);
  node->SetPlace(startPos, arc.Heading());
  isMoving = true;
}

void IceBearSnowFlakeAttack::OnFrame() {
  if (!isMoving) return;
  node->SetPosition(node->Position() + arc.Advance(Time::Frame()));
  if (node->Position().y <= lostAtHeight) Remove();
}

void IceBearSnowFlakeAttack::OnContactEnter(Collider& other) {
  static const Tag ground = "Ground", enemy = "Enemy";
  // In flight only the ground counts: an enemy touched in the air sets nothing off, as the trap
  // isn't active yet.
  if (isMoving && other.node->tag == ground) return Explode();
  if (!isActiveTrap || other.node->tag != enemy) return;
  Attack();
  Remove();
}

void IceBearSnowFlakeAttack::Explode() {
  isMoving = false;
  isActiveTrap = true;
  node->SetRotation(Quat(1, 0, 0, 0));  // it lies flat
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
}

void IceBearSnowFlakeAttack::Attack() {
  // The tag decides who springs the trap, but this mask decides who freezes. Whoever stepped on it
  // is spared if his layer isn't in it.
  for (Collider* near : OverlapSphere(node->Position(), radius, heroLayer))
    if (auto* victim = near->Get<BaseCharacterController>()) victim->Freeze(freezeTime);
  VFXPoolManager::SpawnVFXSafe(explodeVfxPrefab, node->Position());
}

void IceBearSnowFlakeAttack::Remove() {
  // With both flags down, neither a frame nor another contact can set it off again before the node
  // is gone.
  isMoving = isActiveTrap = false;
  Destroy(node);
}

}  // namespace Varnholt
