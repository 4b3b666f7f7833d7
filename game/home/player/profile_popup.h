#pragma once
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Button;
class InputField;
class Label;
class Rectangle;
class ScrollView;
}  // namespace Engine

namespace Varnholt {

class ItemAvatarUI;

/// Who plays here: name, picture, and ways to the people behind the game. What was changed holds everywhere once it
/// closes.
class ProfilePopup : public PopupUI<ProfilePopup> {
public:
  void OnClickAvatar(ItemAvatarUI* newItem);
  void Close() override;

  void OnStart() override;
  void OnEnable() override;

private:
  void LoadData();
  void ListenToLinks();
  void TakeName();
  void LogEventClickChangeName();
  void AddDebugTab();
  /// Counts the taps on a button that nobody sees.
  void EnableDebugTab();
  void EnableDebug();
  void DisableDebug();
  void SwitchDebug(bool isOn);

  Ref<ScrollView> avatarScrollRect;
  Ref<Rectangle> parentListAvatar;
  Ref<ItemAvatarUI> itemAvatar;  // the template
  Ref<InputField> inputName;
  Ref<Label> labelUserId;
  Ref<Button> btnClose, btnDiscord, btnSupport, btnPolicy, btnTerms;
  FIELDS(ProfilePopup, avatarScrollRect, parentListAvatar, itemAvatar, inputName, labelUserId, btnClose, btnDiscord,
         btnSupport, btnPolicy, btnTerms)
  METHODS(ProfilePopup, LogEventClickChangeName, EnableDebug, DisableDebug)

  Ref<ItemAvatarUI> oldItem;  // the one that is marked
  Ref<Node> debugTab;         // in a developer's run
  int countClick = 0;         // since it was opened
};

}  // namespace Varnholt
