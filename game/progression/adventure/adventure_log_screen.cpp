/*
 * Holds the opening and closing that the log's screens share. Enabling the screen sets the raycast
 * block and starts InitListLevel, which the derived screen supplies; FinishOpening then takes away
 * the loading effect, remembers the progress and hides the home content. Close brings the home
 * screen back and fades this one out.
 */
#include "game/progression/adventure/adventure_log_screen.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/adventure/adventure_log_manager.h"

namespace Varnholt {

constexpr float closingTime = 0.15f;  // seconds

void AdventureLogScreen::OnStart() {
  backBtn->clicked.Add(this, [this] { Close(); });
}

void AdventureLogScreen::OnEnable() {
  TutorialCanvas::SetRayCastBlock(true);
  InitListLevel().Forget();
}

// Lifts the block here rather than in Close, so that it also goes when the screen is disabled in
// another way.
void AdventureLogScreen::OnDisable() { TutorialCanvas::SetRayCastBlock(false); }

Task<> AdventureLogScreen::Close() {
  // A second tap during the fade would otherwise start Close again.
  backBtn->SetInteractable(false);
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattleLog();
  // Not awaited: the unloading is set going first and the fade runs alongside it.
  AddressableSceneManager::UnloadAfter(node).Forget();
  co_await Tween::Fade(Ref<AlphaGroup>(Get<AlphaGroup>()), 0, closingTime).InRealTime();
  // The component may have been destroyed during the fade, so its node is touched only if it is
  // still there.
  if (IsAlive()) node->SetActive(false);
}

const std::vector<AdventureLogLevelData>& AdventureLogScreen::Levels() {
  return ServiceContainer::instance->adventureLogData->adventureLogLevelData;
}

void AdventureLogScreen::ReportPassed(const AdventureLogLevelData& level) {
  if (!CoreAnalytic::Exists()) return;
  // The level's number is part of the first name, which keeps the reports of different levels
  // apart.
  CoreAnalytic::Instance()->LogEvent(
      EventName::adventure_log_rewards + std::to_string(level.level), true, EventName::adventure_log_rewards,
      {{EventParam::chapter, level.unlockChapter}, {EventParam::stage, level.unlockStage}});
}

void AdventureLogScreen::FinishOpening() {
  LoadingFX::ToggleIfThere(false);
  CacheGameConfigs::Get().SetOldAdvRpgIndex(AdventureLogManager::GetMedal());
  if (HomeUI::Exists()) HomeUI::Instance()->HideContent();
}

}  // namespace Varnholt
