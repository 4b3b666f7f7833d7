/*
 * Clears the monster's answersKeys on waking and from then on calls AnswerDeveloperKeys itself in
 * each frame.
 */
#include "game/devtools/overlays/monster_debug_component.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void MonsterDebugComponent::OnWake() {
  Monster = Get<BaseMonster>();
  Monster->answersKeys = false;
}

void MonsterDebugComponent::OnFrame() { Monster->AnswerDeveloperKeys(); }

}  // namespace Varnholt
