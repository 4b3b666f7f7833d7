/*
 * Rolls a bomb forward and bursts it once. Init starts the watch for ground, while OnFrame moves
 * the bomb and counts its age. Contact, age, missing ground and the fuse from SetAutoExplosion all
 * lead to Explore, which deals the blast and destroys the node.
 */
#include "game/bosses/kabone/ka_bone_rolling_boom.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/bosses/kabone/kabone_blast.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float MAX_TIME_MOVE = 10, betweenLooks = 0.5f;  // seconds
constexpr float rollsWithin = 0.5f;

void KaBoneRollingBoom::Init(float damage) {
  _damage = damage;
  StartRoutine(WatchGround());
}

void KaBoneRollingBoom::SetMonster(BaseMonster& owner) { monster = &owner; }

Routine KaBoneRollingBoom::WatchGround() {
  // Looks only every half second, so at speed 5 the bomb can roll up to 2.5 past an edge before it
  // bursts.
  do co_await Seconds(betweenLooks);
  while (NearestGround(node->Position(), rollsWithin));
  Explore();
}

void KaBoneRollingBoom::OnFrame() {
  if (isExplored) return;
  timeCounter += Time::Frame();
  // A last limit for a bomb with no fuse, or with one longer than 10 s.
  if (timeCounter > MAX_TIME_MOVE) return Explore();
  node->SetPosition(node->Position() + node->Forward() * moveSpeed * Time::Frame());
  if (visual) visual->Turn({rotateSpeed * Time::Frame(), 0, 0});
}

void KaBoneRollingBoom::OnContactEnter(Collider& other) {
  static const Tag player = "Player", wall = "Wall";
  if (isExplored || (other.node->tag != player && other.node->tag != wall)) return;
  Log("Explore by " + other.node->name);
  Explore();
}

void KaBoneRollingBoom::Explore() {
  // Several triggers can fire for the same bomb; only the first may deal damage.
  if (std::exchange(isExplored, true)) return;
  const Vec3 place = node->Position();
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explosionVFX, place))
    burst->SetLocalScale(explosionScale == 0 ? 1 : explosionScale);
  CamShakeManager::ShakeCamera(CamShakePower::MEDIUM);
  if (monster)
    Blast(monster.Get(), place, exploreRadius, monster->characterAttackLogic->targetLayerMask, _damage, false,
          [&](IDamageable& unit) {
            if (!impactVfxPrefab) LogError("Missing impact vfx");
            VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, unit.Position());
            ThrowBack(unit, place, knockBackDistance, knockBackDuration);
          });
  Destroy(node);
}

}  // namespace Varnholt
