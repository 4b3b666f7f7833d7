#pragma once
#include "game/core/singleton.h"

namespace Engine {
class InputField;
}

namespace Varnholt {

class AuthenticationManager;
class LoadingBar;

/// Has the game loaded and signs the player in, then leads home, or a new player into the first battle.
class LoginScene : public Singleton<LoginScene> {
public:
  void OnLoadingComplete();
  void HandleLogin();
  Task<> ReloadLogin();

  // For players who want to choose.
  void OnClickLoginGoogle();
  void OnClickLoginFacebook();
  void OnClickUniteLogin();
  void OnClickNewSession() { ReloadLogin(); }
  void OnClickLoginAsEditor();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  /// In place of the bar.
  void ShowChoice(bool isShown);
  /// Puts the choice away; the way in is the caller's to say.
  AuthenticationManager& Chosen();
  void UpdateStatus(const std::string& statusMsg, float percent);
  void UpdateStatusToEnd(const std::string& statusMsg, float percent, std::function<void()> onComplete);
  void OnAuthenticationStatusSuccess();
  void OnAuthenticationFailed();
  void StartFirstBattle();

  Ref<LoadingBar> loadingBar;
  Ref<Node> editorLoginUI;  // the buttons above
  Ref<Node> container;      // those of them that only developers see
  Ref<InputField> editorCloudPlayerIdInput;
  FIELDS(LoginScene, loadingBar, editorLoginUI, container, editorCloudPlayerIdInput)
  METHODS(LoginScene, OnClickLoginGoogle, OnClickLoginFacebook, OnClickUniteLogin, OnClickNewSession,
          OnClickLoginAsEditor)
};

}  // namespace Varnholt
