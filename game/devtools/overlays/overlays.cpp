/*
 * Decides whether overlays may draw; without CoreData developer mode counts as off, and without
 * MarketingHelp the picture counts as not clean.
 */
#include "game/devtools/overlays/overlays.h"

#include "game/data/saves/core_data.h"
#include "game/devtools/overlays/marketing_help.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

bool IsDeveloperMode() { return CoreData::Exists() && CoreData::Instance()->globalData.isDebug; }
bool IsPictureClean() { return MarketingHelp::instance && MarketingHelp::instance->hideUI; }
bool AreOverlaysShown() { return IsDeveloperMode() && !IsPictureClean() && !TutorialCanvas::IsHandShown(); }

}  // namespace Varnholt
