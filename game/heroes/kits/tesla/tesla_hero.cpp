/*
 * Runs a hero with a human and a robot form, whose normal attacks send out chain lightning and who
 * may answer a hit with a burst of static electricity. The form decides when an attack lands and
 * which hand the lightning leaves. Skills that add something for a while must give it back before
 * the state under them changes, so loading stats, winning, losing and dying stop them first. The
 * learned level of static electricity is stored here and tried when her health reports a hit.
 */
#include "game/heroes/kits/tesla/tesla_hero.h"

#include "engine/input/keys.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/gear/sets/chain_lightning.h"
#include "game/heroes/classes/fighter_support.h"
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/tesla/electric_field_skill.h"
#include "game/heroes/kits/tesla/overcharge_skill.h"
#include "game/heroes/kits/tesla/static_storm_skill.h"
#include "game/heroes/kits/tesla/titan_fall_skill.h"

namespace Varnholt {

constexpr const char* inRobot = "In Robot";

// These casts rest on what the slots hold: another kind of skill in one would throw std::bad_cast.
ElectricFieldSkill& TeslaHero::GetElectricFieldSkill() const { return dynamic_cast<ElectricFieldSkill&>(*skill1); }
OverchargeSkill& TeslaHero::GetOverchargeSkill() const { return dynamic_cast<OverchargeSkill&>(*skill2); }
StaticStormSkill& TeslaHero::GetStaticStormSkill() const { return dynamic_cast<StaticStormSkill&>(*skill3); }
TitanFallSkill& TeslaHero::GetTitanFallSkill() const { return dynamic_cast<TitanFallSkill&>(*ultimateSkill); }

void TeslaHero::LoadCharacterStats(int newLevel, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig,
                                   bool isNpc) {
  StopSkills();  // what they have added goes with the old stats
  BaseHeroController::LoadCharacterStats(newLevel, limitBreak, newConfig, isNpc);
}

void TeslaHero::OnStart() {
  BaseHeroController::OnStart();
  mageSupport = Get<MageSupport>();
  fighterSupport = Get<FighterSupport>();
  characterHeath->onPlayerGetHit.Add(this, &TeslaHero::OnHurt);
}

void TeslaHero::OnFrame() {
  BaseHeroController::OnFrame();
  if (timeEletricity > 0) timeEletricity -= Time::Frame();
  if (WasKeyReleased(Key::P)) StopAllRoutines();
}

// ---- her two forms

void TeslaHero::ChangeToRobotForm(float timeShowRobot) {
  // True at once, while the robot shows only after timeShowRobot, so attacks and storms use the
  // robot's timing before it can be seen.
  isInRobot = true;
  PlaySkillAnim("Titan Fall");
  characterVisual->SetBool(inRobot, true);
  After("ShowRobotRenderer", timeShowRobot);
}

void TeslaHero::ShowRobotRenderer() {
  // Asked before SetActive, so a second call doesn't lift the bar twice.
  if (!robotRenderer->ActiveSelf()) LiftBar(heightOfRobot);
  robotRenderer->SetActive(true);
}

void TeslaHero::ChangeToHumanForm() {
  isInRobot = false;
  characterVisual->SetBool(inRobot, false);
  // Leaving before the robot has shown would otherwise let it appear on the human form.
  CancelCalls("ShowRobotRenderer");
  // The bar was lifted only if the robot has shown; lowering it without that would leave it too
  // low.
  if (robotRenderer->ActiveSelf()) LiftBar(-heightOfRobot);
  robotRenderer->SetActive(false);
}

void TeslaHero::LiftBar(float metres) {
  Node& bar = *characterHeath->node;
  bar.SetLocalPosition(bar.LocalPosition() + up * metres);
}

void TeslaHero::StopSkills() {
  GetElectricFieldSkill().EndField();
  GetOverchargeSkill().BreakOff();
  GetTitanFallSkill().BreakOff();
}

void TeslaHero::Victory() {
  StopSkills();
  BaseHeroController::Victory();
}

/// Without her death, as when the crystal breaks.
void TeslaHero::Lose() {
  StopSkills();
  BaseHeroController::Lose();
}

void TeslaHero::Dead(DeathType deathType) {
  // A repeated call must not stop the skills or run the base death again.
  if (isDead) return;
  StopSkills();
  BaseHeroController::Dead(deathType);
}

// ---- her lightning

void TeslaHero::ProcessLogicNormalAttack() {
  if (!isInRobot) return BaseHeroController::ProcessLogicNormalAttack();
  // The flag is looked at when the attack starts, not when the delay is over.
  if (!isCancelAllActionByMove) After("LogicOnAttackFrame", timeAttackInRobotForm);
}

void TeslaHero::LogicOnAttackFrame() {
  BaseHeroController::LogicOnAttackFrame();
  IDamageable* target = TargetAttack();
  // The target may be gone by the time the blow lands; then no lightning leaves the hand.
  if (!target) return;
  const SkillData& row = heroSkillConfig->normalAttack;
  const LightningChain chain{.radius = row.ConvertDamageRadius(),
                             .owner = this,
                             .rateDmg = row.rateDamage,
                             .dmgReductionPerUnit = row.damageExtra,
                             .numTarget = numNormalAttackTarget,
                             .isNormalAttack = true};
  const Node& hand = isInRobot ? *robotNormalAttackTransform : *humanNormalAttackTransform;
  ChainLightning::DamageTarget(*target, chain, ChainLightningData{hand.Position(), true});
  if (SoundManager::instance) SoundManager::instance->PlayTeslaNormalAttack();
}

// ---- static electricity

void TeslaHero::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  const auto& rows = staticElectricitySkillConfig->listTeslaStaticElectricitySkillLevels;
  // Looks for exactly this level; without such a row she keeps what she had learned.
  const auto row = std::ranges::find(rows, GetUnlockedAbilityLevel(level), &TeslaStaticElectricitySkillLevel::level);
  if (row != rows.end()) LearnStaticElectricity(*row);
}

