/*
 * Runs the overlay that guides a player: a hand that asks for one tap, short advice, a notice or
 * picture guide with a close button, and banners whose icon flies to its target. ShowHand lifts
 * the real button, lays btnClick over it and waits for TapTarget. A banner goes through Present
 * and ShowBanner, and its tap starts SendOff, which may end in ShowHand. They share the block, the
 * black background and the close button. Without an overlay the static calls show nothing, but a
 * banner still reports its arrival.
 */
#include "game/home/tutorial/tutorial_canvas.h"

#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/home/tutorial/show_gift_tut.h"

namespace Varnholt {

constexpr int liftedOrder = 31000;  // between this overlay's screen and its hand
constexpr Vec2 featureHandOffset{29.9f, -34.4f};
constexpr float featureLetters = 70;
constexpr float bannerFade = 0.5f, popTime = 0.25f;  // seconds; the pop has two ways
constexpr float popScale = 1.5f, newButtonScale = 1.1f;
constexpr float roomForHand = 220;  // units below and to the right; it comes from where there is room
constexpr float noteBelowTop = 480, noteMoveTime = 2;  // units, seconds

static TutorialCanvas* Overlay() { return TutorialCanvas::Exists() ? TutorialCanvas::Instance() : nullptr; }

// The hand's resting place, to which StopShowHand returns it.
void TutorialCanvas::OnStart() { pos = rectTransformHand->AnchoredPosition(); }

void TutorialCanvas::SetRayCastBlock(bool active) {
  if (auto* overlay = Overlay()) overlay->raycastBlock->SetActive(active);
}

void TutorialCanvas::ToggleBackground(bool state) {
  if (auto* overlay = Overlay()) overlay->black->SetActive(state);
}

// ---- the guided tap

void TutorialCanvas::ShowHand(Button& button, Vec2 offset, Callback<> callback, const HandOptions& options) {
  auto* overlay = Overlay();
  if (!overlay) return;
  SetRayCastBlock(true);
  overlay->FocusButton(button, options.toggleBG);
  overlay->SetUpBtnClick();
  // Holds the target in a Ref and not by the reference passed in, since the button may be gone by
  // the time of the tap.
  overlay->btnClick->clicked.Add(overlay, [overlay, target = Ref<Button>(&button), callback, options] {
    overlay->TapTarget(target, callback, options);
  });
  overlay->targetFollow = &AreaOf(*button.node);
  overlay->isFollowButton = options.follow;
  overlay->followOffset = offset;
  // Places the hand once in any case; OnLate repeats it only for a target that is followed.
  overlay->UpdateHandFollow();
}

void TutorialCanvas::FocusButton(Button& button, bool toggleBG) {
  ToggleBackground(toggleBG);
  // One button is lifted at a time, so a new target first releases the one before.
  PutBack();
  Canvas* own = button.node->Get<Canvas>();
  lifted = own ? own : button.node->Add<Canvas>();
  lifted->SetOrder(liftedOrder);
}

void TutorialCanvas::PutBack() {
  if (lifted) Destroy(lifted);
  lifted = nullptr;
}

/// On the screen.
static Rect PixelsOf(const Rectangle& area) {
  const Canvas* canvas = Canvas::Of(*area.node);
  auto pixel = [&](Vec2 part) {
    const Vec3 point = area.WorldPoint(part);
    // Without a canvas, or where the point has no pixel, the world point itself serves as the
    // pixel.
    return canvas ? Canvases::ToPixel(*canvas, point).value_or(Vec2(point)) : Vec2(point);
  };
  // Parts run from 0 to 1 across the area, so these are two opposite corners, and their difference
  // is the size.
  const Vec2 least = pixel(Vec2(0));
  return {least, pixel(Vec2(1)) - least};
}

void TutorialCanvas::SetUpBtnClick() {
  // The listener of an earlier target must go, or one tap would answer for both.
  btnClick->clicked.RemoveAll();
  btnClick->node->SetActive(true);
  rectTransformHand->node->SetActive(true);
}

void TutorialCanvas::UpdateHandFollow() {
  // Lays btnClick exactly over the target, then sets the hand beside it on a side where it fits on
  // the screen.
  const Rect pixels = PixelsOf(*targetFollow);
  Rectangle& catcher = AreaOf(*btnClick->node);
  // From pixels to the units of the parent: 200 pixels at a scale of 2 are 100 units.
  catcher.SetSize(pixels.size / btnClick->node->Parent()->Scale().x);
  btnClick->node->SetPosition({pixels.Center(), 0});
  // Places are taken as counted from the middle of the parent. With a parent 1080 wide the edge is
  // 540 - 220 = 320, so a button at x = 400 gets its hand from the left.
  const Vec2 place = catcher.AnchoredPosition(), edge = catcher.Parent()->Size() / 2.0f - roomForHand;
  const bool isFromLeft = place.x > edge.x, isFromAbove = -place.y > edge.y;
  // From the left alone the hand is mirrored sideways by a half turn about `up`. From both left
  // and above, a half turn about `forward` flips both axes at once. From above alone the two turns
  // together leave only the vertical flip.
  rectTransformHand->node->SetLocalRotation(TurnAbout(up, isFromLeft != isFromAbove ? 180 : 0) *
                                            TurnAbout(forward, isFromAbove ? 180 : 0));
  // The offset is mirrored with the hand: {29.9, -34.4} becomes {-29.9, -34.4} when it comes from
  // the left.
  rectTransformHand->SetAnchoredPosition(place + followOffset * Vec2(isFromLeft ? -1 : 1, isFromAbove ? -1 : 1));
}

void TutorialCanvas::OnLate() {
  for (const Ref<AlphaGroup>& group : advice) group->SetAlpha(GameHelper::IsHeld() ? 0 : 1);
  if (isFollowButton && targetFollow) UpdateHandFollow();
}

void TutorialCanvas::TapTarget(const Ref<Button>& button, const Callback<>& callback, const HandOptions& options) {
  // The guide is cleared before the callback, which may show the hand for the next step; clearing
  // afterwards would take that one away.
  StopShowHand(options.isNeedOffBlack, options.keepBlockOn);
  callback();
  // Set once more, as the callback may have changed the background.
  if (options.hideBgOnCallback) ToggleBackground(!options.isNeedOffBlack);
  // The catcher took the tap, so the real button is clicked from here, after the callback, if it
  // still exists.
  if (button) button->Click();
}

void TutorialCanvas::StopShowHand(bool isNeedOffBlack, bool keepBlockOn) {
  auto* overlay = Overlay();
  if (!overlay) return;
  overlay->btnClick->node->SetActive(false);  // or it would still answer for the button, out of sight
  Rectangle& hand = *overlay->rectTransformHand;
  hand.node->SetActive(false);
  hand.SetAnchoredPosition(overlay->pos);
  hand.node->SetLocalRotation(Quat(1, 0, 0, 0));
  SetRayCastBlock(keepBlockOn);
  ToggleBackground(!isNeedOffBlack);
  overlay->isFollowButton = false;
  overlay->PutBack();  // also when the tap never came
}

/// Something else takes the screen. The block that came with the hand goes with it.
void TutorialCanvas::GiveUpGuidedTap() {
  // btnClick is active only while a guided tap waits. Without this test a block that somebody else
  // set would be lifted too.
  if (btnClick->node->ActiveSelf()) StopShowHand();
}

void TutorialCanvas::StepHand(Vec2 target) {
  auto* overlay = Overlay();
  if (!overlay) return;
  // This second hand only points at a place: it catches no tap and sets no block.
  overlay->rectTransformHandMove->SetActive(true);
  overlay->rectTransformHandMove->SetPosition({target, 0});
}

void TutorialCanvas::StopStepHand() {
  auto* overlay = Overlay();
  if (!overlay) return;
  overlay->rectTransformHandMove->SetActive(false);
  // Ends a guided tap as well, with neither black background nor block left behind.
  StopShowHand(true, false);
}

bool TutorialCanvas::IsHandShown() {
  auto* overlay = Overlay();
  return overlay && (overlay->rectTransformHand->node->ActiveSelf() || overlay->rectTransformHandMove->ActiveSelf());
}

// ---- advice

void TutorialCanvas::ShowNoti(const std::string& txt) {
  auto* overlay = Overlay();
  if (!overlay) return;
  // A closing that was planned for the advice before would otherwise take this one away.
  overlay->CancelCalls("TurnOffNoti2");
  overlay->txtNoti->SetText(txt);
  overlay->noti->SetActive(false);  // one that is just leaving pops up anew
  overlay->noti->SetActive(true);
}

void TutorialCanvas::TurnOffNoti(float time) {
  if (auto* overlay = Overlay()) overlay->After("TurnOffNoti2", time);
}

void TutorialCanvas::TurnOffNoti2() {
  if (noti->IsActive()) noti->Get<PopIn>()->Close();
}

void TutorialCanvas::MoveUpNoti(float time) {
  auto* overlay = Overlay();
  if (!overlay) return;
  // The advice is to stay while it moves up, so a planned closing is called off.
  overlay->CancelCalls("TurnOffNoti2");
  overlay->After("UpNoti", time);
}

/// Whatever holds the line: so far below the top of what the notch leaves free.
void TutorialCanvas::UpNoti() {
  Rectangle& line = AreaOf(*noti->Child(0));
  // The target is measured from the line's own anchor. Held at the top (1) it is -480; held at the
  // middle (0.5) of a parent 2000 high it is 1000 - 480 = 520.
  const float held = line.GetAnchors().max.y;
  Tween::MoveAnchored(&line, {line.AnchoredPosition().x, (1 - held) * line.Parent()->Height() - noteBelowTop},
                      noteMoveTime);
}

// ---- the notice and the picture guide

/// The close button runs this once.
void TutorialCanvas::WaitForClose(Callback<> callback, bool endsBlock) {
  // A callback that still waited for the button is dropped here without being run.
  btnClose->clicked.RemoveAll();
  btnClose->node->SetActive(true);
  btnClose->clicked.Add(this, [this, callback, endsBlock] {
    btnClose->node->SetActive(false);
    ToggleBackground(false);
    // Only the notice ends the block; with the picture guide it stays as it was.
    if (endsBlock) SetRayCastBlock(false), notice->SetActive(false);
    // Comes last, so that it can open the next notice without having it closed again.
    callback();
  });
}

void TutorialCanvas::ShowNotice(const std::string& txt, Callback<> callback) {
  auto* overlay = Overlay();
  if (!overlay) return;
  ToggleBackground(true);
  overlay->notice->SetActive(true);
  overlay->txtNotice->SetText(txt);
  overlay->WaitForClose(std::move(callback), true);
}

void TutorialCanvas::ShowGif(int index, Callback<> cb) {
  auto* overlay = Overlay();
  if (!overlay) return;
  overlay->GiveUpGuidedTap();
  // After GiveUpGuidedTap, which may set the background too.
  ToggleBackground(true);
  overlay->showGiftTut->ShowGif(index);
  overlay->WaitForClose(std::move(cb), false);
}

static Task<> ShowGifLater(int delay, int index, Callback<> cb) {
  // ShowGif looks for the overlay anew after the wait, as it may be gone by then.
  co_await Delay(delay);
  TutorialCanvas::ShowGif(index, cb);
}

void TutorialCanvas::ShowGiftDelay(int delay, int index, Callback<> cb) {
  // The background goes black at once and not only when the picture comes.
  ToggleBackground(true);
  ShowGifLater(delay, index, std::move(cb));
}

void TutorialCanvas::HideGift() {
  if (auto* overlay = Overlay()) overlay->showGiftTut->node->SetActive(false);
}

void TutorialCanvas::HideAll() {
  auto* overlay = Overlay();
  if (!overlay) return;
  // The callback that waits for the close button is not run. The picture guide stays too; its own
  // Close calls this and then hides itself.
  overlay->notice->SetActive(false);
  overlay->GiveUpGuidedTap();
  overlay->btnClose->node->SetActive(false);
  ToggleBackground(false);
}

// ---- banners

static std::string Yellow(const std::string& text) { return "<color=yellow>" + text + "</color>"; }

TutorialCanvas::Banner TutorialCanvas::BannerOfFeature(const std::string& name, Button& target, Callback<> onEndMove) {
  return {.title = Localized("TUTORIAL_NEW_FEATURE"),
          .text = Localized("TUTORIAL_UNLOCKED", {Yellow(name)}),
          .letterSize = featureLetters,
          .isSkill = false,
          .target = target.node,
          .onEndMove = std::move(onEndMove)};
}

void TutorialCanvas::ShowNewFeature(const AssetId<Sprite>& icon, float scale, const std::string& featureName,
                                    Button& target, Callback<> onEndMove, Callback<> onEndScale, Callback<> onClick) {
  Banner banner = BannerOfFeature(featureName, target, std::move(onEndMove));
  banner.onEndScale = std::move(onEndScale);
  banner.onClick = std::move(onClick);
  banner.isInteractive = true;
  Present(icon, scale, std::move(banner));
}

void TutorialCanvas::ShowNewFeatureWithoutInteraction(const AssetId<Sprite>& icon, float scale,
                                                      const std::string& featureName, Button& target,
                                                      Callback<> onEndMove) {
  Present(icon, scale, BannerOfFeature(featureName, target, std::move(onEndMove)));
}

void TutorialCanvas::ShowNewUltimate(const AssetId<Sprite>& icon, float scale, const std::string& featureName,
                                     Node* target, Callback<> onEndMove) {
  ShowNewUI(icon, scale, Localized("TUTORIAL_NEW_ULTIMATE"), featureName, target, std::move(onEndMove));
}

void TutorialCanvas::ShowNewUI(const AssetId<Sprite>& icon, float scale, const std::string& title,
                               const std::string& featureName, Node* target, Callback<> onEndMove) {
  Present(icon, scale,
          {.title = title, .text = Yellow(featureName), .target = target, .onEndMove = std::move(onEndMove)});
}

void TutorialCanvas::Present(const AssetId<Sprite>& icon, float scale, Banner banner) {
  auto* overlay = Overlay();
  // The caller may wait for the arrival to go on, so it is reported even with nothing to show it
  // on.
  if (!overlay) return banner.onEndMove();
  // A banner that is still on its way is cut short, and its arrival is reported now, so each
  // onEndMove runs even when banners follow closely. One that has arrived left onArrival empty.
  overlay->sendingOff.Stop();
  std::exchange(overlay->onArrival, banner.onEndMove)();
  overlay->ShowBanner(icon.IsEmpty() ? nullptr : &GetAsset<Sprite>(icon.Key()), scale, banner);
}

void TutorialCanvas::ShowBanner(const Ref<Sprite>& icon, float scale, const Banner& banner) {
  newFeature->SetActive(true);
  bgFeature->node->SetActive(true);
  bgFeature->SetAlpha(1);
  bgSkill->SetActive(banner.isSkill);
  // The last flight left the icon at its target, with another scale.
  AreaOf(*iconFeature->node).SetAnchoredPosition(Vec2(0));
  iconFeature->node->SetLocalScale(scale);
  iconFeature->SetSprite(icon);
  iconFeature->node->SetActive(true);
  titleFeature->SetText(banner.title);
  txtFeature->SetText(banner.text);
  txtFeature->SetFontSize(banner.letterSize);
  txtFeature->node->SetActive(true);
  btnCloseFeature->clicked.RemoveAll();
  btnCloseFeature->node->SetActive(true);
  btnCloseFeature->clicked.Add(this, [this, banner] { sendingOff = StartRoutine(SendOff(banner)); });
}

// In real time a tween goes on while the game's clock stands still.
static Tween OnClock(const Tween& tween, bool inRealTime) { return inRealTime ? tween.InRealTime() : tween; }

Routine TutorialCanvas::SendOff(Banner banner) {
  // The stages in order: the background fades, the icon flies, the banner hides, the target pops,
  // and an interactive banner ends with the hand on its button. An ordinary banner reports its
  // arrival before the pop, a skill after it, and then clears the overlay.
  btnCloseFeature->node->SetActive(false);
  // Destroys the listener that started this routine, and the banner held in it; the routine works
  // on its own copy.
  btnCloseFeature->clicked.RemoveAll();
  co_await OnClock(Tween::Fade(bgFeature, 0, bannerFade), banner.isSkill);
  if (banner.target) {
    // Not awaited, so the icon changes its size during the flight, which takes just as long.
    OnClock(Tween::Scale(iconFeature->node, 1, featureMoveDuration), banner.isSkill);
    co_await IEMoveFeatureIcon(banner.target);
  }
  HideBanner();
  // Taken from the member and not from the banner: Present may have reported it already, and
  // whoever comes first empties it.
  auto arrive = [this] { std::exchange(onArrival, nullptr)(); };
  if (!banner.isSkill) arrive();
  if (banner.target) co_await PlayButtonIconScaleAnimation(banner.target, banner.isSkill);
  if (banner.isSkill) arrive(), HideAll();
  if (!banner.isInteractive) co_return;
  banner.onEndScale();
  // The target is tested again after the waits, and it may be a node without a button, which gets
  // no hand.
  Button* button = banner.target ? banner.target->Get<Button>() : nullptr;
  if (!button) co_return;
  ShowHand(*button, featureHandOffset, {this, [banner] {
                                          // The pop left the target at 1.1 to stand out; the tap
                                          // brings it back to its normal size.
                                          if (banner.target) banner.target->SetLocalScale(1);
                                          banner.onClick();
                                        }});
}

Routine TutorialCanvas::IEMoveFeatureIcon(Ref<Node> target) {
  const Vec3 start = iconFeature->node->Position();
  for (float elapsed = 0; elapsed < featureMoveDuration && target;) {
    co_await NextFrame();
    // Unscaled time keeps the icon flying in a paused game. The loop ends when the duration is
    // used up or the target is gone.
    elapsed += Time::FrameUnscaled();
    // Clamped, so a curve that overshoots can't carry the icon past its target.
    const float weight = std::clamp(featureMoveCurve.At(elapsed / featureMoveDuration), 0.0f, 1.0f);
    // Tested again because the target may vanish during the wait for the frame. Its place is read
    // each time, so the icon also finds a target that moves.
    if (target) iconFeature->node->SetPosition(Lerp(start, target->Position(), weight));
  }
}

Routine TutorialCanvas::PlayButtonIconScaleAnimation(Ref<Node> target, bool inRealTime) {
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("GEN_Screen_TapInteract.ogg");
  // Grows to 1.5 and settles at 1.1, a quarter of a second each way.
  co_await OnClock(Tween::Scale(target, popScale, popTime), inRealTime);
  co_await OnClock(Tween::Scale(target, newButtonScale, popTime), inRealTime);
}

void TutorialCanvas::HideBanner() {
  // ShowBanner switches each of these on by itself, so each has to be switched off as well.
  for (const Ref<Node>& part : {newFeature, Ref<Node>(bgFeature->node), Ref<Node>(iconFeature->node)})
    part->SetActive(false);
}

void TutorialCanvas::ClearAllCallBack() {
  // Buttons that aren't set are passed over. onArrival is left alone, so an arrival still owed
  // isn't lost.
  for (const Ref<Button>& button : {btnClick, btnClose, btnCloseFeature})
    if (button) button->clicked.RemoveAll();
  if (iconFeature) iconFeature->SetSprite(nullptr);
}

}  // namespace Varnholt
