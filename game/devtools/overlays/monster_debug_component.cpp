#include "game/devtools/overlays/monster_debug_component.h"

#include "engine/input/keys.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

void MonsterDebugComponent::OnWake() {
  Monster = Get<BaseMonster>();
  Monster->answersKeys = false;
}

void MonsterDebugComponent::OnFrame() {
  if (WasKeyPressed(Key::C)) {
    Monster->isManualControl = !Monster->isManualControl;
    Monster->ChangeState(Monster->idleState.Get());
  }
  if (WasKeyPressed(Key::Q)) Monster->ChangeToDead(DeathType::Normal);
}

}  // namespace Varnholt
