/*
 * Runs one message box and one toast. A caller clears the box with Initialize, fills it through
 * the chained calls and ends with Show; a tap then goes through Listen's handler to Answer, which
 * runs the action and closes the box. A box still unanswered when the next one is built goes onto
 * a stack, and Close brings back the latest from there. The toast has a routine of its own and
 * leaves the box alone.
 */
#include "game/core/popups/notification_controller.h"

#include "engine/base/strings.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/home/player/rename_popup.h"
#include "game/pvp/match_making_panel.h"

namespace Varnholt {

constexpr Vec2 toastSize{1200, 121};

static void PlayCloseSound() {
  if (SoundManager::instance) SoundManager::instance->PlayButtonX();
}

// ---- building

NotificationController& NotificationController::Initialize() {
  // This has to come first: SetAside reads the labels, switches and answers that are cleared
  // below, and the timeout must not be stopped yet. A box whose timeout is running is dropped
  // instead of kept.
  if (std::exchange(isAsking, false) && !timeout.IsRunning()) SetAside();
  if (IsShowing()) deafUntil = Time::Unscaled() + animateTime;  // a tap that was meant for it is no answer to the next
  timeout.Stop();
  answers = {};
  overlay->SetActive(false);
  titleText->node->Parent()->SetActive(false);
  exitBtn->node->SetActive(false);
  notificationPanel->SetActive(false);
  yesBtn->node->SetActive(false);
  noBtn->node->SetActive(false);
  infoTxt->node->SetActive(false);
  return *this;
}

NotificationController& NotificationController::WithTitle(const std::string& title, bool isUpperCase) {
  TextStyle style = titleText->Style();
  style.upperCase = isUpperCase;
  style.bold = false;
  titleText->SetStyle(style);
  return SetTitle(title);
}

NotificationController& NotificationController::SetTitle(const std::string& title) {
  titleText->SetText(title);
  titleText->node->Parent()->SetActive(true);
  return *this;
}

NotificationController& NotificationController::SetInformationTitle() { return SetTitle(Localized("INFORMATION")); }
NotificationController& NotificationController::SetErrorTitle() { return SetTitle(Localized("ERROR")); }

NotificationController& NotificationController::SetText(std::string message) {
  infoTxt->SetText(ReplaceAll(std::move(message), "<br>", "\n"));
  infoTxt->node->SetActive(true);
  return *this;
}

// Removing the earlier listeners keeps a button from also running the action of a previous box.
// The lambda holds its own copy of the action, because the next Initialize clears the answers.
void NotificationController::Listen(Button& button, const Action& action, void (NotificationController::*end)()) {
  button.node->SetActive(true);
  button.clicked.RemoveAll();
  button.clicked.Add(this, [this, action, end] { Answer(action, end); });
}

void NotificationController::Answer(const Action& action, void (NotificationController::*end)()) {
  if (!isAsking || Time::Unscaled() < deafUntil) return;
  deafUntil = Time::Unscaled() + animateTime;  // a second tap is no answer
  // Show raises this count. If it goes from 4 to 5 during the action, a new box is up and closing
  // now would take that one away; if it is still 4, this box has to be closed.
  const int before = timesShown;
  // Cleared before the action runs, or an Initialize inside it would set this answered box aside
  // and bring it back later.
  isAsking = false;
  try {
    action();
  } catch (...) {
    // After a failed action the box can be answered again, once the deaf time is over.
    isAsking = true;
    throw;
  }
  if (timesShown == before) (this->*end)();
}

NotificationController& NotificationController::WithYesButton(const std::string& text, Action action) {
  yesBtnText->SetText(text);
  answers.yes = std::move(action);
  Listen(*yesBtn, answers.yes, &NotificationController::Hide);
  return *this;
}

// Without a service container the shop counts as open.
static bool IsShopOpen() { return !ServiceContainer::instance || ServiceContainer::instance->IsFeatureUnlock("Shop"); }

NotificationController& NotificationController::WithWayToShop(Action toShop) {
  return IsShopOpen() ? WithYesButton(Localized("GO_TO_SHOP"), std::move(toShop))
                      : WithYesButton(Localized("OK"), nullptr);
}

NotificationController& NotificationController::WithNoButton(const std::string& text, Action action) {
  noBtnText->SetText(text);
  answers.no = std::move(action);
  Listen(*noBtn, answers.no, &NotificationController::Hide);
  return *this;
}

NotificationController& NotificationController::WithExitButton(Action action) {
  answers.exit = std::move(action);
  Listen(*exitBtn, answers.exit, &NotificationController::HideWithSound);
  return *this;
}

NotificationController& NotificationController::WithoutExitButton() {
  exitBtn->node->SetActive(false);
  return *this;
}

// Call this after Initialize, which stops a running timeout.
NotificationController& NotificationController::WithTimeout(float seconds) {
  timeout.Stop();
  timeout = StartRoutine(HideAfter(seconds));
  return *this;
}

Routine NotificationController::HideAfter(float seconds) {
  co_await Seconds(seconds);
  Hide();
}

// ---- coming and going

void NotificationController::OnWake() {
  RegisterReplacingExisting();
  node->KeepAcrossScenes();
}

// The exit button closes the box by default, until WithExitButton puts its own listener in place.
void NotificationController::OnStart() { exitBtn->clicked.Add(this, &NotificationController::CloseWithSound); }

void NotificationController::OnFrame() {
  // This covers the box on show; BringBack sorts out the waiting ones.
  if (isAsking && answers.IsOwnerGone()) Close();
}

void NotificationController::OnDisable() {
  for (const Ref<Button>& button : {yesBtn, noBtn, exitBtn}) button->clicked.RemoveAll();
}

void NotificationController::Show() {
  Log("show here");
  // The text alone decides: a waiting box with the same text is dropped even if its title or
  // buttons differ.
  std::erase_if(waiting, [&](const Waiting& box) { return box.text == infoTxt->Text(); });  // it is asked anew
  ++timesShown;
  isAsking = true;
  StartShowing();
}

void NotificationController::Hide() {
  Log("HIde notification");
  Close();
}

void NotificationController::Close() {
  // This must be cleared before BringBack, whose Initialize would otherwise put the closing box
  // back onto the stack.
  isAsking = false;
  timeout.Stop();
  // The panel itself closes only when no box is left to take its place.
  if (!BringBack()) PopupUI::Close();
}

void NotificationController::CloseAll() {
  // Emptied first, so that Close finds nothing to bring back.
  waiting.clear();
  Close();
}

// Records the box from what is switched on at the moment. An empty string stands for a hidden
// title or button, and BringBack relies on that to leave it out.
void NotificationController::SetAside() {
  auto labelOf = [](const Ref<Button>& button, const Ref<Label>& label) {
    return button->node->ActiveSelf() ? label->Text() : "";
  };
  waiting.push_back({.title = titleText->node->Parent()->ActiveSelf() ? titleText->Text() : "",
                     .text = infoTxt->Text(),
                     .yes = labelOf(yesBtn, yesBtnText),
                     .no = labelOf(noBtn, noBtnText),
                     .isTitleUpperCase = titleText->Style().upperCase,
                     .hasExit = exitBtn->node->ActiveSelf(),
                     .answers = answers});
}

// Shows the latest waiting box whose owners still exist, and returns false if there is none. With
// A and then B set aside, closing C brings back B, and closing B brings back A.
bool NotificationController::BringBack() {
  std::erase_if(waiting, [](const Waiting& box) { return box.answers.IsOwnerGone(); });
  if (waiting.empty()) return false;
  const Waiting box = std::move(waiting.back());
  waiting.pop_back();
  // Rebuilt through the same calls as a new box, so the listeners and the deaf time are set up
  // afresh.
  Initialize().SetText(box.text);
  if (!box.title.empty()) WithTitle(box.title, box.isTitleUpperCase);
  if (!box.yes.empty()) WithYesButton(box.yes, box.answers.yes);
  if (!box.no.empty()) WithNoButton(box.no, box.answers.no);
  if (box.hasExit) WithExitButton(box.answers.exit);
  Show();
  return true;
}

void NotificationController::CloseWithSound() {
  Close();
  PlayCloseSound();
}

void NotificationController::HideWithSound() {
  PlayCloseSound();
  Hide();
}

void NotificationController::HideOverlay() { overlay->SetActive(false); }

void NotificationController::HideKeepOverlay() {
  Hide();
  // Comes after Hide, which may bring back a waiting box and so switch the overlay off in
  // Initialize.
  overlay->SetActive(true);
}

bool NotificationController::IsShowing() const { return notificationPanel->IsActive(); }

void NotificationController::ShowPopupNotEnoughResources(Action action) {
  // With the shop closed there is nowhere to send the player, so a box with a plain OK appears
  // instead.
  if (!IsShopOpen()) return ShowLack(nullptr);
  Initialize()
      .WithTitle(Localized("INFORMATION"), false)
      .SetText(Localized("NOTIF_NOT_ENOUGH"))
      .WithNoButton(Localized("CANCEL"), nullptr)
      .WithYesButton(Localized("SHOP"), std::move(action))
      .Show();
}

void NotificationController::ShowLack(Action toShop) {
  Initialize()
      .SetInformationTitle()
      .SetText(Localized("NOTIF_LACKING"))
      .WithWayToShop(std::move(toShop))
      .WithExitButton(nullptr)
      .Show();
}

// ---- toast

void NotificationController::ShowToast(const std::string& text) {
  // The toast appears at once and starts fading without a hold: with a duration of 3 seconds, the
  // alpha is 0.5 after 1.5.
  ShowToast(text, toastSize.x, toastSize.y, copiedDuration, 0, 0, false, true);
}

void NotificationController::ShowToast(const std::string& text, float width, float height, float disappearDuration,
                                       float appearDuration, float showDuration, bool isScaled, bool isFaded) {
  toastCanvasGroup->node->SetActive(true);
  AreaOf(*toastCanvasGroup->node).SetSize({width, height});
  // An interrupted toast may have left the scale and alpha partway.
  toastCanvasGroup->node->SetLocalScale(1);
  toastCanvasGroup->SetAlpha(1);
  toastTxt->SetText(text);
  // Two routines at once would both write to the same group, and the older would hide it too
  // early.
  toast.Stop();
  toast = toastTxt->StartRoutine(Toast(disappearDuration, appearDuration, showDuration, isScaled, isFaded));
}

Routine NotificationController::Toast(float disappearDuration, float appearDuration, float showDuration, bool isScaled,
                                      bool isFaded) {
  // Capturing by reference holds across the waits, because the parameters live in the coroutine's
  // frame.
  auto show = [&](float part) {
    if (isScaled) toastCanvasGroup->node->SetLocalScale({part, part, 1});
    if (isFaded) toastCanvasGroup->SetAlpha(part);
  };
  // A duration of 0 skips the loop, and with it the division. Time advances before drawing, so the
  // last pass reaches exactly 1.
  for (float time = 0; time < appearDuration; co_await NextFrame()) {
    time += Time::Frame();
    show(std::min(time / appearDuration, 1.0f));
  }
  co_await Seconds(showDuration);
  for (float time = 0; time < disappearDuration; co_await NextFrame()) {
    time += Time::Frame();
    show(1 - std::min(time / disappearDuration, 1.0f));
  }
  toastCanvasGroup->node->SetActive(false);
}

// ---- its guests

Task<> NotificationController::ShowStartMatchMakingWithUser(std::string id) {
  matchMakingPanel = co_await MatchMakingPanel::BringIn(node, matchMakingPanelRef);
  // The panel may not have come in, so it is checked after the wait.
  if (matchMakingPanel) matchMakingPanel->ShowStartMatchMakingWithUser(id);
}
bool NotificationController::IsShowingMatchMaking() const {
  return matchMakingPanel && matchMakingPanel->node->IsActive();
}
void NotificationController::HideMatchMaking() {
  if (matchMakingPanel) matchMakingPanel->node->SetActive(false);
}

void NotificationController::ShowSetNamePanel(Action cb) {
  // The popup gets its callback before its panel is switched on.
  setNamePanel->GetInChildren<RenamePopup>(true)->Show(std::move(cb));
  setNamePanel->SetActive(true);
}

}  // namespace Varnholt
