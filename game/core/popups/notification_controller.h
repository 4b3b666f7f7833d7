#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/popups/popup_ui.h"

namespace Engine {
class AlphaGroup;
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class MatchMakingPanel;

/// The one message box and toast, on an object that outlives all scenes. Build a box, then show it; a second one takes
/// the place of the first, which comes back after it unless it had been answered:
///
///   box->Initialize().SetText(Localized("NOTIF_LOAD_FAILED")).WithYesButton(Localized("RETRY"), {this, &Map::Load});
///   box->Show();
///
/// A box closes when the owner of one of its actions is gone.
class NotificationController : public PopupUI<NotificationController> {
public:
  using Action = Callback<>;

  /// Nothing in it shows until it is set.
  NotificationController& Initialize();
  /// Any other style of the title is dropped.
  NotificationController& WithTitle(const std::string& title, bool isUpperCase);
  NotificationController& SetTitle(const std::string& title);
  NotificationController& SetInformationTitle();
  NotificationController& SetErrorTitle();
  NotificationController& SetText(std::string message);
  // Buttons run their action, if any, then hide the box, unless the action showed the next one. A box takes one
  // answer.
  NotificationController& WithYesButton(const std::string& text, Action action);
  /// Before the shop is open, it just closes the box.
  NotificationController& WithWayToShop(Action toShop);
  NotificationController& WithNoButton(const std::string& text, Action action);
  NotificationController& WithExitButton(Action action);
  NotificationController& WithoutExitButton();
  /// Hides this box by itself, after seconds of game time.
  NotificationController& WithTimeout(float timeout);

  void Show();
  void Hide();
  void HideOverlay();
  /// Touches stay blocked, for what the caller goes on to do.
  void HideKeepOverlay();
  bool IsShowing() const;
  bool IsActive() const { return IsShowing(); }
  void Close() override;
  /// With all that would come back: whom they were meant for plays no more.
  void CloseAll();

  void ShowPopupNotEnoughResources(Action action);
  /// Something costs more than the player has.
  void ShowLack(Action toShop);
  void ShowToast(const std::string& text);
  /// Times in seconds of game time.
  void ShowToast(const std::string& text, float width, float height, float disappearDuration, float appearDuration,
                 float showDuration, bool isScaled, bool isFaded);

  Task<> ShowStartMatchMakingWithUser(std::string id);
  bool IsShowingMatchMaking() const;
  void HideMatchMaking();
  void ShowSetNamePanel(Action cb);

  void OnWake() override;
  void OnEnable() override {}
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  struct Answers {
    bool IsOwnerGone() const { return yes.IsOwnerGone() || no.IsOwnerGone() || exit.IsOwnerGone(); }
    Action yes, no, exit;
  };
  /// While another box has its place. A button without a label isn't there.
  struct Waiting {
    std::string title, text, yes, no;
    bool isTitleUpperCase, hasExit;
    Answers answers;
  };
  void SetAside();
  bool BringBack();
  void Listen(Button& button, const Action& action, void (NotificationController::*end)());
  void Answer(const Action& action, void (NotificationController::*end)());
  void CloseWithSound();
  void HideWithSound();
  Routine HideAfter(float seconds);
  Routine Toast(float disappearDuration, float appearDuration, float showDuration, bool isScaled, bool isFaded);

  Ref<Node> notificationPanel;
  Ref<Button> yesBtn, noBtn, exitBtn;
  Ref<Label> yesBtnText, noBtnText, infoTxt;
  Ref<Label> titleText;  // shows and hides with the banner that holds it
  Ref<Node> overlay;     // stops touches
  Ref<AlphaGroup> toastCanvasGroup;
  Ref<Label> toastTxt;
  float copiedDuration = 3;  // seconds in which a toast fades
  AssetId<Node> matchMakingPanelRef;
  Ref<Node> setNamePanel;
  FIELDS(NotificationController, notificationPanel, yesBtn, noBtn, exitBtn, yesBtnText, noBtnText, infoTxt, titleText,
         overlay, toastCanvasGroup, toastTxt, copiedDuration, matchMakingPanelRef, setNamePanel)

  Ref<MatchMakingPanel> matchMakingPanel;  // none until it was needed
  Answers answers;
  std::vector<Waiting> waiting;  // the last one comes back first
  bool isAsking = false;         // from showing to the first answer
  double deafUntil = 0;          // in the player's time
  int timesShown = 0;
  RoutineHandle timeout, toast;
};

}  // namespace Varnholt
