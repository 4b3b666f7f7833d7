/*
 * Takes a hero's skill through its cycle and deals its hits. SetData binds and locks it, Unlock
 * opens it, OnFrame counts the cooldown down, and CanUseSkill and CanTargetUnit decide whether
 * UseSkill may start a cast, which starts the cooldown again. SetData has to come first, since
 * most of the rest uses the row and the hero without a test. Upgrades change either the bound row
 * or the skill's own cooldown and attack data. The sphere and box tests both end in HitTargets.
 */
#include "game/heroes/skills/base_hero_skill.h"

#include "engine/format/number.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float loneHeroBonus = 1.4f;
constexpr float rangeWithoutTarget = 7.5f;  // tiles

void BaseHeroSkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  // The row is pointed to, not copied: upgrades write into it, and it must outlive the skill's use
  // of it.
  skillData = &data;
  // The copy keeps AddKnockbackEffect and DisableKnockback from changing data that others may
  // share.
  if (attackData) attackData = Clone(*attackData);
  baseHeroOwner = &hero;
  timeCooldownCounter = 0;
  cooldown = useCustomConfigCooldown ? customCooldown : data.timeCountdown;
  attackType = atkType;
  // Comes after the row is set, because Lock does nothing without one.
  Lock();
}

void BaseHeroSkill::Lock() {
  if (skillData) skillData->Lock();
}

void BaseHeroSkill::Unlock() {
  skillData->Unlock();
  timeCooldownCounter = 0;
  // OnFrame shows this effect only when a countdown runs out, and here there is none to run out.
  if (isUltimateSkill) baseHeroOwner->ShowVFXReady();
}

void BaseHeroSkill::OnFrame() {
  if (IsLocked()) return;
  // Stopping here lets the ready effect and sound come once per countdown. With 0.01 seconds left
  // and a frame of 0.016 the counter falls to -0.006 and they play; the next frame sets it to 0
  // and returns.
  if (timeCooldownCounter <= 0) {
    timeCooldownCounter = 0;
    return;
  }
  timeCooldownCounter -= Time::Frame();
  if (timeCooldownCounter > 0 || !isUltimateSkill) return;
  baseHeroOwner->ShowVFXReady();
  if (SoundManager::instance) SoundManager::instance->PlayUltimateReady();
}

bool BaseHeroSkill::CanUseSkill() {
  if (IsLocked()) return false;
  // A free skill skips the cooldown, the block after choosing a card and the roll, but not the
  // lock.
  if (isFreeToUse) return true;
  if (timeCooldownCounter > 0 || BattleController::IsBlockUsingSkillAfterChooseCard()) return false;
  float rate = WithLoneHeroBonus(GetRateActiveSkill());
  // The rate is not capped: 0.5 becomes 0.7 for a lone hero, while 0.8 becomes 1.12 and passes
  // whatever is rolled.
  bool canUse = engineRandom.Float(0, 1) < rate;
  Log(Format("Check skill {0}, rate: {1}, can use: {2}", {skillData->skillName, rate, canUse}));
  return canUse;
}

float BaseHeroSkill::WithLoneHeroBonus(float rate) {
  return BattleController::ListHeroesAll().size() == 1 ? rate * loneHeroBonus : rate;
}

bool BaseHeroSkill::CanTargetUnit() {
  // Writes into the row itself, so a skill without a target gets this range again at every check,
  // whatever was set before.
  if (targetingType == TargetingType::NO_TARGET) skillData->rangeAttack = rangeWithoutTarget;
  return baseHeroOwner->HasTargetWithinAttackRange(skillData->ConvertRangeAttack(), attackType);
}

void BaseHeroSkill::UseSkill() {
  baseHeroOwner->SetIsAttacking(true);
  // The cooldown runs from the start of the cast, not from its end.
  ResetCooldown();
  After("ShowCastVfx", castVfxDelay);
  // The target's position is asked for only after the check, which a kit may override.
  if (CheckLookAtCondition()) baseHeroOwner->LookAt(GetCharacterAttackLogic().GetTargetAttackPosition());
  if (isFreeToUse) baseHeroOwner->StartUseContinousSkill();
  if (isUltimateSkill) baseHeroOwner->StopVFXReady();
}

bool BaseHeroSkill::CheckLookAtCondition() { return GetCharacterAttackLogic().HasTarget(); }

void BaseHeroSkill::CastUltimate(std::function<void()> onComplete) {
  baseHeroOwner->SetIsAttacking(true);
  // The banner can outlast the skill, so a Ref is captured and tested in place of a bare `this`.
  HeroUtilSkillActionPanel::ShowHeroUtil(skillData->heroId, [skill = Ref(this), onComplete] {
    if (skill) onComplete();
  });
}

CharacterAttackLogic& BaseHeroSkill::GetCharacterAttackLogic() const { return *baseHeroOwner->characterAttackLogic; }

LayerMask BaseHeroSkill::LayerAttack() const { return GetCharacterAttackLogic().targetLayerMask; }

void BaseHeroSkill::UpdateRangeFromHero() {
  skillData->rangeAttack = baseHeroOwner->characterStasController->generalConfig.range;
}

// ---- upgrades

void BaseHeroSkill::AddExtraRadius(float extraRadius) {
  // The value is a factor, not an addition: a radius of 2 with 1.5 becomes 3. A second call
  // multiplies again.
  hasUnlockSignature = true;
  skillData->damageRadius *= extraRadius;
}

