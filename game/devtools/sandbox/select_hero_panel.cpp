/*
 * Connects developer buttons with heroes. Two of the components toggle a hero in the squad through
 * the cheat UI and share one helper for it; the third only writes the typed level to the log.
 */
#include "game/devtools/sandbox/select_hero_panel.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/input_field.h"
#include "game/devtools/sandbox/cheat_mode_manager.h"
#include "game/devtools/sandbox/cheat_mode_ui.h"

namespace Varnholt {

static void ToggleAtClick(Component& panel, Button& button, int heroId) {
  // The UI is looked up at the click, because the manager makes it in its own start, which may
  // come later than this one.
  button.clicked.Add(&panel, [heroId] { CheatModeManager::Instance()->GetCheatModeUI()->ToggleHero(heroId); });
}

void SelectHeroPanel::OnStart() {
  int heroId = 0;
  // Ids count from 1 in the order of the list, so moving a button in it changes its hero.
  for (const Ref<Button>& button : heroButtons) ToggleAtClick(*this, *button, ++heroId);
}

void CheatHeroButton::OnStart() { ToggleAtClick(*this, *button, heroId); }

void SelectHeroButton::OnStart() { setHeroLevelButton->clicked.Add(this, &SelectHeroButton::SetHeroLevel); }

void SelectHeroButton::SetHeroLevel() {
  // Text that is no number is logged as level 1.
  Log(Format("Hero {0}: level {1}", {hero, ParseInteger(inputLevel->Text()).value_or(1)}));
}

}  // namespace Varnholt
