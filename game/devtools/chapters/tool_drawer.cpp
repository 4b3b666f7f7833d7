/*
 * Decides on each frame whether the opener shows. A clean picture only makes it transparent and
 * leaves it active, so it can still take the tap that brings the tools' overlay back.
 */
#include "game/devtools/chapters/tool_drawer.h"

#include "engine/ui/graphic.h"
#include "game/devtools/overlays/marketing_help.h"
#include "game/devtools/overlays/overlays.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

void ToolDrawer::Open() { IsPictureClean() ? MarketingHelp::instance->ToogleUI() : window->SetActive(true); }

void ToolDrawer::OnFrame() {
  opener->node->SetActive(IsDeveloperMode() && !TutorialCanvas::IsHandShown());
  opener->SetAlpha(IsPictureClean() ? 0 : 1);
}

}  // namespace Varnholt
