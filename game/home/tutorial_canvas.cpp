#include "game/home/tutorial_canvas.h"

#include "engine/ui/control.h"
#include "engine/ui/image_view.h"

namespace Varnholt {

void TutorialCanvas::ClearAllCallBack() {
  for (const Ref<Button>& button : {btnClick, btnClose, btnCloseFeature}) button->clicked.RemoveAll();
  iconFeature->SetSprite(nullptr);
}

}  // namespace Varnholt
