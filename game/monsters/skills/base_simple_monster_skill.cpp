/*
 * Holds what monster skills share: the cooldown, the claim on the monster and its release, and
 * hits on an area. UseSkill makes the skill the monster's skillInUse and pauses the cooldowns;
 * ReturnIdleAfterSkill or ReturnIdleDelay starts a timed ending, and FreeMonster undoes the claim.
 * A skill that follows directly takes the claim over, and BreakOff releases it at once. The claim
 * lives on the monster, so its skills all see the same state.
 */
#include "game/monsters/skills/base_simple_monster_skill.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/phases/base_skill_config_new.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/skills/base_monster_attack_logic.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

// A skill with no monster above it stays without one until SetItOwnData names an owner.
void BaseSimpleMonsterSkill::OnWake() {
  monster = node->GetInParents<BaseMonster>();
  if (monster) monsterAttackLogic = monster->Get<BaseMonsterAttackLogic>();
}

// ---- its numbers

void BaseSimpleMonsterSkill::SetData(const SkillData& data) {
  skillData = data;
  SetCooldown(data.timeCountdown);
}

void BaseSimpleMonsterSkill::SetItOwnData(BaseMonster* owner) {
  monster = owner;
  // SetData writes skillData while it reads its argument, so it gets a copy and not the member
  // itself.
  if (skillData) SetData(SkillData(*skillData));
}

void BaseSimpleMonsterSkill::Configure(const Value& params) {
  // Only the whole cooldown changes, not what is left of it: with 8 seconds left, a new cooldown
  // of 5 still leaves 8 to wait, unless "ready" clears them.
  cooldown = SkillConfigExtensions::Cooldown(params);
  jsonChargeTime = SkillConfigExtensions::ChargeTime(params);
  if (SkillConfigExtensions::Ready(params)) InstantReady();
}

void BaseSimpleMonsterSkill::Configure(const BaseSkillConfig_New& config) { cooldown = config.cooldown; }

void BaseSimpleMonsterSkill::Lock() {
  if (skillData) skillData->Lock();
}

void BaseSimpleMonsterSkill::UnLock() {
  if (skillData) skillData->Unlock();
}

// ---- its cooldown

void BaseSimpleMonsterSkill::OnFrame() {
  if (cooldownCounter > 0 && CoolsDown())
    cooldownCounter = std::max(cooldownCounter - Time::Frame() * CooldownPace(), 0.0f);
  // A stun or a thaw ends the monster's attack, but not the skill: it would walk off, or begin a second one.
  if (IsInUse() && monster->isPauseSkillCooldown && !monster->IsAttacking() && !LetsMonsterAct())
    monster->SetIsAttacking(true);
}

bool BaseSimpleMonsterSkill::CoolsDown() const { return !monster->isPauseSkillCooldown; }

/// Whoever is slowed down still has its other skills in time.
float BaseSimpleMonsterSkill::CooldownPace() const {
  // A pace of 0.5 stretches a 2 second cooldown of the ordinary attack to 4 seconds.
  return monster->monsterNormalAttackSkill == this ? monster->characterStasController->GetStrikingPace() : 1;
}

void BaseSimpleMonsterSkill::InstantReadyDelay(float seconds) { After("InstantReady", seconds); }

// ---- its use

void BaseSimpleMonsterSkill::HoldMonster(bool isHeld) {
  // CoolsDown reads this flag from the monster, so one skill in use pauses the others too, unless
  // a kind overrides CoolsDown.
  monster->isPauseSkillCooldown = isHeld;
  if (monster->knockbackComponent) monster->knockbackComponent->isBlockKnockback = isHeld;
}

void BaseSimpleMonsterSkill::UseSkill() {
  if (monster->freezeComponent) monster->freezeComponent->canFreeze = canFreezeWhenUsingSkill;
  HoldMonster(true);
  // A pending ending would call FreeMonster in the middle of this use and clear the claim made
  // below. When a skill is used again before its end, the ending may be its own.
  if (monster->skillInUse) monster->skillInUse->ending.Stop();  // of one that a stun has cut short
  // Keeps a scheduled LogicOnAttackFrame from going off during this skill.
  monster->CancelCalls("LogicOnAttackFrame");
  monster->skillInUse = this;
  monster->SetIsAttacking(true);
  ResetCooldown();
}

void BaseSimpleMonsterSkill::ReturnIdleAfterSkill() {
  // Freezing is allowed again during the closing delay, while the monster still counts as
  // attacking.
  if (monster->freezeComponent) monster->freezeComponent->canFreeze = true;
  ReturnIdleDelay(delayReturnIdleAfterSkill);
}

void BaseSimpleMonsterSkill::ReturnIdleDelay(float seconds) {
  // One ending at a time: a later request replaces the earlier one and its delay.
  ending.Stop();
  ending = StartRoutine(EndPhase(seconds));
}

Routine BaseSimpleMonsterSkill::EndPhase(float seconds) {
  co_await Seconds(seconds);
  if (!monster->IsDead()) FreeMonster();
}

void BaseSimpleMonsterSkill::FreeMonster() {
  // Repeated here because ReturnIdleDelay and BreakOff get here without passing through
  // ReturnIdleAfterSkill.
  if (monster->freezeComponent) monster->freezeComponent->canFreeze = true;
  monster->RefillAtkCooldown();
  // The cooldown counts from the end of the use: a skill of 3 seconds with a cooldown of 5 is
  // ready about 8 seconds after it began.
  ResetCooldown();
  HoldMonster(false);
  // Together with the hold this has to be cleared, because while both stand OnFrame sets the
  // monster attacking again.
  monster->skillInUse = nullptr;
  monster->EndAttackNew();
}

bool BaseSimpleMonsterSkill::IsInUse() const { return monster && monster->skillInUse == this; }