void TeslaHero::LearnStaticElectricity(const TeslaStaticElectricitySkillLevel& row) {
  staticElectricity = row;
  // A newly learned level starts with its full cooldown, so no burst comes before that has run
  // out.
  timeEletricity = row.cooldown;
  // Cleared first, so a level without a stun doesn't keep the stun of the one before.
  staticElectricityAttackData = nullptr;
  if (!row.hasStunned) return;
  staticElectricityAttackData = NewAsset<AttackData>();
  staticElectricityAttackData->effect = SkillEffect::Stun;
  staticElectricityAttackData->duration = row.stunDuration;
}

void TeslaHero::OnHurt(IDamageable*, bool, float damage) {
  if (IsDead()) return;
  if (fighterSupport) fighterSupport->TakeDamage(damage);
  if (!staticElectricity) return;
  const TeslaStaticElectricitySkillLevel& row = *staticElectricity;
  UseStaticElectricity(row.rateActive, row.radius * ConstValue::TILE_TO_MET, row.rateDmg, row.cooldown);
}

void TeslaHero::UseStaticElectricity(float rateActive, float radius, float rateDmg, float cooldown) {
  // A failed roll doesn't start the cooldown, so the next hit may roll again. At 0.2 about one
  // roll in five succeeds.
  if (timeEletricity > 0 || engineRandom.Float(0, 1) >= rateActive) return;
  // Starts even when nobody is in reach, and the burst still shows.
  timeEletricity = cooldown;
  for (const auto& [collider, isBlocked] :
       GetDictBlockedTargets(OverlapSphere(Position(), radius, characterAttackLogic->targetLayerMask), Position())) {
    auto* target = collider && !isBlocked ? collider->Get<IDamageable>() : nullptr;
    if (!target) continue;
    // Read before the damage, so that the effect shows where the target stood when it was struck.
    const Vec3 place = target->Position();
    bool isCrit = false;
    const float damage = GetFinalDamage(rateDmg, true, isCrit);
    target->CheckTakeDamage(damage, true, isCrit, this, false, false);
    if (staticElectricityAttackData) staticElectricityAttackData->ApplyEffect(*collider->node, *this, nullptr, nullptr);
    VFXPoolManager::SpawnVFXSafe(staticElectricityImpactVfxPrefab, place);
  }
  ShowAnew(*staticElectricityBurstVfx);
}

}  // namespace Varnholt
