#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class PopupListBuildings;
class PopupListThemes;

/// The buttons of the island's editor, and the lists that they open.
class BuildMapUI : public FastSingleton<BuildMapUI> {
public:
  /// They stay hidden while a list is open.
  void ToggleButtonGroup(bool isShown);
  void RefreshCurrentTab();
  /// Tells that the player can't pay, and knows the way to where the shop has coins, or wood.
  static void ReportLackOfResources(bool isOfWood = false);

  void OnEnable() override;
  void OnStart() override;

private:
  void OnClickedBuildButton();
  void OnClickedDefenseLogsButton();
  void OnClickedThemeButton();

  Ref<Node> buttonGroup;
  Ref<Button> buildButton, themeBtn, defenseLogsButton;
  Ref<PopupListBuildings> popupListBuildings;
  Ref<PopupListThemes> popupListThemes;
  FIELDS(BuildMapUI, buttonGroup, buildButton, themeBtn, defenseLogsButton, popupListBuildings, popupListThemes)
};

}  // namespace Varnholt
