/*
 * Shows pointing hands and a line of advice on one shared overlay object, which the static calls
 * reach through Instance(). Advice leaves by a named delayed call: TurnOffNoti schedules
 * TurnOffNoti2, and ShowNoti cancels it, so the timer of an earlier text can't close a newer one.
 * ClearAllCallBack empties the click listeners of the overlay's own buttons.
 */
#include "game/home/tutorial_canvas.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"

namespace Varnholt {

void TutorialCanvas::ShowHand(Button& button, Vec2 offset, Callback<>, const HandOptions&) {
  if (!Exists() || !Instance()->hand) return;
  // Every call hangs its own copy of the template under the button, and a click on the button
  // destroys that copy.
  const Ref<Node> shown = Copy(*Instance()->hand, button.node);
  shown->Child(0)->SetLocalPosition({offset, 0});
  button.clicked.Add(shown.Get(), [shown] { Destroy(shown); });
}

void TutorialCanvas::StepHand(Vec2 target) {
  if (!Exists() || !Instance()->rectTransformHandMove) return;
  Instance()->rectTransformHandMove->SetActive(true);
  Instance()->rectTransformHandMove->SetPosition({target, 0});
}

void TutorialCanvas::StopStepHand() {
  if (Exists() && Instance()->rectTransformHandMove) Instance()->rectTransformHandMove->SetActive(false);
}

void TutorialCanvas::ShowNoti(const std::string& txt) {
  if (!Exists()) return;
  TutorialCanvas& canvas = *Instance();
  canvas.CancelCalls("TurnOffNoti2");
  canvas.txtNoti->SetText(txt);
  canvas.noti->SetActive(false);  // one that is just leaving pops up anew
  canvas.noti->SetActive(true);
}

void TutorialCanvas::TurnOffNoti(float time) {
  if (Exists()) Instance()->After("TurnOffNoti2", time);
}

void TutorialCanvas::TurnOffNoti2() {
  // A line that is already off is left alone.
  if (noti->IsActive()) noti->Get<PopIn>()->Close();
}

void TutorialCanvas::ShowNewUltimate(const AssetId<Sprite>&, float, const std::string&, Node*, Callback<> onEndMove) {
  onEndMove();
}

void TutorialCanvas::ClearAllCallBack() {
  for (const Ref<Button>& button : {btnClick, btnClose, btnCloseFeature})
    if (button) button->clicked.RemoveAll();
  if (iconFeature) iconFeature->SetSprite(nullptr);
}

}  // namespace Varnholt
