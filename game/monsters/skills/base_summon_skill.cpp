/*
 * Calls minions to the monster's side a set time into the use and keeps a list of them. UseSkill
 * starts the animation and the timed Summon, which picks one kind and leaves the rest to
 * SummonAsync. Minions may arrive after the skill has ended, so SummonAsync checks that it still
 * serves the same life of the monster before it lists them.
 */
#include "game/monsters/skills/base_summon_skill.h"

#include "engine/random/random.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/skills/summon_helper.h"

namespace Varnholt {

void BaseSummonSkill::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  summonMonsterIds = SkillConfigExtensions::UnitsSpawnIdInt(params);
}

void BaseSummonSkill::ResetForReuse() {
  BaseSimpleMonsterSkill::ResetForReuse();
  listSpawn.clear();
}

void BaseSummonSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  monster->PlaySummonAnim();
  StartRoutine(Summon());
}

Routine BaseSummonSkill::Summon() {
  co_await Seconds(timeSummonFrame);
  // Not awaited, so the closing delay begins without waiting for the minions.
  SummonOneKind();
  ReturnIdleAfterSkill();
}

Task<> BaseSummonSkill::SummonOneKind() {
  Prune();
  // Without ids nothing is summoned, but the skill still ends normally.
  if (summonMonsterIds.empty()) co_return;
  // One draw serves the whole group: ids 3 and 7 give a group of either kind, never a mix.
  co_await SummonAsync(summonMonsterIds[engineRandom.Below(int(summonMonsterIds.size()))]);
}

/// A minion leaves the list when it dies: its body may be somebody else's before the next use.
Task<> BaseSummonSkill::SummonAsync(int id) {
  if (!SummonHelper::instance) co_return;
  const int life = monster->LifeNumber();
  // Holds a Ref and not a bare pointer, since a minion can outlive the skill that called it.
  SummonHelper::OnDie onDie = [skill = Ref<BaseSummonSkill>(this)](BaseMonster& minion) {
    if (skill) skill->OnEnemyDie(minion);
  };
  const SummonHelper::Minions minions = co_await SummonHelper::instance->SummonMinion(
      monster->Position(), PlaceToSummon(), id, monster->level, AmountToSummon(), summonRadius, onDie);
  // The wait may have outlasted the monster; a new life must not inherit these minions.
  if (!IsAlive() || monster->LifeNumber() != life) co_return;
  listSpawn.insert(listSpawn.end(), minions.begin(), minions.end());
  OnSummoned(minions);
}

void BaseSummonSkill::Prune() {
  std::erase_if(listSpawn, [](const Ref<BaseMonster>& minion) {
    return !minion || minion->IsDead() || !minion->node->IsActive();
  });
}

std::vector<Ref<BaseMonster>> BaseSummonSkill::ReleaseMinions() {
  Prune();
  // The caller takes over the minions, and the skill's own list is left empty.
  return std::exchange(listSpawn, {});
}

void BaseSummonSkill::KillAllSummonedMonsters(DeathType deathType) {
  // Goes through the released list, so a death that reports back through OnEnemyDie can't disturb
  // the loop by changing listSpawn.
  for (const Ref<BaseMonster>& minion : ReleaseMinions())
    if (minion) minion->ChangeToDead(deathType);
}

}  // namespace Varnholt
