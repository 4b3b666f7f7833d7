/*
 * Takes a thrown bomb through its stages: the throw, the roll, a short preparation and the blast.
 * SetData starts the throw, and OnFrame runs whichever of the first two is due. Time, missing
 * ground or contact with a player unit leads to Prepare, which stops all movement and sets the
 * timer for Explode.
 */
#include "game/bosses/kabone/ka_bone_thrown_bombs.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/bosses/kabone/kabone_blast.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float thrownThereWithin = 0.1f, thrownGroundWithin = 0.1f;

void KaBoneShowTimeBoom::SetBombData(BaseMonster& owner, float damage, float radius, Vec3 direction) {
  bombExplosion->SetData(owner, damage, radius, direction);
}

void KaBoomShowtimwExplosion::SetData(BaseMonster& thrower, float hitDamage, float hitRadius, Vec3 direction) {
  owner = &thrower;
  damage = hitDamage;
  radius = hitRadius;
  _dir = direction;
  // Counted from where the root is now, so the bomb has to be in place before this call.
  _endPos = root->Position() + direction * throwDist;
  _isThrowing = true;
  _canMove = false;
}

void KaBoomShowtimwExplosion::OnFrame() {
  if (_isThrowing)
    Throw();
  else if (!isPreparing)
    Roll();
}

void KaBoomShowtimwExplosion::Throw() {
  _throwElapsed += Time::Frame();
  // A share of the way that is left: at the start the curve gives 4, so a frame of 0.02 s covers 8
  // % of it. The clamp makes a very long frame end at the goal, not beyond it.
  const float part = std::clamp(throwCurve.At(_throwElapsed) * Time::Frame(), 0.0f, 1.0f);
  root->SetPosition(Lerp(root->Position(), _endPos, part));
  // Steps by shares come ever closer without quite arriving, so 0.1 counts as there.
  _canMove = glm::distance(root->Position(), _endPos) < thrownThereWithin;
  _isThrowing = !_canMove;
}

void KaBoomShowtimwExplosion::Roll() {
  // The throw does not count towards this time: with the defaults the blast comes at the latest
  // about 3.3 s after the roll begins.
  _elapsed += Time::Frame();
  if (_elapsed >= timeAutoExplosion || !NearestGround(Flat(root->Position()), thrownGroundWithin)) return Prepare();
  if (_canMove) root->SetPosition(root->Position() + _dir * bombSpeed * Time::Frame());
}

void KaBoomShowtimwExplosion::OnContactEnter(Collider& other) {
  static const Tag player = "Player";
  // Once preparing, further contacts are ignored, so they cannot trigger the animation or set the
  // timer again.
  if (!isPreparing && other.node->tag == player && other.Get<IDamageable>() && other.node != node) Prepare();
}

void KaBoomShowtimwExplosion::Prepare() {
  _isThrowing = _canMove = false;
  isPreparing = true;
  static const int Prepare = AnimationId("Prepare");
  if (bombAnimator) bombAnimator->SetTrigger(Prepare);
  After("Explode", timePrepare);
}

void KaBoomShowtimwExplosion::Explode() {
  if (std::exchange(_exploded, true)) return;
  static const int Explode1 = AnimationId("Explode");
  if (bombAnimator) bombAnimator->SetTrigger(Explode1);
  VFXPoolManager::SpawnVFXSafe(explosionVFX, root->Position());
  CamShakeManager::ShakeCamera(CamShakePower::STRONG);
  Blast(owner.Get(), root->Position(), radius, layerAttack, damage, false,
        [this](IDamageable& unit) { VFXPoolManager::SpawnVFXSafe(impactVFX, unit.Position()); });
  Destroy(root);
}

}  // namespace Varnholt
