/*
 * Calls minions to the boss in a timed sequence: opening animation, spawn, a pause, closing
 * animation. The boss holds the list of its minions. This skill adds to it after a spawn, and a
 * minion's death takes it out again, so the length of that list decides both whether the skill is
 * ready and how many are missing.
 */
#include "game/bosses/chopping_bone/chopping_summon_skill.h"

#include "engine/random/random.h"
#include "game/bosses/chopping_bone/chopping_bone_boss.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/skills/summon_helper.h"

namespace Varnholt {

void ChoppingSummonSkill::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  maxNumSummon = SkillConfigExtensions::NumSummon(params);
}

int ChoppingSummonSkill::MinionCount() const { return int(ChoppingBoneBossOf(*this).ListSpawn().size()); }

bool ChoppingSummonSkill::IsSkillReady() const {
  return MinionCount() < skillData->unitSpawnMaxNo && BaseSimpleMonsterSkill::IsSkillReady();
}

void ChoppingSummonSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(SummonWhatIsMissing());
}

Routine ChoppingSummonSkill::SummonWhatIsMissing() {
  // With `maxNumSummon` at 5 and two minions in the list, three are called.
  co_await Summon(maxNumSummon - MinionCount());
  ReturnIdleAfterSkill();
}

Routine ChoppingSummonSkill::SummonForBoneLeap(int customAmount) {
  ResetCooldown();
  // No return to idle here, because the skill that awaits this one is still at work.
  co_await Summon(customAmount);
}

Routine ChoppingSummonSkill::Summon(int amount) {
  ChoppingBoneBoss& boss = ChoppingBoneBossOf(*this);
  boss.PlayChoppingSummon();
  co_await Seconds(timeSummonFrame);
  co_await SummonAsync(amount);
  co_await Seconds(timeSummonLoopAnim);
  co_await Seconds(boss.PlayChoppingSummonEnd());
}

/// A minion leaves the list when it dies: its body may be somebody else's before the next use.
Task<> ChoppingSummonSkill::SummonAsync(int amount) {
  const std::vector<int>& ids = skillData->unitSpawnIds;
  if (!SummonHelper::instance || ids.empty()) co_return;
  const int life = monster->LifeNumber();
  // Minions can outlive the skill, hence the test of the reference at each death.
  SummonHelper::OnDie onDie = [skill = Ref<ChoppingSummonSkill>(this)](BaseMonster& minion) {
    if (skill) skill->OnEnemyDie(minion);
  };
  const SummonHelper::Minions minions =
      co_await SummonHelper::instance->SummonMinion(node->Position(), ids[engineRandom.Below(int(ids.size()))],
                                                    monster->level, amount, skillData->ConvertDamageRadius(), onDie);
  // The boss may have died or begun another life during the spawn; these minions must not enter
  // the list of that new life.
  if (!IsAlive() || monster->LifeNumber() != life) co_return;
  auto& all = ChoppingBoneBossOf(*this).ListSpawn();
  all.insert(all.end(), minions.begin(), minions.end());
}

void ChoppingSummonSkill::OnEnemyDie(BaseMonster& minion) {
  std::erase(ChoppingBoneBossOf(*this).ListSpawn(), &minion);
}

}  // namespace Varnholt
