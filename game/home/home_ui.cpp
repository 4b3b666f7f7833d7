#include "game/home/home_ui.h"

#include "engine/graphics/outline_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/rectangle.h"
#include "game/battle/battle_mode.h"
#include "game/core/localization_manager.h"
#include "game/core/notification_controller.h"
#include "game/core/scene_loader_helper.h"
#include "game/core/transition_fx.h"

namespace Varnholt {

void HomeUI::SetArrowsPosition(const Ref<Rectangle>& buttonRect) {
  moving.Stop();
  if (arrows) moving = StartRoutine(MoveArrows(buttonRect));
}

Routine HomeUI::MoveArrows(Ref<Rectangle> buttonRect) {
  // Followed frame by frame: the bar lays its buttons out anew while the chosen one swells.
  for (float time = 0; time < ARROWS_MOVE_TIME && buttonRect; time += Time::Frame()) {
    arrows->SetAnchoredPosition({buttonRect->AnchoredPosition().x, arrows->AnchoredPosition().y});
    arrows->SetSize(buttonRect->Size());
    co_await NextFrame();
  }
}

void HomeUI::Play() {
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
}

void HomeUI::OpenShop() {
  NotificationController::instance->ShowPopupNotEnoughResources(
      [] { NotificationController::instance->ShowToast(LocalizationManager::GetLocalizedValue("SHOP_SOON")); });
}

}  // namespace Varnholt