void BaseHeroSkill::AddAreaAttack(float timeAttack, float timeInterval, float rateDmg, float range) {
  skillData->isAddAreaAttack = true;
  skillData->areaTimeAttack = timeAttack;
  skillData->areaTimeAttackInterval = timeInterval;
  skillData->areaRateDmgAttack = rateDmg;
  skillData->areaAttackRange = range;
}

void BaseHeroSkill::AddBonusHpToHero(float valueRate) {
  skillData->bonusHpOnUserSkill = true;
  skillData->rateBonusHp = valueRate;
}

void BaseHeroSkill::AddAttacker(float speed, float time, float range, float dmg) {
  skillData->isSpawnAttacker = true;
  skillData->attackerAsp = speed;
  skillData->attackerTimeActive = time;
  skillData->attackerRange = range;
  skillData->attackerDmg = dmg;
}

void BaseHeroSkill::AddKnockbackEffect(float knockbackDistance, float time) {
  // A skill set up without attack data gets its own here. Data that exists is changed in place, so
  // this belongs after SetData, and its former effect is replaced.
  if (!attackData) attackData = NewAsset<AttackData>();
  attackData->effect = SkillEffect::Knockback;
  attackData->rateEffect = 1;
  attackData->knockbackDistance = ConstValue::TILE_TO_MET * knockbackDistance;
  attackData->duration = time;
}

void BaseHeroSkill::DisableKnockback() {
  // Only the kind of effect is cleared; the distance, rate and duration stay in the data.
  if (attackData) attackData->effect = SkillEffect::None;
}

void BaseHeroSkill::UnlockMythic(float additionalCooldown, float customMythicDmgRate) {
  isUnlockedMythicLevel = true;
  // Seconds are added here, while AddCooldownSkill and DecreaseCooldown multiply, so the order of
  // cards matters: 10 plus 2, then halved, is 6, but halved first it is 7. A countdown already
  // running is not changed.
  cooldown += additionalCooldown;
  if (customMythicDmgRate != 0) skillData->rateDamage *= customMythicDmgRate;
}

// ---- hits

BaseHeroSkill::Targets BaseHeroSkill::SphereCheck(Vec3 center, float radius, bool deadKnockBack,
                                                  std::optional<float> rateDmg, AttackData* atkData) {
  return HitTargets(OverlapSphere(center, radius, LayerAttack()), center, deadKnockBack, rateDmg, atkData);
}

BaseHeroSkill::Targets BaseHeroSkill::BoxCheck(Vec3 center, Vec3 halfExtents, Quat orientation, bool hasKnockedBack,
                                               std::optional<float> rateDmg, AttackData* atkData) {
  return HitTargets(OverlapBox(center, halfExtents, orientation, LayerAttack()), center, hasKnockedBack, rateDmg,
                    atkData);
}

// Hits each unblocked target once per entry and returns them all, including those whose damage did
// not land, so a caller must not read the list as a list of wounded.
BaseHeroSkill::Targets BaseHeroSkill::HitTargets(std::span<Collider* const> colliders, Vec3 pos, bool deadKnockBack,
                                                 std::optional<float> rateDmg, AttackData* atkData) {
  BaseHeroController& owner = *baseHeroOwner;
  // A given rate of 0 counts as a rate; only a missing one falls back to the row.
  float rate = rateDmg.value_or(skillData->rateDamage);
  AttackData* effect = atkData ? atkData : attackData.Get();
  Targets targets;
  for (const auto& [collider, isBlocked] : owner.GetDictBlockedTargets(colliders, pos)) {
    IDamageable* target = collider && !isBlocked ? collider->Get<IDamageable>() : nullptr;
    if (!target) continue;
    targets.push_back(target);
    bool isCrit = false;
    // Worked out anew for each target, so damage and crit may differ within one hit.
    float damage = owner.GetFinalDamage(rate, true, isCrit, nullptr);
    bool hasLanded = target->CheckTakeDamage(damage, true, isCrit, &owner, true, deadKnockBack);
    ShowImpactVFX(target->Position());
    // The effect needs both a passed roll and damage that landed; a target that refuses the damage
    // gets no stun or knockback either.
    if (effect && engineRandom.Float(0, 1) <= effect->rateEffect && hasLanded)
      effect->ApplyEffect(*collider->node, owner, impactVfxPrefab.Get(), nullptr);
  }
  return targets;
}

// ---- effects

void BaseHeroSkill::ShowCastVfx() {
  // Only the position comes from castParent; the rotation is the skill's own node's in both cases.
  VFXPoolManager::SpawnVFXSafe(castVfxPrefab, (castParent ? *castParent : *node).Position(), node->Rotation());
}

void BaseHeroSkill::ShowImpactVFX(Vec3 pos) {
  // A missing prefab costs only the effect, since the damage has been dealt by then.
  if (!impactVfxPrefab) return LogError("Missing impact vfx");
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, pos);
}

void BaseHeroSkill::ShakeCamera() const {
  if (cameraShakeEvent) cameraShakeEvent->Raise();
}

Routine BaseHeroSkill::Finish(float secondsLeft) {
  co_await Seconds(secondsLeft);
  // Tested after the wait, so a callback set or cleared meanwhile still counts.
  if (onSkillDone) onSkillDone();
}

Node* BaseHeroSkill::EnvironmentRoot() { return CoreBattleSceneStuff::EnvironmentRoot(); }

}  // namespace Varnholt
