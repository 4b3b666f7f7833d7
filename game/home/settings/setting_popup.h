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

class CreditPopup;
class QualityButton;

/// What the player has gone to follow, and is paid for on coming back.
enum class OnResumeAction { None, ReceiveDiscordReward, ReceiveFacebookReward, ReceiveTiktokReward };

/// What the player can choose: sound, music, language, how well the game is drawn, and the account that keeps their
/// progress. Everything holds at once and for good.
class SettingPopup : public PopupUI<SettingPopup> {
public:
  void OnStart() override;
  void OnEnable() override;
  void OnFocus(bool isFocused) override;

private:
  struct Channel;

  void LoadData();
  void LoadSound(bool isOn);
  void LoadMusic(bool isOn);
  void SoundClick();
  void MusicClick();
  void HandleClickBtnQuality(int index);
  void SwitchUltimateBanner(bool isOn);
  void ShowVersion();
  void OpenCreditPopup();

  // Gems for following the game elsewhere, once for each channel: setting_social.cpp
  static std::span<const Channel> Channels();
  void ListenToSocialButtons();
  void CheckReward();
  void OpenLink(const std::string& url);
  void Pay(const Channel& channel);

  // The account: setting_account.cpp
  void ListenToAccountButtons();
  void HandleClickBtnLinkGoogle();
  void HandleClickBtnLinkFacebook();
  Task<> Link(LoginMethod method);
  void HandleLinkAccountResult(const Qov::IRegisterResponse& linkResult);
  /// The account belongs to another player, of whom `dict` tells.
  void ShowOverrideMesssage(const Map<std::string, std::string>& dict);
  void HandleConfirmLink();
  void HandleClickBtnUnlink();
  void HandleLoginChange();
  void ShowConfirmLogoutPopup();
  Task<> HandleConfirmLogout();
  void ShowMessage(const std::string& text, const Ref<Button>& confirm);
  void CloseMessagePopup();

  Ref<Button> btnClose, btnSound, btnMusic;
  Ref<Animator> btnSoundAnimator, btnMusicAnimator;
  std::vector<Ref<QualityButton>> qualityButtons;  // the best level first
  Ref<Label> txtVersion;
  Ref<Toggle> toggleUltimateBanner;
  Ref<Button> btnCredit;
  Ref<CreditPopup> creditPopup;
  // The first child of each is the mark that it still pays.
  Ref<Button> btnGetRewardDiscord, btnGetRewardFacebook, btnGetRewardTiktok;
  std::string dcLink, fbLink, ttLink;
  Ref<Button> btnLoginGoogle, btnLoginFacebook, btnUnlink, btnLogout;
  Ref<Node> notLinked, linked;  // what is said about the account
  Ref<Node> messageContainer;
  Ref<Label> txtMessage;
  Ref<Button> btnConfirmLogout, btnConfirmLink, btnCancel, btnCloseMsg;
  FIELDS(SettingPopup, btnClose, btnSound, btnMusic, btnSoundAnimator, btnMusicAnimator, qualityButtons, txtVersion,
         toggleUltimateBanner, btnCredit, creditPopup, btnGetRewardDiscord, btnGetRewardFacebook, btnGetRewardTiktok,
         dcLink, fbLink, ttLink, btnLoginGoogle, btnLoginFacebook, btnUnlink, btnLogout, notLinked, linked,
         messageContainer, txtMessage, btnConfirmLogout, btnConfirmLink, btnCancel, btnCloseMsg)

  Ref<QualityButton> _curQualityButton;
  bool isLinkAccountFlow = false;  // the player is asked whether to change over to another account
  bool isLinking = false, isLoggingOut = false;
  LoginMethod loginMethod = LoginMethod::Local;  // of the last link
  OnResumeAction resumeAction = OnResumeAction::None;
};

}  // namespace Varnholt
