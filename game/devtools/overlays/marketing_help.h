#pragma once
#include "engine/base/map.h"
#include "engine/events/shared.h"
#include "game/core/singleton.h"

namespace Engine {
class Graphic;
}

namespace Varnholt {

/// Capture mode: takes what covers the picture away, and brings it back as it was.
class MarketingHelp : public FastSingleton<MarketingHelp> {
public:
  bool hideUI = false;

  /// Into capture mode, or out of it.
  void ToogleUI();
  void HideAllUI();
  void ShowAllUI();
  // Around each time the interface is set up anew.
  void PoseUI() { ShowAllUI(); }
  void OnPoseUIComplete();

  void OnStart() override;

private:
  // By their names, wherever those are: whoever goes on working becomes transparent, the others go.
  std::vector<std::string> requiredTransparentUIs, requiredDeactiveUIs;
  Ref<GameEvent> onUiSetupStart, onUiSetupComplete;
  FIELDS(MarketingHelp, requiredTransparentUIs, requiredDeactiveUIs, onUiSetupStart, onUiSetupComplete)

  Map<Ref<Graphic>, Color> cacheRequiredTransparentUIColors;
  Map<Ref<Node>, bool> cacheRequiredDeactiveUIEnables;
};

}  // namespace Varnholt
