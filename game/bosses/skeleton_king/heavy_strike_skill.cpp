/*
 * Lands a long, box-shaped blow after a charge, and may go straight on to another skill.
 * ChargingPhase marks the box, EnterSkillPhase starts the swing and its effect, and
 * CastAttackPhase hits and then chooses between Combo and idle. Mark, effect and hit all grow with
 * the king's scale.
 */
#include "game/bosses/skeleton_king/heavy_strike_skill.h"

#include "engine/random/random.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void HeavyStrikeSkill::Configure(const Value& params) {
  Base4PhaseSkeletonKingMonsterSkill::Configure(params);
  // A rate of 0 or less leaves the one from the skill data in force.
  if (const float rateDmg = SkillConfigExtensions::RateDmg(params); rateDmg > 0) skillData.value().rateDamage = rateDmg;
  canCombo = SkillConfigExtensions::Bool(params, "canCombo");
  if (canCombo) listSkillCanCombo = SkillConfigExtensions::ListSkillCanCombo(params);
  TakeChargeTime();
}

void HeavyStrikeSkill::SetData(const SkillData& data) {
  Base4PhaseSkeletonKingMonsterSkill::SetData(data);
  indicatorSize = {2 * radius, 0, length};
}

float HeavyStrikeSkill::Scale() const { return monster->node->LocalScale().x; }

void HeavyStrikeSkill::ChargingPhase() {
  Base4PhaseSkeletonKingMonsterSkill::ChargingPhase();
  SkeletonKing().PlayHeavyStrikeAnim();
  Announce(AOEIndicatorType::BOX, radius * Scale(), boxIndicatorlength * Scale());
}

void HeavyStrikeSkill::EnterSkillPhase() {
  Base4PhaseSkeletonKingMonsterSkill::EnterSkillPhase();
  SkeletonKing().HeavyStrikeAttack();
  if (Node* effect = VFXPoolManager::SpawnVFXSafe(heavyStrikeVFX, node->Position(), node->Rotation()))
    effect->SetLocalScale(Scale());
}

void HeavyStrikeSkill::CastAttackPhase() {
  // Half sizes: radius 1, length 6 and scale 1.5 give 1.5, 1.5 and 4.5, so the box is centred 4.5
  // metres ahead and reaches from 0 to 9.
  const Vec3 half = Vec3(radius, 1, length / 2) * Scale();
  BoxCheck(node->Position() + node->Forward() * half.z + up * 0.5f, half);
  ShakeCamera();
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
  if (monster->IsDead()) return;  // of damage that was thrown back
  if (BaseSimpleMonsterSkill* next = ChooseCombo())
    StartRoutine(Combo(next));
  else
    ReturnIdleAfterSkill();
}

BaseSimpleMonsterSkill* HeavyStrikeSkill::ChooseCombo() const {
  if (!canCombo || listSkillCanCombo.empty()) return nullptr;
  BaseSimpleMonsterSkill* next =
      monster->GetSkillComponent(listSkillCanCombo[engineRandom.Below(int(listSkillCanCombo.size()))]);
  // Draws only once: if the skill drawn isn't in the chain, no combo follows, even if another in
  // the list would do.
  return monster->monsterSkillManager->CheckIsInSkillChain(next) ? next : nullptr;
}

Routine HeavyStrikeSkill::Combo(Ref<BaseSimpleMonsterSkill> next) {
  // Pauses as before a return to idle, then turns to where the squad is now. This skill doesn't go
  // idle itself here, as the next one takes over.
  co_await Seconds(delayReturnIdleAfterSkill);
  FaceSquad();
  next->UseSkill();
}

}  // namespace Varnholt
