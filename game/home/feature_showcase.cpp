/*
 * Hands the tutorial canvas a new feature to present, and wraps the caller's callbacks so that the
 * reports and the tutorial step go with them.
 */
#include "game/home/feature_showcase.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

static void ReportOnce(const std::vector<const char*>& events) {
  for (const char* event : events) CoreAnalytic::SafeLogEvent(true, event);
}

std::string FeatureShowcase::NameOf(const std::string& feature) { return Localized("FEATURE_" + feature); }

void FeatureShowcase::Show() const {
  ReportOnce(startEvents);
  // Both lambdas copy what they need instead of holding the showcase, which may be gone by the
  // time the button is tapped.
  auto popped = [run = onPop, events = popEvents] { run(), ReportOnce(events); };
  auto tapped = [run = onTap, events = tapEvents, feature = feature] {
    // Stored before the event is posted, so that listeners who read the step find the new one.
    PlayerPrefsData::SetFtueStep(feature, 1);
    EventDispatcher::PostEvent(EventID::LoadNotify);
    run();
    ReportOnce(events);
  };
  TutorialCanvas::ShowNewFeature(icon, scale, NameOf(feature), *button, onArrival, {button.Get(), popped},
                                 {button.Get(), tapped});
}

}  // namespace Varnholt
