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

/// The overlay through which every guided step of the game is shown.
class TutorialCanvas : public Singleton<TutorialCanvas> {
public:
  // Where no overlay is, these five do nothing.
  /// A hand taps at the button, so far from its middle, until it is clicked.
  static void ShowHand(Button& button, Vec2 offset);
  /// Shows the second hand at that pixel.
  static void StepHand(Vec2 target);
  static void StopStepHand();
  /// One line of advice, which stays until it is turned off.
  static void ShowNoti(const std::string& txt);
  static void TurnOffNoti(float time);
  /// Announces an ultimate, whose picture then flies to its button. There is no such banner yet: it ends at once.
  static void ShowNewUltimate(const AssetId<Sprite>& icon, float scale, const std::string& featureName, Node* target,
                              Callback<> onEndMove);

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
