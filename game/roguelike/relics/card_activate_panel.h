#pragma once
#include "engine/reflection/static_method.h"
#include "game/core/singleton.h"
#include "game/data/shared_types.h"

namespace Engine {
class AlphaGroup;
class Graphic;
class Label;
class Particles;
}  // namespace Engine

namespace Varnholt {

class BaseRelicCard;
class RarityColor;
class RelicCardUI;

/// Shows the relic that acts right now, while the game stands: its card spins in, lights up and says what it gives.
class CardActivatePanel : public FastSingleton<CardActivatePanel> {
public:
  /// Without `customInfo` the relic's own description shows. One that comes while another shows waits for its turn.
  /// Where there is no panel, or no such relic, `onComplete` runs at once.
  static void ShowCardActivatePanel(int cardId, const std::string& customInfo, std::function<void()> onComplete);
  static bool IsShowing() { return instance && !instance->waiting.empty(); }

private:
  struct Showing {
    int cardId;
    std::string info;
    std::function<void()> onComplete;
  };

  Routine PresentFirst();
  void Prepare(const BaseRelicCard& card);
  void Fly(float part);
  void Land(const std::string& info);
  Routine Flash();
  Routine Hide();

  Ref<AlphaGroup> panelGroup;
  Ref<Node> panelRect;  // what shrinks away
  Ref<RelicCardUI> cardRoot;
  Ref<Node> infoBand;
  Ref<Label> txtInfo;
  Ref<Graphic> flashImage;
  Ref<Particles> effectActiveCard, effectActiveLight;
  Ref<RarityColor> rarityColors;
  float flyTime = 0.6f, flashDuration = 0.4f, hideDelayInterval = 0, delayHide = 1, hideDuration = 0.4f;  // seconds
  float spinDegrees = 720, flashMaxScale = 1.8f, flashFadeAlpha = 1;
  FIELDS(CardActivatePanel, panelGroup, panelRect, cardRoot, infoBand, txtInfo, flashImage, effectActiveCard,
         effectActiveLight, rarityColors, flyTime, flashDuration, hideDelayInterval, delayHide, hideDuration,
         spinDegrees, flashMaxScale, flashFadeAlpha)
  METHODS(CardActivatePanel, ShowCardActivatePanel)
  static void Mark(FieldMarks& marks) {
    marks.ParameterNames("ShowCardActivatePanel", "cardId, customInfo, OnComplete");
  }

  std::vector<Showing> waiting;  // the first one shows
};

}  // namespace Varnholt
