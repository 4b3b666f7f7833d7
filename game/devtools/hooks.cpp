#include "game/devtools/hooks.h"

#include "game/devtools/cheat_mode_manager.h"

namespace Varnholt::DevTools {

void BeginChapter() {}
void ExportActions(const std::string& /*fileName*/) {}

void ShowOnBtn(bool /*show*/) {}

bool IsSandbox() { return CheatModeManager::Exists(); }
void LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& heroes) {
  if (IsSandbox()) CheatModeManager::Instance()->cheatModeUI->LoadListSkillHero(heroes);
}
void RefreshMenu() {}

}  // namespace Varnholt::DevTools
