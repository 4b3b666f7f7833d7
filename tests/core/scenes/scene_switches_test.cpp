/*
 * Switches between two busy scenes 200 times and compares the memory in use with an early reading.
 * Each scene holds a BusyScreen that, on starting, leaves listeners, sounds, a message box, loads,
 * tweens and routines running. It ends none of them itself, so whatever the engine and managers
 * fail to clean up adds up over the switches.
 */
#include "tests/core/scenes/scene_switches_test.h"

#include "engine/tweens/tween.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/popups/popup_scheduler.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/sound/music_change.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/memory_in_use.h"
#include "tests/engine/ui/interface.h"

namespace Varnholt {

void BusyScreen::OnStart() {
  for (EventID id : {EventID::EndGame, EventID::UpdateCurrencyText})
    EventDispatcher::RegisterListener(id, this, &BusyScreen::Hear);
  LocalizationManager::instance->onLanguageChange.Add(this, &BusyScreen::Hear);
  SoundManager::instance->PlayButtonX();
  Node* music = NewNode("music", node);
  // Inactive until the clips are set, so that the component is enabled with its music in place.
  music->SetActive(false);
  music->Add<MusicChange>()->audioClips = {&GetAsset<AudioClip>("island")};
  music->SetActive(true);

  NotificationController& box = *NotificationController::instance;
  // The 60 s are far longer than the screen lives, so the box is still waiting when the scene
  // goes.
  box.Initialize().SetText("Wait").WithYesButton("OK", {this, [this] { Hear(); }}).WithTimeout(60).Show();
  box.ShowToast("Busy");
  Copy(GetAsset<Node>("trials/notice_banner"), node)->Get<PopUpScheduler>()->SchedulePopup("News");

  auto* gains = Copy(GetAsset<Node>("core/gains"), node)->Get<CurrencyEffectManager>();
  gains->AddCurrencyEff({0, 0, 0}, {500, 500, 0}, 0, 10, nullptr, 30, 250);

  AddressableSceneManager::LoadSceneAddictive("feature");
  // The task is dropped, so nobody here awaits the load when the scene ends.
  InSceneAssetManager::Instance()->LoadAssetAsync<Node>("core/popup");
  Tween::Scale(node, 2, 1).BackAndForth();
  StartRoutine(Walk());
  After("Hear", 60);
}

Routine BusyScreen::Walk() {
  // Never returns; it ends only when it is stopped from outside.
  for (;;) co_await Seconds(1);
}

}  // namespace Varnholt

using namespace Varnholt;

TEST_CASE("nothing outlives its scene: 200 switches leave memory as it was") {
  DataFolder folder;
  TestInterface test;
  // BusyScreen uses the managers through their instances, so they must exist before the first
  // switch.
  Copy(GetAsset<Node>("core/managers"));
  for (const char* name : {"home", "battle"})
    DefineScene(name, [](Node& root) { NewNode("screen", &root)->Add<Rectangle>()->node->Add<BusyScreen>(); });
  DefineScene("feature", [](Node& root) { NewNode("panel", &root)->Add<Rectangle>(); });

  size_t settled = 0;
  for (int i = 0; i <= 200; ++i) {
    Task<bool> switching = AddressableSceneManager::LoadNewScene(i % 2 ? "battle" : "home");
    // Runs 3, 4 or 5 frames in turn.
    test.Frame(3 + i % 3);  // the feature comes in time, too late, or just then
    CHECK(switching.IsDone());
    // Read after 21 rounds, when things that are made once and kept should be there already.
    if (i == 20) settled = MemoryInUse();
  }
  CHECK(LoadedScenes().size() <= 3);
  // 180 switches follow the reading. If each left a single block of 16 bytes, that would be 2880
  // bytes, and the check would fail.
  constexpr size_t leastThatStays = 180 * 16;  // when each switch leaves something; other threads may hold a little
  CHECK(MemoryInUse() < settled + leastThatStays);
}
