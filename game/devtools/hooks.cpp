#include "game/devtools/hooks.h"

#include "game/devtools/cheat_mode_manager.h"

namespace Varnholt::DevTools {

void StartRound() {}
void StopRound() {}
void EndGame() {}

void ShowOnBtn(bool /*show*/) {}
void ShowFps() {}

bool IsSandbox() { return CheatModeManager::Exists(); }
void LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& heroes) {
  if (IsSandbox()) CheatModeManager::Instance()->cheatModeUI->LoadListSkillHero(heroes);
}
void RefreshMenu() {}

void Subscribe(BaseBuilding& /*building*/) {}
void Unsubscribe(BaseBuilding& /*building*/) {}

}  // namespace Varnholt::DevTools
