#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Camera;
}  // namespace Engine

namespace Varnholt {

/// A sign on the screen that follows the castle, with a message or a button; it shrinks as the camera zooms out.
class LoadTextRepairCastle : public Component {
public:
  void ShowText() { Show(false); }
  void ShowBtnFix() { Show(true); }
  void UpdateScale();

  void OnStart() override;
  void OnLate() override;

  Ref<Node> target;
  Vec3 offset{0};
  Ref<FloatVariable> cameraZoomVariable;  // 0 is half size, 1 full
  Ref<Button> btnFix;
  Ref<Node> contentText;
  FIELDS(LoadTextRepairCastle, target, offset, cameraZoomVariable, btnFix, contentText)
  METHODS(LoadTextRepairCastle, ShowText, ShowBtnFix)

private:
  void Show(bool withButton);

  Ref<Camera> mainCamera;
};

}  // namespace Varnholt
