/*
 * Times a character's attacks, keeps its current target and deals its direct blows. Candidates
 * come from the attack checker; the choice is stored as one target, which the range test and a hit
 * from an attacker may also change. Blows first gather the touched bodies through the shield
 * check, then deal damage to those not blocked. The owner is looked up on waking, and timing,
 * reach and damage all go through it, so none of them works before that.
 */
#include "game/combat/attacks/character_attack_logic.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/combat/attacks/shield_box.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/character/character_stas_controller.h"

namespace Varnholt {

constexpr Vec3 heightOfBlows = up;
// One cast yields at most five bodies; what else lies on the ray goes unnoticed.
constexpr size_t mostRayHits = 5;

void CharacterAttackLogic::OnWake() { owner = Get<BaseCharacterController>(); }

void CharacterAttackLogic::OnFrame() {
  if (BattleController::IsGamePlaying()) Cooldown();
}

void CharacterAttackLogic::Cooldown() {
  if (attackCooldown > 0) attackCooldown -= Time::Frame();
}

const CharacterStasConfig& CharacterAttackLogic::GeneralConfig() const {
  return owner->characterStasController->generalConfig;
}

float CharacterAttackLogic::GetAttackTime() const {
  // With asp 1.2, buffs of 0.5 and a striking pace of 1 the wait is 1.2 / 1.5 = 0.8 seconds.
  return GeneralConfig().asp / ((1 + BuffAtkSpeed()) * owner->characterStasController->GetStrikingPace());
}
float CharacterAttackLogic::GetAttackRange() const { return GeneralConfig().ConvertRange(); }

void CharacterAttackLogic::StartAttack() {
  isAttacking = true;
  // The wait runs from the start, so an attack that is cancelled still costs it; EndAttack starts
  // it anew when the attack is carried through.
  ResetAtkCooldown();
}

void CharacterAttackLogic::EndAttack() {
  SetIsAttacking(false);
  ResetAtkCooldown();
}

void CharacterAttackLogic::SetIsAttacking(bool attacking) {
  if (isDebug) Log(attacking ? "set isAttacking True" : "set isAttacking False");
  isAttacking = attacking;
}

// ---- targets

void CharacterAttackLogic::ChooseTargetAttack(AttackType attackType) {
  if (!BattleController::instance || BattleController::IsGameEnd()) return;
  IDamageable* found = FindTargetAttack(node->Position(), attackType);
  // Finding nobody also counts as a change, so the old target is dropped.
  if (targetAttack != found) OnUpdateTargetAttack(found);
}

IDamageable* CharacterAttackLogic::FindTargetAttack(Vec3 position, AttackType attackType) const {
  return attackChecker ? attackChecker->FindTargetAttack(position, attackType) : nullptr;
}

bool CharacterAttackLogic::HasTarget() const {
  if (!targetAttack || targetAttack->IsDead() || !attackChecker) return false;
  // Whoever strikes a monster goes on when that hides.
  const bool isSwallowed = targetAttack->GetUnitType() == UnitType::HERO && !targetAttack->CanBeTargeted();
  return !isSwallowed && attackChecker->CheckTargetInRange(targetAttack.Get());
}

void CharacterAttackLogic::UpdateTargetAttackOnGetHit(IDamageable* attacker) {
  if (!attacker || !attacker->Transform()) return;
  if (HasTarget() && (targetAttack == attacker || targetAttack->IsAttackableObject())) return;
  // The attacker is taken even when the checker doesn't hold it; HasTarget stays false until it
  // does.
  targetAttack = attacker;
}

bool CharacterAttackLogic::CheckCanAttackCharacter(const Node& other) const {
  if (other.tag != targetTag) return false;
  const auto* dmgAble = other.Get<IDamageable>();
  return dmgAble && dmgAble->Transform() != node && owner->CanAttackThis(*dmgAble);
}

void CharacterAttackLogic::ClearAllTarget() {
  ClearTargetAttack();
  if (attackChecker) attackChecker->ClearAllTarget();
}

void CharacterAttackLogic::AddTargetCanAttack(IDamageable* dmgAble) { attackChecker->AddTargetCanAttack(dmgAble); }
bool CharacterAttackLogic::HasTargetInRange() const { return attackChecker && attackChecker->HasTargetInRange(); }

void CharacterAttackLogic::EnableAttackCheckerCollider() {
  ToggleAttackChecker(true);
  attackChecker->ToggleCollider(true);
}

void CharacterAttackLogic::ToggleAttackChecker(bool state) {
  if (attackChecker) attackChecker->node->SetActive(state);
}

bool CharacterAttackLogic::CanReach(const IDamageable& other) const {
  return other.CanBeAttacked(owner->GetNormalAttackType());
}

bool CharacterAttackLogic::IsTargetInAttackRange(const Node& target, float customRange) {
  std::array<RayHit, mostRayHits> hitResults;
  const Ray ray{node->Position() + heightOfBlows, Normalized(target.Position() - node->Position())};
  const float range = customRange == -1 ? GetAttackRange() : customRange;
  for (const RayHit& hit : RaycastInto(hitResults, ray, range, targetLayerMask)) {
    if (hit.collider->node == &target) return true;
    auto* inTheWay = hit.collider->Get<IDamageable>();
    // Those whom an ordinary attack can't reach don't block the way.
    if (inTheWay && !CanReach(*inTheWay)) continue;
    targetAttack = inTheWay;
    return true;
  }
  // No ray meets a body in which it begins, yet nobody could be nearer.
  const auto* body = target.Get<Collider>();
  // The limit is on the squared distance: 1e-6 means within 0.001 of the body, or inside it.
  return body && body->IsActive() && LengthSquared(body->ClosestPoint(ray.origin) - ray.origin) < 1e-6f;
}

// ---- blows

void CharacterAttackLogic::CheckCollideShield(Collider& col, Vec3 pos, BlockedTargets& dictBlockedTargets,
                                              bool showsBlock) const {
  // Body and shield may be touched in either order. Both lead to the bearer's one entry, and
  // touching the body never clears a block set before, so the outcome is the same.
  const auto entryOf = [&](Collider* body) -> TouchedTarget& {
    for (TouchedTarget& entry : dictBlockedTargets)
      if (entry.collider == body) return entry;
    return dictBlockedTargets.emplace_back(body);
  };
  static const Tag shieldTag = "Shield";
  if (col.node->tag != shieldTag) {
    if (CheckCanAttackCharacter(*col.node)) entryOf(&col);
    return;
  }
  auto* shield = col.Get<ShieldBox>();
  if (!shield || !shield->Owner()) return;
  if (showsBlock) shield->SpawnImpactVfx(pos, node->Rotation());
  // Opposed directions give a negative product: an attacker looking along (0, 0, 1) at a shield
  // facing (0, 0, -1) gives -1 and is held off, one behind the bearer gives 1 and isn't. Exactly
  // sideways is 0 and passes too. The attacker's own direction counts, not the place of the blow.
  const bool facesIt = glm::dot(shield->node->Forward(), node->Forward()) < 0;
  if (facesIt && CheckCanAttackCharacter(*shield->Owner()->node)) entryOf(shield->Owner()->col.Get()).isBlocked = true;
}

BlockedTargets CharacterAttackLogic::GetDictBlockedTargets(std::span<Collider* const> colliders, Vec3 pos) const {
  BlockedTargets touched;
  for (Collider* collider : colliders) CheckCollideShield(*collider, pos, touched);
  return touched;
}

bool CharacterAttackLogic::CastNormalAttack(float multiplier, bool canMiss) {
  std::array<RayHit, mostRayHits> hitResults;
  const Ray ahead{node->Position() + heightOfBlows, node->Forward()};
  BlockedTargets touched;
  for (const RayHit& hit : RaycastInto(hitResults, ahead, GetAttackRange(), targetLayerMask)) {
    const auto* victim = hit.collider->Get<IDamageable>();
    // A body that can't be damaged still goes in, for it may be a shield.
    if (!victim || CanReach(*victim)) CheckCollideShield(*hit.collider, hit.collider->node->Position(), touched);
  }
  if (!touched.empty()) {
    // Only the first entry matters. If a shield covers it, no damage is dealt, yet the attack has
    // met something and the fallback below is not used.
    if (!touched.front().isBlocked) CauseNormalAttack(*touched.front().collider->node, multiplier);
    return true;
  }
  // No range is tested here: the blow falls on the current target wherever it stands.
  if (canMiss || !targetAttack || !CanReach(*targetAttack)) return false;
  CauseNormalAttack(*targetAttack->Transform(), multiplier);
  return true;
}

void CharacterAttackLogic::CauseNormalAttack(Node& target, float multiplier) {
  // The target must be damageable. Its death is asked about only after the damage, since this blow
  // may be the one that kills.
  auto* victim = target.Get<IDamageable>();
  bool isCrit;
  const float damage = owner->GetFinalDamage(multiplier, false, isCrit);
  victim->CheckTakeDamage(damage, false, isCrit, owner.Get());
  if (victim->IsDead()) CallLastHitEffect(victim->Position(), false);
  ShowImpactVFX(target.Position(), isCrit);
  OnAttackOtherCharacter();
}

bool CharacterAttackLogic::CastNormalAttackAOE(Vec3 boxCenter, Vec3 halfExtents, Quat orientation, float multiplier,
                                               bool) {
  return !HitTargets(OverlapBox(boxCenter, halfExtents, orientation, targetLayerMask), boxCenter, multiplier).empty();
}

std::vector<Ref<IDamageable>> CharacterAttackLogic::HitTargets(std::span<Collider* const> colliders, Vec3 pos,
                                                               float multiplier) {
  std::vector<Ref<IDamageable>> victims;
  // A bearer touched by both body and shield is one entry, so nobody is hit twice and a covered
  // one not at all.
  for (const auto& [collider, isBlocked] : GetDictBlockedTargets(colliders, pos)) {
    auto* victim = isBlocked || !collider ? nullptr : collider->Get<IDamageable>();
    if (!victim || !CanReach(*victim)) continue;
    victims.emplace_back(victim);
    bool isCrit;
    const float damage = owner->GetFinalDamage(multiplier, true, isCrit);
    victim->CheckTakeDamage(damage, true, isCrit, owner.Get());
    ShowImpactVFX(victim->Position(), isCrit);
  }
  return victims;
}

}  // namespace Varnholt