void BaseSimpleMonsterSkill::BreakOff() {
  if (!monster) return;  // it never woke
  // Routines stop first, so no phase or ending can go on after PutAway has cleared up.
  StopAllRoutines();
  PutAway();
  // A skill that isn't in use stops here; going on would free a monster that another skill is
  // holding.
  if (!IsInUse() || monster->IsDead()) return;
  monster->ReleaseMovement();
  FreeMonster();
}

void BaseSimpleMonsterSkill::FaceTarget() {
  if (monster->HasTarget()) monster->LookAt(monster->TargetAttack()->Position(), true);
}

void BaseSimpleMonsterSkill::FaceSquad() { monster->LookAt(SquadPosition(), true); }

Vec3 BaseSimpleMonsterSkill::SquadPosition() const {
  if (CharacterGroupController::instance) return CharacterGroupController::instance->node->Position();
  return monster->HasTarget() ? monster->TargetAttack()->Position() : monster->Position();
}

void BaseSimpleMonsterSkill::Show(const Ref<Node>& effect, bool isOn) {
  if (effect) isOn ? ShowAnew(*effect) : effect->SetActive(false);
}

// Compares life numbers because the monster's object can be reused during the wait: if it was 3
// before and is 4 now, the result is false although a living monster stands there.
Task<bool> BaseSimpleMonsterSkill::DelayIfAlive(float seconds) {
  const int life = monster->LifeNumber();
  co_await Seconds(seconds);
  co_return IsAlive() && monster && monster->node->IsActive() && monster->LifeNumber() == life && !monster->IsDead();
}

BaseHeroController* BaseSimpleMonsterSkill::GetNearestHero() const {
  BaseHeroController* nearest = nullptr;
  float least = 0;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) {
    if (!hero || hero->IsDead()) continue;
    // Squared distances are enough for a comparison and save the root. At equal distance the
    // earlier hero in the list stays.
    const float distance = LengthSquared(hero->Position() - monster->Position());
    if (!nearest || distance < least) nearest = hero.Get(), least = distance;
  }
  return nearest;
}

Node* BaseSimpleMonsterSkill::GetNearestHeroTransform() const {
  const BaseHeroController* hero = GetNearestHero();
  return hero ? hero->node : nullptr;
}

// The living are gathered before the draw, so a dead hero is never picked and the index always
// fits the list.
BaseHeroController* BaseSimpleMonsterSkill::GetRandomHero() const {
  std::vector<BaseHeroController*> living;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (hero && !hero->IsDead()) living.push_back(hero.Get());
  return living.empty() ? nullptr : living[engineRandom.Below(int(living.size()))];
}

AOEIndicator* BaseSimpleMonsterSkill::InstantiateAOEIndicator(Vec3 position, AOEIndicatorType type, Vec3 size,
                                                              float time, std::function<void()> onComplete) {
  return InstantiateAOEIndicator(position, Quat(1, 0, 0, 0), type, size, time, std::move(onComplete));
}

AOEIndicator* BaseSimpleMonsterSkill::InstantiateAOEIndicator(Vec3 position, Quat rotation, AOEIndicatorType type,
                                                              Vec3 size, float time, std::function<void()> onComplete) {
  if (!aoeIndicatorPrefab) return nullptr;
  auto* indicator = Copy(*aoeIndicatorPrefab->node, position, rotation)->Get<AOEIndicator>();
  indicator->Init(type, size, time, std::move(onComplete));
  return indicator;
}

// ---- hits on an area

void BaseSimpleMonsterSkill::SphereCheck(Vec3 center, float radius) {
  HitAll(OverlapSphere(center, radius, monster->characterAttackLogic->targetLayerMask), true);
}

void BaseSimpleMonsterSkill::BoxCheck(Vec3 center, Vec3 halfExtents) {
  // Takes half sizes: a box 2 wide, 1 high and 4 long is (1, 0.5, 2).
  HitAll(OverlapBox(center, halfExtents, node->Rotation(), monster->characterAttackLogic->targetLayerMask), false);
}

void BaseSimpleMonsterSkill::HitAll(std::span<Collider* const> colliders, bool canPoison) {
  // Throws without skill data, even when no collider was found.
  const SkillData& data = skillData.value();
  for (Collider* collider : colliders) {
    Node& target = *collider->node;
    if (!monster->CheckCanAttackCharacter(target)) continue;
    bool isCrit;
    // Worked out anew for each collider, so one blow can be critical on one target and not on
    // another. The call also fills isCrit, which has no value before it.
    const float damage = monster->GetFinalDamage(data.rateDamage, true, isCrit);
    target.Get<IDamageable>()->CheckTakeDamage(damage, true, isCrit, monster.Get());
    ShowImpactVFX(target.Position());
    if (data.attackData) ApplyEffect(*data.attackData, target, canPoison);
  }
}

void BaseSimpleMonsterSkill::ApplyEffect(const AttackData& attack, Node& target, bool canPoison) {
  // Sprout is never applied by these hits, and poison only when the caller allows it, as
  // SphereCheck does.
  if (attack.effect == SkillEffect::Sprout || (attack.effect == SkillEffect::Poison && !canPoison)) return;
  if (attack.effect != SkillEffect::Knockback)
    return attack.ApplyEffect(target, *monster, GetImpactVfxPrefab(), GetImpactVfxPrefab());
  // Pushes away from the skill's object, which may sit apart from the monster's middle. A target
  // that isn't IKnockbackable keeps its place but has already taken the damage.
  if (auto* pushed = target.Get<IKnockbackable>())
    pushed->ApplyKnockBack(Normalized(target.Position() - node->Position()), attack.knockbackDistance, attack.duration);
}

}  // namespace Varnholt
