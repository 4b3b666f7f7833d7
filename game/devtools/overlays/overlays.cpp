#include "game/devtools/overlays/overlays.h"

#include "engine/graphics/window.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/hits.h"
#include "game/data/saves/core_data.h"
#include "game/devtools/overlays/marketing_help.h"

namespace Varnholt {

constexpr int orderOfTools = 34500;

/// By one of the tools' windows, or by whatever lies above those.
static bool IsScreenCovered() {
  const Graphic* front = FrontAt(Vec2(Window::Size()) / 2.0f);
  const Canvas* canvas = front ? Canvas::Of(*front->node) : nullptr;
  return canvas && canvas->Order().value_or(0) >= orderOfTools;
}

static bool Look() {
  if (!CoreData::Exists() || !CoreData::Instance()->globalData.isDebug) return false;
  return !(MarketingHelp::instance && MarketingHelp::instance->hideUI) && !IsScreenCovered();
}

/// All of them ask in each frame.
struct LastLook {
  int frame = -1;
  bool areShown = false;
};
static Static<LastLook> last;

bool AreOverlaysShown() {
  if (std::exchange(last->frame, Time::FrameCount()) != Time::FrameCount()) last->areShown = Look();
  return last->areShown;
}

}  // namespace Varnholt
