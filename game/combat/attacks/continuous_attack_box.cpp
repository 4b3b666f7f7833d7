/*
 * Keeps a list of those in contact with an area and damages them all together at a fixed interval.
 * Contacts add targets or mark them as outside, the IEDamage routine ticks those inside, and
 * OnFrame calls Interact for them. Removing a target only empties its slot; OnFrame erases empty
 * slots before it walks the list, so references held during a walk stay valid. No tick comes
 * before SetData has been given a character.
 */
#include "game/combat/attacks/continuous_attack_box.h"

#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/character/character_stas_controller.h"

namespace Varnholt {

void ContinuousAttackBox::SetData(float rate, BaseCharacterController* character, float tickInterval) {
  AttackBox::SetData(rate, character, nullptr);
  if (!character) return;
  interval = tickInterval;
  targetTag = character->characterAttackLogic->targetTag;
  ownerTag = character->node->tag;
  ownerDmg = character->characterStasController->generalConfig.dmg;
  // Only the first arming sets the clock; a later call changes the values but leaves the rhythm of
  // the ticks as it is.
  if (!std::exchange(isArmed, true)) activeSince = Time::Game();
}

void ContinuousAttackBox::OnEnable() {
  activeSince = Time::Game();
  hasStepped = false;
  ticks = StartRoutine(IEDamage());
}

// ---- who is in it

void ContinuousAttackBox::OnContactEnter(Collider& other) {
  IDamageable* dmgAble = nullptr;
  if (!CheckHitCondition(other, dmgAble)) return;
  // Someone who comes back keeps the old entry and its effect. The target is looked up again
  // afterwards because AddDictVfxs is virtual and an override may add nothing.
  if (!FindTarget(dmgAble)) AddDictVfxs(*dmgAble, NewImpactVfx(other));
  if (Target* target = FindTarget(dmgAble)) {
    target->data.outOfCollider = false;
    target->body = Touched(other);
  }
}

/// A cross of two boxes tells of each by itself.
static bool IsInAnother(const std::vector<Collider*>& arms, const Collider& body) {
  return arms.size() > 1 && std::ranges::any_of(arms, [&](const Collider* arm) {
           return arm->IsActive() && Overlap(arm->WorldBody(), body.WorldBody());
         });
}

void ContinuousAttackBox::OnContactExit(Collider& other) {
  // Leaving one arm of a cross counts only when no active arm still overlaps the body.
  if (IsInAnother(node->GetAll<Collider>(), other)) return;
  if (Target* target = FindTarget(other.Get<IDamageable>())) target->data.outOfCollider = true;
}

bool ContinuousAttackBox::CheckHitCondition(Collider& other, IDamageable*& dmgAble) {
  dmgAble = other.Get<IDamageable>();
  if (!dmgAble) return false;
  // While the owner exists its own rule decides; after that, the tags saved in SetData do.
  if (owner) return owner->CheckCanAttackCharacter(*other.node);
  return other.node->tag == targetTag && other.node->tag != ownerTag;
}

ObjectData ContinuousAttackBox::NewImpactVfx(Collider& other) {
  ObjectData data;
  if (!impactVfxPrefab) return data;
  Node* vfx = Copy(impactVfxPrefab, other.ClosestPoint(node->Position()), node->Rotation());
  data.vfx = vfx->Get<Particles>();
  OnImpactVfx(other, *vfx);
  return data;
}

void ContinuousAttackBox::AddDictVfxs(IDamageable& dmgAble, ObjectData obj) {
  dictVfxs.push_back({&dmgAble, std::move(obj)});
}

ContinuousAttackBox::Target* ContinuousAttackBox::FindTarget(const IDamageable* dmgAble) {
  if (!dmgAble) return nullptr;
  auto found = std::ranges::find_if(dictVfxs, [&](const Target& one) { return one.dmgAble == dmgAble; });
  return found == dictVfxs.end() ? nullptr : &*found;
}

void ContinuousAttackBox::RemoveVfx(IDamageable* dmgAble) {
  if (Target* target = FindTarget(dmgAble)) Remove(*target);
}

void ContinuousAttackBox::Remove(Target& target) {
  if (target.data.vfx) Destroy(target.data.vfx->node);
  target.data.routine.Stop();
  // Comes last, since it drops the handles used above.
  target = {};
}

void ContinuousAttackBox::LetAllOut() {
  for (Target& target : dictVfxs) target.data.outOfCollider = true;
}

void ContinuousAttackBox::OnDisable() {
  AttackBox::OnDisable();
  ticks.Stop();
  for (Target& target : dictVfxs) Remove(target);
}

// ---- what it does to them

void ContinuousAttackBox::OnFrame() {
  std::erase_if(dictVfxs, [](const Target& one) { return one.dmgAble.IsNone(); });
  ForEachTarget([&](Target& target) {
    if (target.IsInside()) Interact(*target.dmgAble);
  });
}

void ContinuousAttackBox::Interact(IDamageable& dmgAble) {
  if (onInteract) onInteract(&dmgAble);
}

Routine ContinuousAttackBox::IEDamage() {
  co_await Until([this] { return isArmed && hasStepped; });
  // By the clock, not from tick to tick: what each wait lasts too long would add up, and cost slow devices a tick.
  for (double next = activeSince + Time::step;;) {
    Tick();
    next += interval;
    // With activeSince 10, a step of 0.02 and an interval of 0.5, ticks are due at 10.02 and
    // 10.52. If the first comes at 10.05, the wait is 0.47.
    co_await Seconds(float(next - Time::Game()));
  }
}

void ContinuousAttackBox::Tick() {
  bool isCrit = false;
  // Worked out once, so all targets of a tick share the same base damage and crit. Without an
  // owner, 40 dmg at a rate of 0.25 gives 10, and never a crit.
  float damage = owner ? owner->GetFinalDamage(rateDmg, true, isCrit, nullptr) : ownerDmg * rateDmg;
  ForEachTarget([&](Target& target) {
    if (target.IsInside()) Damage(target, damage, isCrit);
  });
}

void ContinuousAttackBox::Damage(Target& target, float damage, bool isCrit) {
  // Bound before the hit, because a callback that calls RemoveVfx empties the target's slot; the
  // effect is checked after the callbacks for the same reason.
  IDamageable& victim = *target.dmgAble;
  victim.CheckTakeDamage(damage * GetDamageMultiplier(victim), true, isCrit, owner.Get(), hasKnockBackEffect, false,
                         damageData);
  if (victim.IsDead()) {
    if (owner) owner->CallLastHitEffect(victim.Position(), true);
    if (onTargetDead) onTargetDead(victim.Position());
  }
  if (target.data.vfx) target.data.vfx->Play();
}

}  // namespace Varnholt
