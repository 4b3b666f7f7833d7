/*
 * Holds new minions in their pending state, then sends them at the squad after a short delay.
 */
#include "game/bosses/kabone/ka_bone_summon.h"

#include "game/monsters/kaboones/ka_boooone_monster.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

void KaBoneSummon::Configure(const Value& params) {
  BaseSummonSkill::Configure(params);
  numSummon = SkillConfigExtensions::NumSummon(params);
}

void KaBoneSummon::OnSummoned(const std::vector<Ref<BaseMonster>>& minions) {
  // The boss may have died during the summoning, and its minions must not outlive it.
  if (monster->IsDead()) return KillAllSummonedMonsters();
  for (const Ref<BaseMonster>& minion : minions) minion->ChangeState(minion->pendingCommandState.Get());
  SendOff(minions);
}

/// Whoever is no bomber attacks as it can.
Task<> KaBoneSummon::SendOff(std::vector<Ref<BaseMonster>> minions) {
  // The list is held by value because this wait outlasts the call from OnSummoned. Minions can die
  // or vanish meanwhile, hence the check on each below.
  if (!co_await DelayIfAlive(delayCommand)) co_return;
  for (const Ref<BaseMonster>& minion : minions) {
    if (!minion || minion->IsDead()) continue;
    if (auto* bomber = minion->Get<KaBoooneMonster>())
      bomber->ForceFollowTargetImmediately();
    else
      minion->ForceFollowCharacter();
  }
}

}  // namespace Varnholt
