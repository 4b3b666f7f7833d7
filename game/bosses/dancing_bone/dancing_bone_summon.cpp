/*
 * Holds the summon back while enough minions live, stops its cooldown during the dance, and kills
 * minions who arrive after the boss's death.
 */
#include "game/bosses/dancing_bone/dancing_bone_summon.h"

#include "game/bosses/dancing_bone/dancing_buff.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr int enoughMinions = 7;

bool DancingBoneSummon::IsSkillReady() const {
  // Empty and dead entries don't count: of nine with three dead, six live, and more may be called.
  const auto living = std::ranges::count_if(listSpawn, [](const auto& minion) { return minion && !minion->IsDead(); });
  return living < enoughMinions && BaseSummonSkill::IsSkillReady();
}

bool DancingBoneSummon::CoolsDown() const { return !dancingBuff->isDancing && BaseSummonSkill::CoolsDown(); }

/// Who comes too late falls with her, too.
void DancingBoneSummon::OnSummoned(const std::vector<Ref<BaseMonster>>&) {
  if (monster->IsDead()) KillAllSummonedMonsters();
}

}  // namespace Varnholt
