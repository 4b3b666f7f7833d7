/*
 * One picture in the profile's list: a tap makes it the player's at once, then lets the popup take
 * the mark off the one before.
 */
#include "game/home/player/item_avatar_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "game/backend/qov_app.h"
#include "game/data/sprite_data_manager.h"
#include "game/home/player/profile_popup.h"

namespace Varnholt {

using Qov::QovApp;

void ItemAvatarUI::OnStart() { Get<Button>()->clicked.Add(this, &ItemAvatarUI::OnClicked); }

void ItemAvatarUI::SetData(int avatarId, ProfilePopup* owner) {
  id = avatarId;
  popup = owner;
  avatar->SetSprite(SpriteDataManager::Instance()->GetAvatarPlayer(id));
  ReloadData();
}

void ItemAvatarUI::ReloadData() { tagSelected->SetActive(id == QovApp::Instance().AvatarId()); }

void ItemAvatarUI::OnClicked() {
  if (popup->IsClosing()) return;  // it has already told everybody
  // Comes first, because both this item and the old one decide by the player's current picture
  // whether they are marked.
  QovApp::Instance().profile->avatarId = id;
  ReloadData();
  popup->OnClickAvatar(this);
}

}  // namespace Varnholt
