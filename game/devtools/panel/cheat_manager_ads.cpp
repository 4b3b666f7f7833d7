// Offers, and the videos that players may watch.
#include "engine/services/marketing.h"
#include "engine/ui/controls/control.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/devtools/panel/text_page.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void CheatManager::ListenToAds() {
  // Set silently, as this only shows the stored choice and nobody has tapped the toggle.
  adsDebug->SetOnSilently(PlayerPrefsData::GetAdsDebug());
  // The debugger's title and text arrive through this event and go to the panel's own text page,
  // so ShowMediationDebug and ShowCreativeDebug need only ask for it.
  AdMediation::Get().debuggerShown.Add(
      this, [this](const std::string& title, const std::string& text) { adDebugger->Show(title, text); });
}

void CheatManager::ShowPopup(const std::string& sceneName) {
  if (!HomeUI::Exists()) return;  // what they show is there only at home
  AddressableSceneManager::LoadSceneAddictive(sceneName);
  Close();
}

void CheatManager::AdsDebug(bool isOn) { PlayerPrefsData::SetAdsDebug(isOn); }

void CheatManager::ShowMediationDebug() {
  AdMediation::Get().ShowDebugger();
  Close();
}

// Opens the same debugger as ShowMediationDebug, but passes true to choose the other view.
void CheatManager::ShowCreativeDebug() {
  AdMediation::Get().ShowDebugger(true);
  Close();
}

}  // namespace Varnholt
