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
  /// The bar has run full: from now on the screen shows what has become of the sign-in.
  Task<> OnLoadingComplete();
  /// May begin while the bar still runs, as soon as there are tables to read a profile with.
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
  Task<> TellOfNoRoom();
  /// At once, or when the loading is complete.
  void OnceComplete(std::function<void()> step);
  /// In place of the bar.
  void ShowChoice(bool isShown);
  /// Puts the choice away; the way in is the caller's to say.
  AuthenticationManager& Chosen();
  void UpdateStatus(const std::string& statusMsg, float percent);
  void UpdateStatusToEnd(const std::string& statusMsg, float percent, std::function<void()> onComplete);
  void TellToWait();
  void OnAuthenticationStatusSuccess();
  void OnAuthenticationFailed();
  void OfferAnotherTry();
  void StartFirstBattle();

  Ref<LoadingBar> loadingBar;
  Ref<Node> editorLoginUI;  // the buttons above
  Ref<Node> container;      // those of them that only developers see
  Ref<InputField> editorCloudPlayerIdInput;
  FIELDS(LoginScene, loadingBar, editorLoginUI, container, editorCloudPlayerIdInput)
  METHODS(LoginScene, OnClickLoginGoogle, OnClickLoginFacebook, OnClickUniteLogin, OnClickNewSession,
          OnClickLoginAsEditor)

  bool isComplete = false;
  std::shared_ptr<std::atomic<bool>> canSave = std::make_shared<std::atomic<bool>>(true);
  std::vector<std::function<void()>> untilComplete;
};

}  // namespace Varnholt
