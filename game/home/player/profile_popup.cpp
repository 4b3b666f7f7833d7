/*
 * Runs the profile window. OnEnable fills it with the player's name, id and pictures; a tap on a
 * picture changes the profile at once, while a typed name waits for Close. Close then takes the
 * name and the marked picture, syncs the profile and tells the listeners. A developer's run adds a
 * debug tab, which stays hidden until enough taps, or the player's status, open it.
 */
#include "game/home/player/profile_popup.h"

#include "engine/app/platform.h"
#include "engine/assets/asset.h"
#include "engine/base/developer_run.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/sprite_data_manager.h"
#include "game/devtools/hooks.h"
#include "game/home/player/item_avatar_ui.h"
#include "game/home/player/player_name.h"

namespace Varnholt {

using Qov::PlayerFeatureStatus;
using Qov::QovApp;

constexpr int tapsForDebugTab = 10;

void ProfilePopup::OnStart() {
  btnClose->clicked.Add(this, [this] { Close(); });
  if (IsDeveloperRun()) AddDebugTab();
  ListenToLinks();
  // Undoes the lock that OnEnable puts on scrolling.
  onDone = [this] { avatarScrollRect->SetEnabled(true); };
}

void ProfilePopup::OnEnable() {
  PopupUI::OnEnable();
  LoadData();
  avatarScrollRect->SetEnabled(false);
  parentListAvatar->SetAnchoredPosition({0, 0});
  // Null unless OnStart has added it, which happens only in a developer's run.
  if (debugTab) debugTab->SetActive(false);
  // Taps from an earlier opening don't count towards the ten.
  countClick = 0;
  CoreAnalytic::SafeLogEvent(false, EventName::profile_scene_appear);
}

void ProfilePopup::ListenToLinks() {
  struct {
    const Ref<Button>& button;
    // Points to the member and not to its text, so that each tap opens the address the config
    // holds by then.
    std::string Qov::RemoteConfigData::* address;
    const char* event;
  } links[] = {{btnDiscord, &Qov::RemoteConfigData::discordLink, EventName::bc_discord_click},
               {btnSupport, &Qov::RemoteConfigData::supportLink, EventName::bc_support_click},
               {btnPolicy, &Qov::RemoteConfigData::privacyPolicy, EventName::bc_policy_click},
               {btnTerms, &Qov::RemoteConfigData::termOfService, EventName::bc_terms_click}};
  // The lambdas copy the address and the event, because `links` is gone by the time of a tap.
  for (const auto& link : links)
    link.button->clicked.Add(this, [address = link.address, event = link.event] {
      Device::OpenAddress(Qov::RemoteConfigSDK::Values().*address);
      CoreAnalytic::SafeLogEvent(false, event);
    });
}

void ProfilePopup::LoadData() {
  const QovApp& app = QovApp::Instance();
  inputName->SetText(PlayerName::Own());
  labelUserId->SetText(app.isLoggedIn ? Localized("SETTINGS_PLAYER_ID", {app.id}) : "");  // else it opens the account
  for (Node* old : parentListAvatar->node->Children()) Destroy(old);
  // The item it pointed to is being destroyed. It stays empty if none of the listed pictures is
  // the player's.
  oldItem = {};
  for (int id : SpriteDataManager::Instance()->GetListAvatarID()) {
    ItemAvatarUI* item = Copy(itemAvatar, parentListAvatar->node);
    item->SetData(id, this);
    if (id == app.AvatarId()) oldItem = item;
  }
}

// Called after the new item has written its id to the profile, so the old one loses its mark when
// it reloads. A second tap on the same item leaves it marked.
void ProfilePopup::OnClickAvatar(ItemAvatarUI* newItem) {
  if (oldItem) {
    oldItem->ReloadData();
    CoreAnalytic::SafeLogEvent(false, EventName::avatar_edit_success, {{EventParam::avatar_id, oldItem->Id()}});
  }
  oldItem = newItem;
}

void ProfilePopup::Close() {
  PopupUI::Close();
  QovApp& app = QovApp::Instance();
  // Name and picture must be in the profile before it is marked as changed and synced, or they
  // would miss this sync.
  TakeName();
  // With no picture marked, the profile keeps the one it has.
  if (oldItem) app.profile->avatarId = oldItem->Id();
  app.MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
  app.SyncChangedData();
  EventDispatcher::PostEvent(EventID::ChangeProfile, this);
}

void ProfilePopup::TakeName() {
  const std::string typed = PlayerName::Of(inputName->Text());
  // A name left as shown is not saved: for a newcomer that is only the word for a hero in their
  // language, which would otherwise become their real name. IsAllowed stands last because it may
  // open a message.
  if (typed.empty() || typed == PlayerName::Own() || !PlayerName::IsAllowed(typed)) return;
  QovApp::Instance().profile->nickName = typed;
  EventDispatcher::PostEvent(EventID::UpdateProfile, this);
  CoreAnalytic::SafeLogEvent(false, EventName::edit_username_success);
}

void ProfilePopup::LogEventClickChangeName() { CoreAnalytic::SafeLogEvent(false, EventName::bc_edit_username_click); }

// ---- for developers

void ProfilePopup::AddDebugTab() {
  // The tab is placed beside the line with the id, the unseen button inside it.
  Node* idLine = labelUserId->node->Parent();
  debugTab = Copy(GetAsset<Node>("devtools/debug_tab"), idLine->Parent());
  Node* unseen = Copy(GetAsset<Node>("devtools/unseen_button"), idLine);
  unseen->Get<Button>()->clicked.Add(this, &ProfilePopup::EnableDebugTab);
}

void ProfilePopup::EnableDebugTab() {
  // With isEnableDebug on, the tenth tap since opening and those after it pass. With it off, taps
  // are not counted and the Admin flag alone decides.
  const bool isAllowed = Qov::RemoteConfigSDK::Values().isEnableDebug
                             ? ++countClick >= tapsForDebugTab
                             : int64_t(QovApp::Instance().playerFeatureStatus) & int64_t(PlayerFeatureStatus::Admin);
  if (isAllowed) debugTab->SetActive(true);
}

void ProfilePopup::EnableDebug() {
  SwitchDebug(true);
  DevTools::ShowFps();
}

void ProfilePopup::DisableDebug() { SwitchDebug(false); }

void ProfilePopup::SwitchDebug(bool isOn) {
  CoreData::Instance()->globalData.isDebug = isOn;
  // Saved at once, so that the choice doesn't depend on a later save.
  CoreData::Instance()->SaveAllData();
  DevTools::ShowOnBtn(isOn);
  // The count of taps stays, so after ten of them one more brings the tab back while the popup is
  // open.
  debugTab->SetActive(false);
}

}  // namespace Varnholt
