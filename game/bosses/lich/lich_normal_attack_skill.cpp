/*
 * Keeps the number and directions of the skulls in a lich's normal shot, and sets that shot off.
 * The boss reads both when he spawns his fan, so Spread has to run after each change of
 * `numAttack`.
 */
#include "game/bosses/lich/lich_normal_attack_skill.h"

#include "game/bosses/lich/lich_boss_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void LichNormalAttackSkill::OnWake() {
  BaseSimpleMonsterSkill::OnWake();
  lich = node->GetInParents<Lich>();
}

void LichNormalAttackSkill::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  InstantReady();
  numAttack = std::max(SkillConfigExtensions::NumTarget(params), 1);
  Spread();
  auto* boss = dynamic_cast<LichBossController*>(lich.Get());
  if (boss && SkillConfigExtensions::IsBurnAttack(params)) boss->doubleSize = false;
}

void LichNormalAttackSkill::Spread() {
  _spreadRotations.clear();
  // Centres the fan on the direction of the shot. With 60 degrees between skulls, three leave at
  // -60, 0 and 60, two at -30 and 30.
  for (int i = 0; i < numAttack; ++i)
    _spreadRotations.push_back(TurnAbout(up, _spreadAngle * (float(1 - numAttack) / 2 + float(i))));
}

void LichNormalAttackSkill::UseSkill() {
  ResetCooldown();
  lich->NormalSkullBall();
}

}  // namespace Varnholt
