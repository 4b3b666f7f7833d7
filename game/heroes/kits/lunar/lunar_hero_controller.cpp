/*
 * Fires her arrows and keeps the state that makes her hits grow stronger. An attack frame goes
 * through SpawnNormalArrows to SpawnArrow, once for each turn in spreadRotations. After the first
 * dead eye, hits store a critical chance for each target in dictTargets, and GetFinalDamage reads
 * it back together with critDmgExtra, which grows with kills. An entry leaves the map when its
 * target is destroyed, and marks still there are destroyed with her.
 */
#include "game/heroes/kits/lunar/lunar_hero_controller.h"

#include "engine/format/number.h"
#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/lunar/lunar_avenger_shot_skill.h"
#include "game/heroes/kits/lunar/lunar_normal_attack_box.h"
#include "game/heroes/kits/lunar/lunar_ultimate_skill.h"
#include "game/heroes/kits/lunar/ricochet_arrow_skill.h"
#include "game/heroes/skills/hero_ability_configs.h"

namespace Varnholt {

constexpr int arrowsOnTheWay = 6;

// A cast to a reference throws std::bad_cast if the slot holds another kind of skill, so skill1,
// skill3 and ultimateSkill must hold these three.
LunarAvengerShotSkill& LunarHeroController::AvengerSkill() const {
  return dynamic_cast<LunarAvengerShotSkill&>(*skill1);
}
RicochetArrowSkill& LunarHeroController::GetRicochetArrowSkill() const {
  return dynamic_cast<RicochetArrowSkill&>(*skill3);
}
LunarUltimateSkill& LunarHeroController::UltimateSkill() const {
  return dynamic_cast<LunarUltimateSkill&>(*ultimateSkill);
}

void LunarHeroController::OnStart() {
  BaseHeroController::OnStart();
  CalculateSpreadRotations();
  if (PrefabPoolSpawner::instance) PrefabPoolSpawner::instance->RegisterPrefab(prefabNormalArrow, arrowsOnTheWay);
}

void LunarHeroController::OnFrame() {
  // It may stop a little below zero, which RollSprout takes as ready.
  if (timeSprout > 0) timeSprout -= Time::Frame();
  if (WasKeyPressed(Key::U)) ultimateSkill->UseSkill();
}

/// Her targets, and their next lives, would wear the marks for ever.
void LunarHeroController::OnDestroy() {
  for (const auto& [target, mark] : dictTargets) Destroy(mark.vfx);
}

void LunarHeroController::IncreaseRangeAttack(float range) {
  BaseHeroController::IncreaseRangeAttack(range);
  for (const Ref<BaseHeroSkill>& skill : {skill1, skill2, ultimateSkill}) skill->UpdateRangeFromHero();
}

// ---- her arrows

void LunarHeroController::LogicOnAttackFrame() {
  if (SoundManager::instance) SoundManager::instance->PlayBowAttack();
  SpawnNormalArrows();
  BaseHeroController::LogicOnAttackFrame();
}

void LunarHeroController::SpawnNormalArrows() {
  const HeroAttackLogic& logic = *GetHeroAttackLogic();
  const float rate = rateDmgNormalAtk == 0 ? 1 : rateDmgNormalAtk;
  for (const Quat& turn : spreadRotations) {
    ArrowAttackBox* arrow = SpawnArrow(
        prefabNormalArrow, turn * node->Rotation(), rate, characterStasController->generalConfig.attackProjectileSpeed,
        heroSkillConfig->skill1.ConvertProjectileRange(), logic.impactVfxPrefab, logic.critImpactVfxPrefab);
    if (!arrow) return;
    // Each arrow rolls for itself, but a win starts the cooldown, so if that is above 0 at most
    // one arrow of a volley gets roots. The static cast holds because the arrow was spawned from
    // prefabNormalArrow.
    if (isUnlockSprout) RollSprout(static_cast<LunarNormalAttackBox&>(*arrow));
  }
}

ArrowAttackBox* LunarHeroController::SpawnArrow(const Ref<ArrowAttackBox>& prefab, Quat rotation, float rateDmg,
                                                float speed, float distance, const Ref<Node>& impactVfx,
                                                const Ref<Node>& critImpactVfx, bool isNormalHit) {
  ArrowAttackBox* arrow = PrefabPoolSpawner::instance->Spawn(prefab, BowPosition(), rotation);
  // The pool may give nothing, so callers have to check for null.
  if (!arrow) return nullptr;
  arrow->SetData(rateDmg, this, nullptr);
  arrow->SetImpactVFX(impactVfx, critImpactVfx);
  arrow->SetMove(speed);
  arrow->SetMaxDistanceMove(distance);
  // Set anew for each flight, since LunarNormalAttackBox clears the flag when it is disabled.
  if (isNormalHit && isActiveDeadEye) arrow->SetIsCalculateTarget();
  return arrow;
}

// The fan is centred on where she faces: three arrows at 10 degrees turn by -10, 0 and 10, two by
// -5 and 5, a single one by 0. An amount of 0 leaves the list empty, and then no arrow flies.
void LunarHeroController::CalculateSpreadRotations() {
  spreadRotations.clear();
  for (int i = 0; i < spreadAmount; ++i)
    spreadRotations.push_back(TurnAbout(up, spreadAngle * (float(i) - float(spreadAmount - 1) / 2)));
}

// ---- roots, which come with her level

void LunarHeroController::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  const auto* row = AbilityRow(lunarSproutSkillConfig->listLunarSproutSkillLevel);
  if (!row) return;
  isUnlockSprout = true;
  rateActiveSprout = row->rateTied;
  // Setting both means the first roots come only after a full cooldown. Each call that finds a row
  // starts that wait again.
  cooldownSprout = timeSprout = row->cooldown;
}

