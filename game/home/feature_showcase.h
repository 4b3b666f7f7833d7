#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// Presents a feature that has just opened: its icon flies to the button that leads there from now on, and a hand waits
/// for the tap, which is the first step of the feature's tutorial.
struct FeatureShowcase {
  const char* feature;  // as its steps are kept
  AssetId<Sprite> icon;
  float scale = 1;
  Ref<Button> button;
  // Reported once on a device.
  std::vector<const char*> startEvents, popEvents, tapEvents;
  // When the icon has arrived, when the button has popped, and before the tap does what the button does.
  Callback<> onArrival, onPop, onTap;

  void Show() const;
  static std::string NameOf(const std::string& feature);
};

}  // namespace Varnholt
