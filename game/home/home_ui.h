#pragma once
#include "engine/tweens/tween.h"
#include "game/core/singleton.h"

namespace Engine {
class OutlineRenderer;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

/// The home screen.
class HomeUI : public Singleton<HomeUI> {
public:
  static constexpr float ARROWS_MOVE_TIME = 0.4f;  // seconds

  Ref<OutlineRenderer> selectionOutlineController;

  /// Lets the arrows around the chosen button of the bottom bar glide to another one.
  void SetArrowsPosition(const Ref<Rectangle>& buttonRect);
  /// Into the next battle of the campaign.
  void Play();
  void OpenShop();

private:
  Routine MoveArrows(Ref<Rectangle> buttonRect);

  Ref<Rectangle> arrows;
  FIELDS(HomeUI, selectionOutlineController, arrows)
  METHODS(HomeUI, Play, OpenShop)

  RoutineHandle moving;
};

}  // namespace Varnholt
