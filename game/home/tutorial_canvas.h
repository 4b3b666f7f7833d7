#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class ImageView;
}  // namespace Engine

namespace Varnholt {

/// The overlay through which every guided step of the game is shown.
class TutorialCanvas : public Singleton<TutorialCanvas> {
public:
  void ClearAllCallBack();

private:
  Ref<Button> btnClick, btnClose, btnCloseFeature;
  Ref<ImageView> iconFeature;
  FIELDS(TutorialCanvas, btnClick, btnClose, btnCloseFeature, iconFeature)
};

}  // namespace Varnholt