void LunarHeroController::RollSprout(LunarNormalAttackBox& arrow) {
  // No roll is made while the cooldown runs. An arrow without roots still has to be told so, which
  // also sets its hit data back to none.
  if (timeSprout > 0 || !engineRandom.Chance(rateActiveSprout)) return arrow.SetLockSprout();
  timeSprout = cooldownSprout;
  arrow.SetDataSprout(true);
}

// ---- dead eye

void LunarHeroController::AttackDeadEyeLogic() {
  if (BattleController::IsGameEnd()) return;
  ResetCooldown();
  // A shot still pending from the attack before must not fire beside this one, so it is cancelled
  // before the new attack begins.
  CancelCalls("LogicOnAttackFrame");
  if (HasTarget()) LookAt(characterAttackLogic->GetTargetAttackPosition());
  characterAttackLogic->StartAttack();
  characterVisual->SetTrigger("Crit");
  isCancelAllActionByMove = false;
  isActiveDeadEye = true;
  ProcessLogicNormalAttack();
}

void LunarHeroController::CheckTargetOnDeadEyeAttack(IDamageable& target) {
  Node* body = target.Transform();
  if (!body) return;
  if (!dictTargets.Contains(&target)) {
    target.AddDestroyListener(this, &LunarHeroController::RemoveDeadEyeTarget);
    Node* mark = VFXPoolManager::SpawnVFXSafe(deadEyeVFXPrefab, target.Position() + up * HeightOfMark(*body));
    if (mark) mark->SetParent(body);
    // The entry is made even when no effect was spawned; otherwise every further hit would add the
    // listener again.
    dictTargets[&target].vfx = mark;
  }
  float& critRate = dictTargets[&target].critRate;
  // With a step of 0.05 and a ceiling of 0.12, three hits give 0.05, 0.10 and 0.12, and later ones
  // change nothing.
  critRate = std::min(critRate + skill2->skillData->critRateExtra, skill2->skillData->maxCritRateExtra);
}

// A size of 2 and a parameter of 1.5 put the mark 3 above the target's position. What is neither
// character nor building wears it at that position.
float LunarHeroController::HeightOfMark(const Node& target) const {
  if (const auto* character = target.Get<BaseCharacterController>())
    return character->objectDimensionInfo.size * deadEyeOffsetParameter;
  if (const auto* building = target.Get<BaseBuilding>()) return building->BuildingSize() * deadEyeOffsetParameter;
  return 0;
}

void LunarHeroController::RemoveDeadEyeTarget(IDamageable* target) {
  if (const DeadEyeTargetData* mark = dictTargets.Find(target)) Destroy(mark->vfx);
  // The key must go too, or the same object would begin its next life with the old chance.
  dictTargets.Remove(target);
}

float LunarHeroController::GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, IDamageable* target) {
  if (!target || !target->Transform()) return BaseHeroController::GetFinalDamage(rateDmg, isSkillDmg, isCrit, target);
  // Find adds no entry, so asking about an unmarked target leaves it unmarked and counts as 0.
  const DeadEyeTargetData* mark = dictTargets.Find(target);
  return characterStasController->GetFinalDamage(rateDmg, isSkillDmg, isCrit, mark ? mark->critRate : 0, critDmgExtra);
}

void LunarHeroController::CallLastHitEffect(Vec3, bool) {
  if (!skill2->hasUnlockSignature) return;
  // With a step of 0.01 and a ceiling of 0.4, forty kills reach the ceiling. The sum belongs to
  // her and not to a target, so it outlasts every mark.
  critDmgExtra = std::min(critDmgExtra + critIncrement, maxCritDmgExtra);
  Log(Format("[Lunar] Increasing critDmg by {0}, is now {1}.",
             {critIncrement, characterStasController->GetCriticalMultiplier() + critDmgExtra}));
}

}  // namespace Varnholt
