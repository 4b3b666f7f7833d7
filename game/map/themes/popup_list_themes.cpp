/*
 * Makes a card for each known theme in the player's profile, once, at the start. Hiding only
 * switches the node off, so the cards stay for the next Show. It also turns the build map's button
 * group back on.
 */
#include "game/map/themes/popup_list_themes.h"

#include "engine/base/log.h"
#include "game/backend/qov_app.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/theme_card_ui.h"

namespace Varnholt {

void PopupListThemes::OnStart() {
  BasePopup::OnStart();
  for (int id : Qov::QovApp::Instance().profile->themeIds)
    if (const ThemeData* theme = PvPMapManager::Instance()->GetThemeData(id))
      Copy(*cardPrefab->node, content.Get())->Get<ThemeCardUI>()->Init(*theme, false);
    else
      LogError("the player owns an unknown theme: " + std::to_string(id));
}

void PopupListThemes::Hide() {
  node->SetActive(false);
  BuildMapUI::instance->ToggleButtonGroup(true);
}

}  // namespace Varnholt
