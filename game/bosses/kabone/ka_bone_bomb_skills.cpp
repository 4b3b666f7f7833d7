/*
 * Runs the boss's bomb attacks through the phases of the base skill: the charge marks the ground,
 * and the cast starts a routine for the timed part. One attack blasts around the boss itself and
 * ends through its leap; the lane attacks roll copies of a bomb along the marked directions and
 * end after the last one. The lane class does the shared work and asks its subclasses for angles,
 * bomb, pause and extra settings.
 */
#include "game/bosses/kabone/ka_bone_bomb_skills.h"

#include "game/bosses/kabone/ka_bone_boss.h"
#include "game/bosses/kabone/ka_bone_rolling_boom.h"
#include "game/bosses/kabone/kabone_blast.h"
#include "game/bosses/kabone/kaboom_boss_animator_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

// ---- what they share

void KaBoneBombSkill::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  TakeChargeTime();
}

void KaBoneBombSkill::SetData(const SkillData& data) {
  Base4PhaseMonsterSkill::SetData(data);
  rateDmg = data.rateDamage;
}

KaBoneBoss& KaBoneBombSkill::Boss() const { return static_cast<KaBoneBoss&>(*monster); }

void KaBoneBombSkill::FaceNearestHero() {
  if (const Node* hero = GetNearestHeroTransform()) monster->LookAt(hero->Position(), true);
}

void KaBoneBombSkill::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  ShowChargingVFX();
  StandFast();
}

void KaBoneBombSkill::CastAttackPhase() {
  ShakeCamera();
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
}

// ---- it goes off itself

void KaBoneKaBoomAttack::ChargingPhase() {
  FaceNearestHero();
  KaBoneBombSkill::ChargingPhase();
  monster->isImmortal = true;
  Boss().GetKaboomBossAnimatorController().PlayKaboomStart();
  Show(chargingExplosionVFX, true);
  Announce(AOEIndicatorType::CIRCLE, radius, 1);
}

void KaBoneKaBoomAttack::EnterSkillPhase() {
  KaBoneBombSkill::EnterSkillPhase();
  Boss().GetKaboomBossAnimatorController().PlayKaboomEnd();
  monster->isImmortal = false;
}

void KaBoneKaBoomAttack::CastAttackPhase() {
  KaBoneBombSkill::CastAttackPhase();
  StartRoutine(GoOff());
}

// Nothing here returns to idle: the leap comes last, and the boss's OnJumpDone ends the skill.
Routine KaBoneKaBoomAttack::GoOff() {
  co_await Seconds(timeFrameAttack);
  Show(chargingExplosionVFX, false);
  const Vec3 place = node->Position();
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explosionVfxPrefab, place)) burst->SetLocalScale(explosionScale);
  bool isCrit = false;
  const float damage = monster->GetFinalDamage(rateDmg, true, isCrit);
  Blast(monster.Get(), place, radius, heroLayer, damage, isCrit,
        [&](IDamageable& hero) { ThrowBack(hero, place, knockbackDistance, knockbackTime); });
  if (!monster->IsDead()) Boss().JumpToNewPos(jumpRadius);  // it may be, of damage that was thrown back
}

void KaBoneKaBoomAttack::PutAway() {
  KaBoneBombSkill::PutAway();
  Show(chargingExplosionVFX, false);
  // An attack broken off while charging never reaches EnterSkillPhase, so the immunity has to end
  // here. An idle skill stops before this, or putting it away would touch a state that it did not
  // set.
  if (!IsInUse()) return;
  monster->isImmortal = false;
  Boss().BreakOffJump();
}

// ---- bombs down lanes

void KaBoneLaneSkill::ChargingPhase() {
  KaBoneBombSkill::ChargingPhase();
  // Kept for Launch, so that the bombs follow the marked lanes even if the boss has turned since.
  dirAttack = node->Rotation();
  for (float angle : Lanes())
    Mark(node->Position(), TurnAbout(up, angle) * dirAttack, AOEIndicatorType::LONG, radius / 2, length, timeCharging);
}

void KaBoneLaneSkill::CastAttackPhase() {
  monster->ReleaseMovement();
  StartRoutine(Launch());
  KaBoneBombSkill::CastAttackPhase();
}

Routine KaBoneLaneSkill::Launch() {
  if (Bomb())
    for (float angle : Lanes()) {
      KaBoneRollingBoom* bomb = Copy(Bomb(), node->Position(), TurnAbout(up, angle) * dirAttack);
      bool isCrit = false;
      bomb->Init(monster->GetFinalDamage(rateDmg, false, isCrit));
      // Without an owner the bomb would still burst, but hurt nobody.
      bomb->SetMonster(*monster);
      bomb->SetAutoExplosion(timeAutoExplosion);
      Arm(*bomb);
      // The pause follows the last bomb too: three bombs at 0.3 s keep the skill going for 0.9 s.
      co_await Seconds(Pause());
    }
  ReturnIdleAfterSkill();
}

// ---- three at the squad

void KaBoneRollingBoomAttack::ChargingPhase() {
  // Must come before the lane charge, which stores the rotation that marks and bombs use.
  FaceSquad();
  KaBoneLaneSkill::ChargingPhase();
  Boss().GetKaboomBossAnimatorController().PlayRollingStart();
}

void KaBoneRollingBoomAttack::EnterSkillPhase() {
  KaBoneLaneSkill::EnterSkillPhase();
  Boss().GetKaboomBossAnimatorController().PlayRollingAtk();
}

// ---- all around

std::vector<float> KaBoneShowTimeAttack::Lanes() const {
  std::vector<float> angles;
  // Eight bombs give 0, 45, 90 and so on up to 315 degrees; 360 is left out, as it would repeat
  // the first lane. With numBomb at 0 the loop does not run, so nothing is divided by zero.
  for (int i = 0; i < numBomb; ++i) angles.push_back(360.0f / float(numBomb) * float(i));
  return angles;
}

void KaBoneShowTimeAttack::ChargingPhase() {
  FaceNearestHero();
  KaBoneLaneSkill::ChargingPhase();
  Boss().GetKaboomBossAnimatorController().PlayKaboomStart();
}

void KaBoneShowTimeAttack::EnterSkillPhase() {
  KaBoneLaneSkill::EnterSkillPhase();
  Boss().GetKaboomBossAnimatorController().PlayKaboomEnd();
}

void KaBoneShowTimeAttack::Arm(KaBoneRollingBoom& bomb) {
  bomb.SetExplosionScale(vfxExplosionScale, explosionRadius);
  bomb.SetRollingSpeed(rollingBombSpeed);
}

}  // namespace Varnholt
