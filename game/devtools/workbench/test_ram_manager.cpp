/*
 * Draws a column of buttons each frame and starts a scene change for the one that is pressed. The
 * changes are tasks that share `isLeaving`: the first to set it goes ahead, and others return at
 * once until it has ended.
 */
#include "game/devtools/workbench/test_ram_manager.h"

#include "engine/assets/asset.h"
#include "engine/devgui/gui.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/startup/cloud_manager.h"

namespace Varnholt {

constexpr int rowsAbove = 2;  // in the upper group
constexpr float gap = 10;     // to the lower one

bool TestRamManager::Row(int number, const char* label) const {
  float y = buttonY + float(number) * buttonHeight;
  // With the default sizes rows 0 and 1 are at 10 and 40, and row 2 is at 10 + 60 + 100 + 10 - 30
  // = 150; the next ones follow 30 apart.
  if (number >= rowsAbove) y += startButtonY + gap - buttonHeight;
  return Gui::Button({{buttonX, y}, {buttonWidth, buttonHeight}}, label);
}

void TestRamManager::OnFrame() {
  Gui::GetSkin().button.fontSize = fontSize;
  if (Row(0, "LoadLoginScene")) SwitchTo("InitialScene");
  if (Row(1, "Release")) UnloadUnusedAssets();
  if (Row(2, "LoadServicesScene")) SwitchToServices();
  if (Row(3, "LoadHomeScene")) SwitchTo("UI_Home");
  if (Row(4, "Load Init Scene")) LoadDirectly("Startup");
  if (Row(5, "Load empty scene old")) LoadDirectly("EmptyScene");
  if (Row(6, "Load empty scene old")) LoadDirectly("InitScene_Test");
}

Task<> TestRamManager::SwitchTo(std::string scene) {
  if (std::exchange(isLeaving, true)) co_return;
  co_await AddressableSceneManager::LoadNewScene(scene);
  isLeaving = false;
}

/// The services start once in a run: a second time their scene would lead nowhere.
Task<> TestRamManager::SwitchToServices() {
  // Asked here as well, for SwitchTo would return at once during another change, and the check
  // below would come too early. Setting the flag is left to SwitchTo, which would otherwise
  // refuse.
  if (isLeaving) co_return;
  co_await SwitchTo("CloudInitializeScene");
  if (CloudManager::instance && CloudManager::instance->initialized) CloudManager::instance->CheckMaintainance();
}

Task<> TestRamManager::LoadDirectly(std::string scene) {
  if (std::exchange(isLeaving, true)) co_return;
  co_await LoadScene(scene);
  isLeaving = false;
}

void TestRamManager::TEstPostEvent() { EventDispatcher::RaiseAllEventToTest(); }
void TestRamManager::TestEvent() { EventDispatcher::PostEvent(EventID::PlayPve, this); }

}  // namespace Varnholt
