#pragma once
#include "game/core/singleton.h"

namespace Engine {
class AlphaGroup;
class ImageView;
class Label;
class Particles;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

/// Shows the relic that acts right now, while the game stands.
class CardActivatePanel : public FastSingleton<CardActivatePanel> {
public:
  /// Without `customInfo` the relic's own description shows. Where there is no panel `onComplete` runs at once.
  static void ShowCardActivatePanel(int cardId, const std::string& customInfo, std::function<void()> onComplete);
  static bool IsShowing() { return instance && !instance->onComplete.empty(); }

  void OnDestroy() override;

private:
  Routine Present(std::string info);
  void Close();

  Ref<AlphaGroup> panelGroup;
  Ref<Rectangle> cardRoot;
  Ref<ImageView> cardFrontImage;
  Ref<Label> txtTitle, txtInfo;
  Ref<Particles> effectActiveCard;
  float flyTime = 0.6f, delayHide = 1, hideDuration = 0.4f;  // seconds
  float spinDegrees = 720;
  FIELDS(CardActivatePanel, panelGroup, cardRoot, cardFrontImage, txtTitle, txtInfo, effectActiveCard, flyTime,
         delayHide, hideDuration, spinDegrees)

  std::vector<std::function<void()>> onComplete;
};

}  // namespace Varnholt
