/*
 * Runs the life of the testers' panel: its floating button, its content and its tabs. Waking
 * builds the building labels and the figures, and starting fills the lists and connects the ads.
 * After that each frame updates the button and, while the panel is open, the figures, and the late
 * hook draws the labels if they are switched on.
 */
#include "game/devtools/panel/cheat_manager.h"

#include "engine/time/clock.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/devtools/cards/test_card_ui_controller.h"
#include "game/devtools/chapters/complete_chapter_shortcut.h"
#include "game/devtools/hooks.h"
#include "game/devtools/overlays/building_data_renderer.h"
#include "game/devtools/overlays/overlays.h"
#include "game/devtools/panel/text_page.h"
#include "game/devtools/sandbox/cheat_mode_manager.h"
#include "game/devtools/sandbox/cheat_mode_ui.h"

namespace Varnholt {

constexpr Color otherTab{1, 1, 1, 1}, chosenTab{0, 1, 0, 1};
constexpr float averaging = 0.03f;  // how much the last frame counts

void DevTools::ShowOnBtn(bool show) {
  if (CheatManager::Exists()) CheatManager::Instance()->ShowOnBtn(show);
}

// Defined here because the header only declares BuildingDataRenderer, and the unique_ptr needs the
// whole type to destroy it.
CheatManager::CheatManager() = default;
CheatManager::~CheatManager() = default;

void CheatManager::OnWake() {
  Singleton::OnWake();
  // A second manager stops here, so it does not make another renderer that would take over as the
  // instance.
  if (!IsSingleton()) return;
  if (IsDeveloperMode()) ShowOnBtn(true);
  buildingData = std::make_unique<BuildingDataRenderer>();
  BuildFigures();
}

void CheatManager::OnEnable() { OpenTab(CheatTab::TabResource); }

void CheatManager::OnStart() {
  FillResources();
  FillChapters();
  ListenToAds();
}

void CheatManager::OnFrame() {
  // One slow frame moves the figure little: at 0.02 s, a frame of 0.1 s gives 0.02 + 0.08 * 0.03 =
  // 0.0224.
  _avgFps += (Time::FrameUnscaled() - _avgFps) * averaging;
  // Outside developer mode the button keeps whatever state ShowOnBtn last gave it.
  if (IsDeveloperMode()) ShowOnBtn(AreOverlaysShown());
  if (content->IsActive()) ShowFigures();
}

void CheatManager::OnLate() {
  if (_showEntityData) buildingData->Render();
}

// ---- open and closed

void CheatManager::ShowOnBtn(bool show) { onBtn->SetActive(show); }
void CheatManager::Open() { content->SetActive(true); }
void CheatManager::Close() {
  content->SetActive(false);
  ShowOnBtn(true);
}

void CheatManager::ShowObjectSpawn() {
  CheatModeUI* sandbox = CheatModeManager::Exists() ? CheatModeManager::Instance()->GetCheatModeUI() : nullptr;
  if (sandbox) sandbox->ToggleObjectPanel();
  Close();
}

// The entries refer to the fields of this manager, so the array must not outlive it.
std::array<CheatManager::Tab, 5> CheatManager::Tabs() const {
  return {{{CheatTab::TabGame, tabGame, btnbGame},
           {CheatTab::TabResource, tabResource, btnResource},
           {CheatTab::TabAds, tabAds, btnAds},
           {CheatTab::TabDebug, tabDebug, btnDebug},
           {CheatTab::TabCheatHero, tabTestHero, btnHero}}};
}

void CheatManager::OpenTab(CheatTab tab) {
  // Choosing the open tab again changes nothing. The first call always gets through, since
  // tabCheat begins as None.
  if (std::exchange(tabCheat, tab) == tab) return;
  for (const Tab& each : Tabs()) {
    each.page->SetActive(each.tab == tab);
    each.button->node->Get<Panel>()->SetColor(each.tab == tab ? chosenTab : otherTab);
  }
}

}  // namespace Varnholt
