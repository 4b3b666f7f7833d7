#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

class ModelView;

/// A new hero fills the screen: light gathers, the hero lands in it, then comes the banner with the name, and last what
/// the hero is good at. One at a time: others wait until the one on the screen is closed.
class UnlockHeroPanel : public Component {
public:
  void Init();
  /// `onClose` runs when this hero is closed, also when another one follows.
  void Show(int heroId, Callback<> onClose);

  void OnEnable() override;
  void OnDisable() override;

private:
  struct Reveal {
    int heroId = 0;
    Callback<> onClose;
  };

  void Begin();
  void ShowWords(int heroId);
  void OnClose();
  Task<> Play(int heroId, int number);
  Task<> ShowBanner(int heroId, int number);
  Task<> ShowInfo(int number);
  void SwitchTo(bool isComplete);
  /// Whoever comes later finds that another hero is on the screen, or none.
  bool IsOn(int number) const { return IsAlive() && number == revealNumber; }

  Ref<ModelView> view;
  Ref<Node> heroParent;             // in the studio of the view
  std::vector<Ref<Node>> arrivals;  // the light that comes with the hero
  Ref<Node> background1, background2, heroInfo;
  Ref<Label> txtName, txtClass, txtNote;
  Ref<Panel> imgClass;
  Ref<Button> btnClose;
  Ref<Node> heroBannerParent;
  // Seconds until the hero lands, and from then on.
  float timeGather = 0.9f, timeShowBanner = 0.7f, timeAnimate = 1.9f;
  FIELDS(UnlockHeroPanel, view, heroParent, arrivals, background1, background2, heroInfo, txtName, txtClass, txtNote,
         imgClass, btnClose, heroBannerParent, timeGather, timeShowBanner, timeAnimate)

  std::vector<Reveal> reveals;  // the first one is on the screen
  int revealNumber = 0;         // grows when one begins, and when it ends
};

}  // namespace Varnholt
