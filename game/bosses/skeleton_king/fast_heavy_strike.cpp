/*
 * Strikes a box in front of the king after a single delay, without the phases of his slower
 * skills. The routine Strike does it all: it starts the clip, marks the box, waits, and then
 * checks for hits.
 */
#include "game/bosses/skeleton_king/fast_heavy_strike.h"

#include "engine/base/log.h"
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

bool FastHeavyStrike::CoolsDown() const { return IsKingAwake(*this) && BaseSimpleMonsterSkill::CoolsDown(); }

void FastHeavyStrike::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(Strike());
}

Routine FastHeavyStrike::Strike() {
  const float length = skillData.value().projectileRange, radius = skillData->damageRadius;
  KingOf(*this).FastHeavyStrikeAttack();
  mark = AOEIndicatorHelper::InstantiateAOEIndicator(*node, AOEIndicatorType::BOX, radius, length, delayAttackFrame);
  co_await Seconds(delayAttackFrame);
  // Takes half sizes around a centre half a length ahead: a length of 6 is centred at 3 and
  // reaches from 0 to 6 metres.
  BoxCheck(node->Position() + node->Forward() * (length / 2) + up * 0.5f, {radius, 1, length / 2});
  if (cameraShakeEvent) cameraShakeEvent->Raise();
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
  // The blow can cost him his own life, and a dead king must not return to idle.
  if (!monster->IsDead()) ReturnIdleAfterSkill();
}

void FastHeavyStrike::ShowImpactVFX(Vec3 position) {
  if (!impactVFX) return LogError("Missing impact vfx");
  VFXPoolManager::SpawnVFXSafe(impactVFX, position);
}

void FastHeavyStrike::PutAway() {
  // A strike that is cut short would otherwise leave its mark on the ground.
  if (mark) mark->Destroy();
}

}  // namespace Varnholt
