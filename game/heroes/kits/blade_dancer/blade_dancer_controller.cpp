/*
 * Drives a melee hero: her blows, evasion, ultimate and decoy. An attack reaches
 * LogicOnAttackFrame, which cuts at once and may book a second cut, and EndAttackNew switches the
 * boxes off. CastWarDance hides her and EndCastWarDance brings her back, so the two must come in
 * pairs; victory, defeat, stage change and death go to the war dance skill before the base class.
 * Damage taken adds up in OnHeroGetDmg until it spawns a clone, and the clone's call to OnCloneDie
 * starts the count anew.
 */
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"

#include "engine/input/keys.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/blade_dancer/blade_dance_decoy_clone.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_attack_logic.h"
#include "game/heroes/kits/blade_dancer/boomerang_blades_skill.h"
#include "game/heroes/kits/blade_dancer/chakram_skill.h"
#include "game/heroes/kits/blade_dancer/moon_step_skill.h"
#include "game/heroes/kits/blade_dancer/war_dance_attack_box.h"
#include "game/heroes/kits/blade_dancer/war_dance_skill.h"
#include "game/heroes/skills/hero_ability_configs.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/heroes/squad/hero_movement_in_group_controller.h"

namespace Varnholt {

constexpr float secondCutDelay = 0.1f;  // seconds
// Metres.
constexpr float danceAhead = 2;  // without a target
constexpr float decoyDistance = 2;

// The slot must hold this kind of skill: a cast to a reference throws std::bad_cast for another
// kind. The same goes for the three getters below.
BoomerangBladesSkill& BladeDancerController::GetBoomerangBladesSkill() const {
  return dynamic_cast<BoomerangBladesSkill&>(*skill1);
}
MoonStepSkill& BladeDancerController::GetMoonStepSkill() const { return dynamic_cast<MoonStepSkill&>(*skill2); }
ChakramSkill& BladeDancerController::GetChakramSkill() const { return dynamic_cast<ChakramSkill&>(*skill3); }
WarDanceSkill& BladeDancerController::GetWarDanceSkill() const { return dynamic_cast<WarDanceSkill&>(*ultimateSkill); }
BladeDancerAttackLogic& BladeDancerController::Blows() const { return *Get<BladeDancerAttackLogic>(); }

void BladeDancerController::OnWake() {
  BaseHeroController::OnWake();
  characterHeath->onPlayerGetHit.Add(this, [this](IDamageable*, bool, float damage) { OnHeroGetDmg(damage); });
}

void BladeDancerController::LoadCharacterStats(int newLevel, GameLimitBreak limitBreak,
                                               const CharacterStasConfig* newConfig, bool isNpc) {
  BaseHeroController::LoadCharacterStats(newLevel, limitBreak, newConfig, isNpc);
  // A copy, so that adding the moon dance box leaves attackBoxs alone, whose order
  // GetCurrentAttackBox relies on.
  std::vector<Ref<AttackBox>> boxes = attackBoxs;
  if (attackBox) boxes.push_back(attackBox);
  for (const Ref<AttackBox>& box : boxes) {
    // A rate of 1 is the plain blow; UseMoonDance changes it on her own box and EndAttackNew puts
    // it back.
    box->SetData(1, this, nullptr);
    box->SetImpactVFX(Blows().impactVfxPrefab, Blows().critImpactVfxPrefab);
  }
}

void BladeDancerController::OnFrame() {
  if (IsStunned) return;
  if (WasKeyReleased(Key::E)) NormalAttack();
  if (WasKeyReleased(Key::R)) skill1->UseSkill();
  if (WasKeyReleased(Key::T)) skill2->UseSkill();
  if (WasKeyReleased(Key::Y)) skill3->UseSkill();
  if (WasKeyReleased(Key::U)) UseUltimate();
}

float BladeDancerController::GetBasicDamage() { return characterStasController->generalConfig.dmg; }

// ---- her blades

void BladeDancerController::LogicOnAttackFrame() {
  // A blow cancelled by moving ends here, without cut, sound or the base class's share.
  if (isCancelAllActionByMove) return;
  CastAttack();
  if (SoundManager::instance) SoundManager::instance->PlaySwordAttack();
  // Booked for any signature attack, but CastExtraAttack does nothing unless she has the area
  // attack.
  if (Blows().hasUnlockedSignatureAttack) After("CastExtraAttack", secondCutDelay);
  BaseHeroController::LogicOnAttackFrame();
}

void BladeDancerController::CastAttack() {
  if (isAoeAttack)
    Blows().CutAhead({0, boxCastPosition.y, boxCastPosition.z}, boxCastHalfExtents, 1);
  else
    Blows().CastNormalAttack(1, false);
}

void BladeDancerController::CastExtraAttack() {
  // Same box as the first cut, but centred at the height of her node instead of boxCastPosition.y,
  // and with its own damage rate.
  if (isAoeAttack) Blows().CutAhead({0, 0, boxCastPosition.z}, boxCastHalfExtents, extraAttackRateDmg);
}

AttackBox* BladeDancerController::GetCurrentAttackBox() const {
  // Index 0 is the box of the single attack and 1 that of the area attack. A list too short gives
  // null, which EndAttackNew checks for.
  const size_t current = isAoeAttack ? 1 : 0;
  return current < attackBoxs.size() ? attackBoxs[current].Get() : nullptr;
}

void BladeDancerController::EndAttackNew() {
  BaseHeroController::EndAttackNew();
  if (attackBox) {
    attackBox->node->SetActive(false);
    // Undoes the rate of a moon dance, which would otherwise carry over to the next use of this
    // box.
    attackBox->SetRateDmg(1);
  }
  if (AttackBox* box = GetCurrentAttackBox()) box->node->SetActive(false);
}

void BladeDancerController::UseMoonDance(float rateDmg) {
  SetIsAttacking(true);
  // The rate has to be in place before the attack starts, and lasts until EndAttackNew.
  attackBox->SetRateDmg(rateDmg);
  NormalAttack();
}

void BladeDancerController::SetActiveBladeObjects(bool isActive) {
  for (const Ref<Node>& blade : bladeObjects) blade->SetActive(isActive);
}

// A difference along the world's axes, not turned into her own, so it changes as she turns.
Vec3 BladeDancerController::GetBoomerangLocalPosition() const { return boomerangSpawner->Position() - Position(); }

// ---- moon step

float BladeDancerController::GetEvasionRate() {
  // The two chances are combined as independent ones, not added: 0.2 from the base and 0.5 from
  // moon step give 1 - 0.8 * 0.5 = 0.6. Two chances of at most 1 thus never exceed 1 together.
  return 1 - (1 - BaseHeroController::GetEvasionRate()) * (1 - GetMoonStepSkill().GetEvasionRate());
}

void BladeDancerController::OnEvadeSuccess() {
  BaseHeroController::OnEvadeSuccess();
  if (!GetMoonStepSkill().IsActiveBoomerang()) return;
  // Without a target no blades fly. The direction is flattened, and the damage rate comes from the
  // hero's config, not from skill1's own skillData.
  if (const IDamageable* target = Blows().FindTargetAttack(Position(), skill1->GetAttackType()))
    GetBoomerangBladesSkill().SpawnBoomerangBlades(*node, Flat(target->Position() - Position()),
                                                   heroSkillConfig->skill1.rateDamage);
}

// ---- war dance

WarDanceAttackBox* BladeDancerController::CastWarDance(const Ref<WarDanceAttackBox>& attackBoxPrefab,
                                                       const SkillData& skillData, const Ref<Node>& impactVfx,
                                                       const Ref<Node>& attackVfxPrefab) {
  // Shield, hidden body, hidden health bar and disabled collider are undone one by one in
  // EndCastWarDance; whatever is added here needs its counterpart there.
  characterHeath->BuffShield();
  SetIsAttacking(true);
  characterVisual->ToggleRenderer(false);
  characterHeath->ToggleHealthBar(false);
  ToggleCollider(false);
  const Vec3 center = HasTarget() ? TargetAttack()->Position() : Position() + node->Forward() * danceAhead;
  auto* area = Copy(attackBoxPrefab, center, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  area->SetImpactVFX(impactVfx, impactVfx);
  area->SetData(skillData.rateDamage, this, skillData.damageInterval);
  area->SetWarDanceData(attackVfxPrefab, skillData);
  return area;
}

void BladeDancerController::EndCastWarDance() {
  characterAttackLogic->SetDoneActing();
  characterHeath->EndBuffShield();
  characterVisual->ToggleRenderer(true);
  characterHeath->ToggleHealthBar(true);
  characterHeath->RefreshHeath(true);
  ToggleCollider(true);
  // She returns to her place in the group, which may have moved on during the dance. Without a
  // group she stays where she is.
  if (CharacterGroupController::instance) PlaceOnGround(heroMovementInGroupController->GetPosFromGroupPos());
}

void BladeDancerController::ForceRefreshUltimate() {
  // A dance that is under way is left alone; a refresh counts between dances.
  if (!ultimateSkill->isActive) BaseHeroController::ForceRefreshUltimate();
}

void BladeDancerController::UseUltimate() { ultimateSkill->UseSkill(); }

void BladeDancerController::Victory() {
  GetWarDanceSkill().BreakOff();  // first: nobody cheers unseen
  BaseHeroController::Victory();
}

void BladeDancerController::Lose() {
  GetWarDanceSkill().BreakOff();
  BaseHeroController::Lose();
}

void BladeDancerController::UnloadStuffWhenChangeStage() {
  // As in Victory, the dance is broken off before the base class acts, so that she does not change
  // stage while hidden.
  GetWarDanceSkill().BreakOff();
  BaseHeroController::UnloadStuffWhenChangeStage();
}

// ---- the decoy, and death

void BladeDancerController::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  const auto* row = AbilityRow(bladeDaneDecoySkillConfig->listBladeDaneDecoySkillLevel);
  // Without a row for her the decoy stays locked, and OnHeroGetDmg ignores damage.
  if (!row) return;
  isUnlockDecoy = true;
  rateHpHealing = row->rateHp;
}

void BladeDancerController::OnHeroGetDmg(float dmg) {
  if (!isUnlockDecoy || IsDead()) return;
  totalDmgReceived += dmg;
  // With 1000 maximum health and a threshold of 0.3, hits of 120, 120 and 100 bring the share to
  // 0.34, and the third one spawns the decoy. While a decoy stands the total still grows, but no
  // second one appears.
  if (!cloneController && totalDmgReceived / characterHeath->maxHp >= percentHpActiveDecoy) SpawnClone();
}

void BladeDancerController::SpawnClone() {
  const Vec3 place = GetRandomPointOnNavMesh(decoyDistance);
  VFXPoolManager::SpawnVFXSafe(smoke, place);
  cloneController = Copy(clonePrefabs, place, Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  // A rate of 0.5 and 1000 maximum health make a decoy with 500. She is passed along so that it
  // can report its fall.
  cloneController->SetDataHp(rateHpHealing * characterHeath->maxHp, *this);
}

void BladeDancerController::OnCloneDie() {
  // Damage taken while the decoy stood is dropped too, so the next one has to be earned from zero.
  totalDmgReceived = 0;
  cloneController = nullptr;
}

void BladeDancerController::Dead(DeathType deathType) {
  if (isDead) return;
  GetWarDanceSkill().OnDie();
  BaseHeroController::Dead(deathType);
  // Comes after the base class's part, and the clone's report clears cloneController.
  if (cloneController) cloneController->Dead();
}

void BladeDancerController::OnDestroy() {
  // The clone hangs under the environment root, not under her node, so it would outlive her. It is
  // destroyed directly instead of through Dead, which would call back into her.
  if (cloneController) Destroy(cloneController->node);
}

}  // namespace Varnholt
