/*
 * Drives two attacks of the slime boss. The melted form borrows his stats: using it stores his
 * speed and range, swaps in its own and gives the king the time to stay liquid, and SetOriginStas
 * puts everything back. The hop follows the phases of its base class, from a charge under a marked
 * circle to a routine of three blows, and each blow damages, shakes the camera and throws puddles.
 */
#include "game/monsters/slimes/slime_king_skills.h"

#include "engine/particles/particles.h"
#include "engine/random/random.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/slimes/slime_animator_controller.h"
#include "game/monsters/slimes/slime_king.h"

namespace Varnholt {

constexpr float hopEffectLingers = 1;  // seconds

// ---- the liquid form

SlimeKing& LiquidSkill::King() const { return *monster->Get<SlimeKing>(); }

void LiquidSkill::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  time = SkillConfigExtensions::Duration(params);
  speed = SkillConfigExtensions::Float(params, "speed", 0);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  interval = SkillConfigExtensions::Float(params, "interval", 0);
  attackBox->SetData(rateDmg, monster.Get(), interval);
}

void LiquidSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  CharacterStasController& stats = *monster->characterStasController;
  originSpeed = stats.generalConfig.spd;
  // Stores the old range and sets the new one in one step: with 6 of his own and an atkRange of 2,
  // originAtkRange holds 6 while he fights at 2.
  originAtkRange = std::exchange(stats.generalConfig.range, atkRange);
  stats.SetCustomMoveSpeed(speed);
  King().ChangeToLiquidForm(time);
}

// Needs a UseSkill before it, since until then both stored values are 0 and would be written over
// his real ones.
void LiquidSkill::SetOriginStas() {
  monster->characterStasController->SetCustomMoveSpeed(originSpeed);
  monster->characterStasController->generalConfig.range = originAtkRange;
  HoldMonster(false);
  if (IsInUse()) monster->skillInUse = nullptr;
  if (monster->freezeComponent) monster->freezeComponent->canFreeze = true;
}

// ---- the hop

SlimeKing& SlimeHop::King() const { return *monster->Get<SlimeKing>(); }

void SlimeHop::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
}

void SlimeHop::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  HideHopVFX();
}

void SlimeHop::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  King().SlimeAnimator().PlayHopCharge();
  ShowChargingVFX();
  // The circle has to last through the charge and the swing up to the blow: 1 and 0.4 seconds make
  // 1.4.
  Mark(timeCharging + timeFrameAttack);
}

void SlimeHop::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  King().SlimeAnimator().PlayHopAnim();
  // The last hop may have left a delayed hide behind, which would switch the effect off in the
  // middle of this one.
  CancelCalls("HideHopVFX");
  ShowHopVFX();
}

void SlimeHop::Mark(float seconds) {
  RemoveIndicator();
  aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(*node, AOEIndicatorType::CIRCLE, radius, length, seconds);
}

// The first blow falls at once, as the charge has already marked it; with delays of 1 and 1 the
// others follow after 1 and 2 seconds. Each wait gets a fresh circle that lasts just as long.
Routine SlimeHop::HopThrice() {
  CastAttack();
  for (const float delay : {delay1, delay2}) {
    if (monster->IsDead()) co_return;  // of damage that was thrown back
    Mark(delay);
    co_await Seconds(delay);
    CastAttack();
  }
  if (monster->IsDead()) co_return;
  ReturnIdleAfterSkill();
  After("HideHopVFX", hopEffectLingers);
}

void SlimeHop::CastAttack() {
  slimeHopVFX->Get<Particles>()->Play();
  King().ColliderCheckCircle(radius, rateDmg);
  CamShakeManager::ShakeCamera(CamShakePower::STRONG);
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
  // The blow above can kill him through damage thrown back, and then nothing splashes.
  if (!monster->IsDead()) SpreadWaterProjectiles(numWaterPuddleToSpread);
}

// Each puddle draws its own radius, so the same one can come up twice. An empty list throws none,
// which also keeps the draw from an empty range.
void SlimeHop::SpreadWaterProjectiles(int count) {
  for (int i = 0; i < count && !spreadWaterPuddleRadius.empty(); ++i)
    King().SpreadWaterPuddle(spreadWaterPuddleRadius[engineRandom.Below(int(spreadWaterPuddleRadius.size()))]);
}

}  // namespace Varnholt
