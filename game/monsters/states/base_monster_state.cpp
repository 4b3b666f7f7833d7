/*
 * Gives a state the monster it acts on, until CleanUp drops it.
 */
#include "game/monsters/states/base_monster_state.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void BaseMonsterState::SetMonster(BaseMonster* owner) { monster = owner; }

}  // namespace Varnholt
