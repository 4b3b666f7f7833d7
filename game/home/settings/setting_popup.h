#pragma once
#include "game/core/popups/popup_ui.h"
#include "game/data/saves/global_data.h"

namespace Engine {
class Animator;
class Button;
class Label;
class Toggle;
}  // namespace Engine

namespace Qov {
struct IRegisterResponse;
}

namespace Varnholt {

class QualityButton;

/// What the player can choose: sound, music, language, how well the game is drawn, and the account that keeps their
/// progress. Everything holds at once and for good.
class SettingPopup : public PopupUI<SettingPopup> {
public:
  void OnStart() override;
  void OnEnable() override;

private:
  void LoadData();
  void LoadSound(bool isOn);
  void LoadMusic(bool isOn);
  void SoundClick();
  void MusicClick();
  void HandleClickBtnQuality(int index);
  void SwitchUltimateBanner(bool isOn);
  void ShowVersion();

  // The account: setting_account.cpp
  void ListenToAccountButtons();
  void HandleClickBtnLinkGoogle();
  void HandleClickBtnLinkFacebook();
  Task<> Link(LoginMethod method);
  void HandleLinkAccountResult(const Qov::IRegisterResponse& linkResult);
  /// The account belongs to another player, of whom `dict` tells.
  void ShowOverrideMesssage(const Map<std::string, std::string>& dict);
  Task<> HandleConfirmLink();
  void HandleClickBtnUnlink();
  void HandleLoginChange();
  void ShowConfirmLogoutPopup();
  void HandleConfirmLogout();
  void ShowMessage(const std::string& text, const Ref<Button>& confirm);
  void CloseMessagePopup();

  Ref<Button> btnClose, btnSound, btnMusic;
  Ref<Animator> btnSoundAnimator, btnMusicAnimator;
  std::vector<Ref<QualityButton>> qualityButtons;  // the best level first
  Ref<Label> txtVersion;
  Ref<Toggle> toggleUltimateBanner;
  Ref<Button> btnLoginGoogle, btnLoginFacebook, btnUnlink, btnLogout;
  Ref<Node> notLinked, linked;  // what is said about the account
  Ref<Node> messageContainer;
  Ref<Label> txtMessage;
  Ref<Button> btnConfirmLogout, btnConfirmLink, btnCancel, btnCloseMsg;
  FIELDS(SettingPopup, btnClose, btnSound, btnMusic, btnSoundAnimator, btnMusicAnimator, qualityButtons, txtVersion,
         toggleUltimateBanner, btnLoginGoogle, btnLoginFacebook, btnUnlink, btnLogout, notLinked, linked,
         messageContainer, txtMessage, btnConfirmLogout, btnConfirmLink, btnCancel, btnCloseMsg)

  Ref<QualityButton> _curQualityButton;
  bool isLinkAccountFlow = false;  // the player is asked whether to change over to another account, or has said yes
  LoginMethod loginMethod = LoginMethod::Local;  // of the last link
};

}  // namespace Varnholt
