#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/texts/localization_manager.h"
#include "tests/drivers/steps.h"

using namespace Varnholt;

static const StepForm offerStep("offer N picks", "the battle offers so many cards, and gives a level for each",
                                [](Testbed&, const Step& step) {
                                  if (!BattleUIManager::instance) throw Problem("there is no battle");
                                  BattleUIManager::instance->ShowChooseMultipleSkill(int(step.numbers[0]), false);
                                });

static const StepForm languageStep("language NAME", "a column of the text table: EN, German, Russian",
                                   [](Testbed&, const Step& step) {
                                     LocalizationManager& texts = *LocalizationManager::instance;
                                     texts.LoadDictionary(step.texts[0]);
                                     if (texts.CurLangID() != step.texts[0]) throw Problem("there is no such language");
                                   });
