/*
 * Shows one theme's name and picture, and on a tap dresses the island in it and writes its id to
 * the profile to be synced.
 */
#include "game/map/themes/theme_card_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/helpers/extensions.h"
#include "game/core/texts/localization_manager.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

void ThemeCardUI::OnWake() {
  // Locked until Init reaches its end, so that a tap can't run Select before _id is set.
  selectBtn->SetInteractable(false);
  selectBtn->clicked.Add(this, &ThemeCardUI::Select);
}

Task<> ThemeCardUI::Init(const ThemeData& data, bool selected) {
  _id = data.id;
  nameTxt->SetText(Localized(data.name));
  const Ref<Sprite> picture = co_await Extensions::LoadIcon(data.icon);
  // The card may have been destroyed while the icon was loading.
  if (!IsAlive()) co_return;
  themeIcon->SetSprite(picture);
  selectBtn->SetInteractable(!selected);
}

void ThemeCardUI::Select() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  PvPMapManager::Instance()->SelectTheme(_id, true);
  app.profile->themeId = _id;
  app.MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  app.SyncChangedData();
}

}  // namespace Varnholt
