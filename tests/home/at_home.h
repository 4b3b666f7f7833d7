/// The home screen for tests, with the player of a device.
#pragma once
#include "engine/assets/text_asset.h"
#include "engine/graphics/window.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/version_metadata.h"
#include "game/home/offers/character_pack_controller.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/data_loader.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

namespace Varnholt {

/// The game as somebody starts it on a device, with what is kept there.
struct StartedGame : TestLoop {
  StartedGame() {
    Window::Resize({1080, 1920});
    Copy(GetAsset<Node>("core/managers"));
    Qov::RemoteConfigSDK::Instance()->EndLoad();
    Pass(0.5f);
    Qov::QovApp& app = Qov::QovApp::Instance();
    app.CreateDefaultProfile();
    app.isLoggedIn = true;  // else nothing that changes would be kept
    AuthenticationManager::Instance()->LoadPlayerProfile(AuthenticationManager::DEFAULT_USER_ID, app.profile);
  }
};

/// At home, with all tables, in a chapter of the campaign. Nothing more is offered by itself that day.
struct AtHome : StartedGame {
  explicit AtHome(int chapter) {
    for (const GameVersionConfig& table : ReadTable<GameVersionMetadata>("versions").configs)
      DataLoader::HandleConfig(table.name, GetAsset<TextAsset>(table.name).text);
    Qov::QovApp::Instance().profile->UpdateRpg(chapter, 0);
    Qov::QovApp::Instance().profile->UpdateTouchedRpg(chapter, 0);
    PlayerPrefsData::SetIsShowStater(true);
    CharacterPackController::Instance()->SetCharacterPackShowingCount(2);
    // Else the sign-in, once it knows the time, begins to count anew.
    VnUserProfile& profile = *Qov::QovApp::Instance().profile;
    profile.dayOpenApp = profile.dailyRewardProfile.dateClaimDailyReward = PlayerDay::Today();
    Enter();
  }
  void Enter(float seconds = 1.5f) {
    AddressableSceneManager::LoadNewScene("UI_Home");
    Pass(seconds);
  }
};

/// Anywhere in a screen, also while it is hidden.
inline Node& Inside(std::string_view screen, const std::string& name) {
  for (Rectangle* area : FindNode(screen)->GetAllInChildren<Rectangle>(true))
    if (area->node->name == name) return *area->node;
  throw std::out_of_range("there is no " + name);
}
inline void Press(std::string_view name) { FindNode(name)->Get<Button>()->Click(); }

}  // namespace Varnholt
