#include "game/home/player/rename_popup.h"

#include "engine/ui/controls/input_field.h"
#include "game/backend/qov_app.h"
#include "game/core/events/event_dispatcher.h"

namespace Varnholt {

using Qov::QovApp;

void RenamePopup::Show(Callback<> done) {
  cb = std::move(done);
  node->SetActive(true);
}

void RenamePopup::OnStart() {
  setNameButton->clicked.Add(this, &RenamePopup::OnBtnSetNameClick);
  if (auto profile = QovApp::Instance().profile) inputName->SetText(profile->nickName.value_or(""));
}

void RenamePopup::OnFrame() { setNameButton->SetInteractable(!inputName->Text().empty()); }

void RenamePopup::OnBtnSetNameClick() {
  if (auto profile = QovApp::Instance().profile) {
    profile->nickName = inputName->Text();
    QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Profile, true);
    EventDispatcher::PostEvent(EventID::UpdateProfile, this);
  }
  Close();
  std::exchange(cb, nullptr)();
}

}  // namespace Varnholt
