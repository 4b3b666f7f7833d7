#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// How a guided tap looks, and what is left of it afterwards.
struct HandOptions {
  bool isRight = false;          // mirrored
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
  /// Swallows every touch until it is switched off.
  static void SetRayCastBlock(bool active);
  static void ToggleBackground(bool state);

  /// One line of advice, which stays until it is turned off.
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

  // Banners present something new; a tap sends its icon to the button that opens it from now on.
  /// `onEndMove` runs when the icon has arrived, `onEndScale` when the button has popped; then a hand waits for the tap
  /// that runs `onClick`.
  static void ShowNewFeature(const AssetId<Sprite>& icon, float scale, const std::string& featureName, Button& target,
                             Callback<> onEndMove, Callback<> onEndScale, Callback<> onClick);
  static void ShowNewFeatureWithoutInteraction(const AssetId<Sprite>& icon, float scale, const std::string& featureName,
                                               Button& target, Callback<> onEndMove);
  // These two also work while the game stands still.
  static void ShowNewUltimate(const AssetId<Sprite>& icon, float scale, const std::string& featureName, Node* target,
                              Callback<> onEndMove);
  static void ShowNewUI(const AssetId<Sprite>& icon, float scale, const std::string& title,
                        const std::string& featureName, Node* target, Callback<> onEndMove);

  void ClearAllCallBack();

private:
  void TurnOffNoti2();

  Ref<Node> hand;  // a template
  Ref<Node> rectTransformHandMove, noti;
  Ref<Label> txtNoti;
  Ref<Button> btnClick, btnClose, btnCloseFeature;
  Ref<ImageView> iconFeature;
  FIELDS(TutorialCanvas, hand, rectTransformHandMove, noti, txtNoti, btnClick, btnClose, btnCloseFeature, iconFeature)
  METHODS(TutorialCanvas, TurnOffNoti2)
};

}  // namespace Varnholt
