/*
 * Runs the dance as one routine. After a first delay, the dancers of a wave are summoned one by
 * one, buffed, and sent leaping to points around the squad; after the last wave the closing clip
 * plays and the skill ends. isDancing holds from UseSkill until PutAway or a reset, and
 * DancingBoneSummon reads it.
 */
#include "game/bosses/dancing_bone/dancing_buff.h"

#include "game/bosses/dancing_bone/dancing_bone_boss.h"
#include "game/bosses/dancing_bone/dancing_bone_boss_animation_controller.h"
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/reactions/monster_buff_component.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/skills/summon_helper.h"

namespace Varnholt {

void DancingBuff::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  numMonsterEachWave = SkillConfigExtensions::NumSummon(params);
}

void DancingBuff::ResetForReuse() {
  BaseSimpleMonsterSkill::ResetForReuse();
  isDancing = false;
}

void DancingBuff::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  isDancing = true;
  DancerClipsOf(*monster).PlayDancingBuff();
  Show(buffVFX, true);
  monster->buffComponent->BuffDancingShield(buffShield, dancingTime, buffSpeed);
  StartRoutine(Dance());
}

Routine DancingBuff::Dance() {
  co_await Seconds(delayStartSummon);
  for (int i = 0; i < waveSummon; ++i) {
    // A fresh list for each wave, so that earlier dancers aren't buffed and sent off again.
    Dancers wave;
    co_await Call(wave);
    co_await Seconds(delayToJump);
    LeapAroundSquad(wave);
    co_await Seconds(waveInterval);
  }
  co_await Seconds(DancerClipsOf(*monster).PlayDancingBuffEnd());
  // Comes before the rest, so that the dance no longer holds back the summon's cooldown during it.
  PutAway();
  ReturnIdleDelay(delayReturnIdleAfterSkill);
}

// ---- a wave

Routine DancingBuff::Call(Dancers& wave) {
  for (int i = 0; i < numMonsterEachWave && SummonHelper::instance; ++i) {
    const Ref<BaseMonster> dancer =
        co_await SummonHelper::instance->SummonSingleMinion(PlaceInWave(i), minionId, monster->level);
    // The first failure ends the call, and the wave goes on with those who came.
    if (!dancer) co_return;
    dancer->node->SetLocalScale(customMinionScale);
    wave.push_back(dancer);
  }
}

/// From its right side round behind its back.
Vec3 DancingBuff::PlaceInWave(int number) const {
  // Six dancers give a step of 30, so they stand at -90, -120 and so on to -240 degrees. Call's
  // loop doesn't get here with a count of zero, which would divide by zero.
  const int step = 180 / numMonsterEachWave;  // in whole degrees
  return node->Position() + TurnAbout(up, float(-90 - number * step)) * node->Forward() * summonRadius;
}

void DancingBuff::LeapAroundSquad(const Dancers& wave) {
  // Counts the whole wave, so that places[i] belongs to wave[i]; a dancer who has died leaves a
  // gap in the ring.
  const std::vector<Vec3> places =
      SummonHelper::ListPointsAroundTarget(SquadPosition(), jumpAroundTargetRadius, int(wave.size()));
  for (size_t i = 0; i < wave.size(); ++i) {
    if (!wave[i] || wave[i]->IsDead()) continue;
    wave[i]->buffComponent->BuffDancingAura(minionBuffShield, buffSpeed, buffatkAmount);
    Leap(*wave[i], places[i]);
  }
}

/// Nothing hurts it until it stands again.
void DancingBuff::Leap(BaseMonster& dancer, Vec3 place) const {
  if (dancer.IsInAttackState() || glm::distance(dancer.Position(), place) <= minDistanceToJump) return;
  const JumpController& ofBoss = *monster->Get<JumpController>();
  if (auto* melee = dynamic_cast<MeleeMonster*>(&dancer)) melee->SetDataJump(ofBoss, ofBoss.jumpAOEWarning);
  dancer.Jump(place, true);
  const auto* legs = dancer.Get<JumpController>();
  // Asked after the jump, so that a dancer whose jump didn't start isn't left immortal.
  dancer.isImmortal = legs && legs->IsUnderWay();
}

void DancingBuff::PutAway() {
  isDancing = false;
  Show(buffVFX, false);
}

}  // namespace Varnholt
