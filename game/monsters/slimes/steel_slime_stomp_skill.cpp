/*
 * Runs the stomp: using it plays the clip and starts a routine that marks a circle, waits, strikes
 * within that same radius and spawns the effect. The slime's size scales the radius and the effect
 * here, while the range is scaled from outside through ScaleRange.
 */
#include "game/monsters/slimes/steel_slime_stomp_skill.h"

#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/plain_drivers.h"
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

void SteelSlimeStompSkill::ScaleRange(float factor) {
  // Only the first call stores the authored range, so repeats don't pile up: 4 with a factor of
  // 1.5 gives 6 each time, never 9.
  if (!authoredRange) authoredRange = skillData->rangeAttack;
  skillData->rangeAttack = *authoredRange * factor;
}

void SteelSlimeStompSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  monster->Get<SteelSlimeInstancedAnimationController>()->PlayStomp();
  StartRoutine(Stomp());
}

void SteelSlimeStompSkill::PutAway() {
  if (mark) Destroy(mark->node);
}

Routine SteelSlimeStompSkill::Stomp() {
  const auto* slime = monster->Get<BaseSlimeController>();
  const float bySize = slime->slimeSizeConfig->GetScaleAttackRange(slime->size);
  const float radius = bySize * skillData->ConvertDamageRadius();
  // Only a jsonChargeTime above 0 replaces the authored chargeTime.
  const float wait = jsonChargeTime > 0 ? jsonChargeTime : chargeTime;
  mark = AOEIndicatorHelper::InstantiateAOEIndicator(*node, AOEIndicatorType::CIRCLE, radius, 1, wait);
  co_await Seconds(wait);
  SphereCheck(node->Position(), radius);
  if (Node* wave = VFXPoolManager::SpawnVFXSafe(stompVfx, node->Position()))
    wave->SetLocalScale(wave->LocalScale() * bySize);
  ReturnIdleAfterSkill();
}

}  // namespace Varnholt
