// Maps that are played by their keys.
#include "tests/drivers/testbed.h"
#include "tests/trials/trial_stages.h"

namespace Varnholt {

// The keys stand between spaces, and the battle is entered at once.
static const StepForm stagesStep("stages KEYS",
                                 "the player's chapter consists of these maps, and its battle is entered",
                                 [](Testbed&, const Step& step) { TrialStages::Play(WordsOf(step.texts[0])); });

// Only stores the keys in TrialStages::wanted and enters nothing itself.
static const DriverOption stageOption("--stage", "KEY",
                                      "with --scene CampaignTest: that map, or several between commas",
                                      [](Testbed&, const std::string& value) {
                                        std::string keys = value;
                                        // WordsOf gets its words between spaces, as in the step
                                        // above: "a,b" becomes "a b" and gives two keys. The copy
                                        // is needed because `value` is const.
                                        std::ranges::replace(keys, ',', ' ');
                                        *TrialStages::wanted = WordsOf(keys);
                                      });

}  // namespace Varnholt
