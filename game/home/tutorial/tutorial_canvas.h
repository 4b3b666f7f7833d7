#pragma once
#include "engine/assets/asset.h"
#include "engine/data/curve.h"
#include "engine/events/callback.h"
#include "game/core/singleton.h"

namespace Engine {
class AlphaGroup;
class Button;
class Canvas;
class ImageView;
class Label;
class Rectangle;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ShowGiftTut;

/// How a guided tap looks, and what is left of it afterwards.
struct HandOptions {
  bool toggleBG = true;          // dark behind the button
  bool isNeedOffBlack = true;    // light again after the tap
  bool hideBgOnCallback = true;  // and once more when the caller's part has run
  bool follow = false;           // the button moves or scrolls
  bool keepBlockOn = false;      // nothing else can be touched after the tap either
};

/// The overlay through which every guided step of the game is shown, at home and in battle. It remembers no progress:
/// callers do. Where no overlay is, the static calls do nothing, except that a banner's `onEndMove` runs at once.
class TutorialCanvas : public Singleton<TutorialCanvas> {
public:
  /// A hand points at the button, so far from its middle, and nothing else can be touched. The tap runs `callback`,
  /// then whatever the button does.
  static void ShowHand(Button& button, Vec2 offset, Callback<> callback = nullptr, const HandOptions& options = {});
  static void StopShowHand(bool isNeedOffBlack = true, bool keepBlockOn = false);
  /// Shows the second hand at that pixel.
  static void StepHand(Vec2 target);
  static void StopStepHand();
  /// Either of the two.
  static bool IsHandShown();
  /// Swallows every touch until it is switched off.
  static void SetRayCastBlock(bool active);
  static void ToggleBackground(bool state);

  /// One line of advice, which stays until it is turned off. It can't be seen while the game is held, and neither can
  /// the second hand: a panel has the screen.
  static void ShowNoti(const std::string& txt);
  static void TurnOffNoti(float time);
  static void MoveUpNoti(float time);
  /// A box with a text, until it is closed.
  static void ShowNotice(const std::string& txt, Callback<> callback);
  /// A page of the picture guide; the delay is in milliseconds.
  static void ShowGif(int index, Callback<> cb);
  static void ShowGiftDelay(int delay, int index, Callback<> cb);
  static void HideGift();
  static void HideAll();

  // Banners present something new; a tap sends its icon to the button that opens it from now on. One that is replaced
  // counts as arrived.
  /// `onEndMove` runs when the icon has arrived, `onEndScale` when the button has popped; then a hand waits for the tap
  /// that runs `onClick`.
  static void ShowNewFeature(const AssetId<Sprite>& icon, float scale, const std::string& featureName, Button& target,
                             Callback<> onEndMove, Callback<> onEndScale, Callback<> onClick);
  static void ShowNewFeatureWithoutInteraction(const AssetId<Sprite>& icon, float scale, const std::string& featureName,
                                               Button& target, Callback<> onEndMove);
  // These two also work while the game stands still. Without a target the icon only fades.
  static void ShowNewUltimate(const AssetId<Sprite>& icon, float scale, const std::string& featureName, Node* target,
                              Callback<> onEndMove);
  static void ShowNewUI(const AssetId<Sprite>& icon, float scale, const std::string& title,
                        const std::string& featureName, Node* target, Callback<> onEndMove);

  void ClearAllCallBack();

  void OnStart() override;
  void OnLate() override;

private:
  /// What a banner says, and what follows its tap.
  struct Banner {
    std::string title, text;
    float letterSize = 60;
    bool isSkill = true;  // with its own background, in the player's time, and gone with everything else at the end
    Ref<Node> target;
    Callback<> onEndMove, onEndScale, onClick;
    bool isInteractive = false;
  };
  static Banner BannerOfFeature(const std::string& name, Button& target, Callback<> onEndMove);
  static void Present(const AssetId<Sprite>& icon, float scale, Banner banner);
  void ShowBanner(const Ref<Sprite>& icon, float scale, const Banner& banner);
  Routine SendOff(Banner banner);
  Routine IEMoveFeatureIcon(Ref<Node> target);
  Routine PlayButtonIconScaleAnimation(Ref<Node> target, bool inRealTime);
  void HideBanner();

  void FocusButton(Button& button, bool toggleBG);
  void SetUpBtnClick();
  void UpdateHandFollow();
  void TapTarget(const Ref<Button>& button, const Callback<>& callback, const HandOptions& options);
  void PutBack();
  void GiveUpGuidedTap();
  void TurnOffNoti2();
  void UpNoti();
  void WaitForClose(Callback<> callback, bool endsBlock);

  Ref<Rectangle> rectTransformHand;  // its fingertip
  Ref<Node> rectTransformHandMove, raycastBlock, black;
  Ref<Button> btnClick;  // lies over the button that is pointed at
  Ref<Label> txtNotice;
  Ref<Node> notice;
  Ref<Button> btnClose;  // of the notice and the picture guide
  Ref<ShowGiftTut> showGiftTut;
  Ref<Node> noti;
  Ref<Label> txtNoti;
  std::vector<Ref<AlphaGroup>> advice;  // how to steer
  Ref<Label> titleFeature, txtFeature;
  Ref<Node> newFeature, bgSkill;
  Ref<AlphaGroup> bgFeature;
  Ref<ImageView> iconFeature;
  Ref<Button> btnCloseFeature;
  Curve featureMoveCurve;
  float featureMoveDuration = 0.6f;  // seconds
  FIELDS(TutorialCanvas, rectTransformHand, rectTransformHandMove, raycastBlock, black, btnClick, txtNotice, notice,
         btnClose, showGiftTut, noti, txtNoti, advice, titleFeature, newFeature, bgFeature, iconFeature, txtFeature,
         btnCloseFeature, featureMoveCurve, featureMoveDuration, bgSkill)
  METHODS(TutorialCanvas, TurnOffNoti2, UpNoti)

  Vec2 pos{0};  // where the hand rests
  bool isFollowButton = false;
  Ref<Rectangle> targetFollow;
  Vec2 followOffset{0};
  Ref<Canvas> lifted;  // of the button that is pointed at
  Callback<> onArrival;
  RoutineHandle sendingOff;
};

}  // namespace Varnholt
