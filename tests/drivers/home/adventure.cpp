// How far the player has come in the campaign, and the log of it.
#include "game/backend/qov_app.h"
#include "game/core/events/event_dispatcher.h"
#include "game/home/home_ui.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

// Moves the progress in the profile; no battle is entered.
static const StepForm winStagesStep("win N stages", "of the campaign, one after the other, without a fight",
                                    [](Testbed&, const Step& step) {
                                      VnUserProfile& profile = *Qov::QovApp::Instance().profile;
                                      // Stages are counted by one running index, which LoadIndex
                                      // turns back into a chapter and a stage: from index 12,
                                      // three wins reach 15.
                                      const int next = profile.HighestRpgIndex().index + int(step.numbers[0]);
                                      const RpgIndex reached = RpgIndex::LoadIndex(next);
                                      profile.UpdateRpg(reached.chapter, reached.stage);
                                      profile.UpdateTouchedRpg(reached.chapter, reached.stage);
                                      // Comes last, so that whoever listens finds both values
                                      // already changed.
                                      EventDispatcher::PostEvent(EventID::LoadNotify);
                                    });

static const StepForm pagesStep("open adventure-pages", "over the home screen", [](Testbed&, const Step&) {
  // Hides what the home screen shows before the pages open over it. The step doesn't wait for
  // them, so a script has to.
  HomeUI::Instance()->HideContent();
  HomeUI::OpenOver("adventure_pages").Forget();
});

}  // namespace Varnholt
