#include "game/devtools/chapters/tool_drawer.h"

#include "engine/ui/graphic.h"
#include "game/data/saves/core_data.h"
#include "game/devtools/overlays/marketing_help.h"

namespace Varnholt {

static bool IsPictureClean() { return MarketingHelp::instance && MarketingHelp::instance->hideUI; }

void ToolDrawer::Open() { IsPictureClean() ? MarketingHelp::instance->ToogleUI() : window->SetActive(true); }

void ToolDrawer::OnFrame() {
  const bool isCovered = newest && newest != this;
  opener->node->SetActive(!isCovered && CoreData::Instance()->globalData.isDebug);
  opener->SetAlpha(IsPictureClean() ? 0 : 1);
}

}  // namespace Varnholt
