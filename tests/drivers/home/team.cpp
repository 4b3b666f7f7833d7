// Who stands in the three slots of the heroes' tab.
#include "game/data/tables/cache_game_configs.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "tests/drivers/steps.h"

namespace Varnholt {

// Goes through the slots up to and including lockedIndex. A hero id of 0 or less is an empty slot
// and is not looked up in the tables.
static std::string ShownTeam() {
  std::string names;
  for (int slot = 0; slot <= BattleSlotUI::lockedIndex; ++slot) {
    const int heroId = HeroManagementUI::instance->Slot(slot)->HeroId();
    names += (slot > 0 ? ", " : "") + (heroId > 0 ? CacheGameConfigs::Get().FindCharacter(heroId)->name : "nobody");
  }
  return names;
}

static const StepForm teamStep("team is NAMES",
                               "in the slots of the heroes' tab, as in `team is Lunar, nobody, Arthur`",
                               [](Testbed&, const Step& step) {
                                 // Compared letter by letter, so order and spaces count and empty
                                 // slots must be named: `Lunar, Arthur` fails where `nobody`
                                 // stands between them.
                                 if (const std::string shown = ShownTeam(); shown != step.texts[0])
                                   throw Problem("it is " + shown);
                               });

}  // namespace Varnholt
