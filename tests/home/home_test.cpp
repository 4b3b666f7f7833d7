#include "engine/animation/animator.h"
#include "engine/assets/text_asset.h"
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/look/quality_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/version_metadata.h"
#include "game/economy/currency_manager.h"
#include "game/home/feature_window.h"
#include "game/home/setting_popup.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/data_loader.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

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

void Press(std::string_view name) { FindNode(name)->Get<Button>()->Click(); }
void Win(int chapter) {
  Qov::QovApp::Instance().profile->UpdateRpg(chapter, 0);
  Qov::QovApp::Instance().profile->UpdateTouchedRpg(chapter, 0);
}
bool IsShown(std::string_view name) {
  Node* node = FindNode(name);
  return node && node->IsActive();
}

/// At home, with all tables, in a chapter of the campaign.
struct AtHome : StartedGame {
  explicit AtHome(int chapter) {
    for (const GameVersionConfig& table : ReadTable<GameVersionMetadata>("versions").configs)
      DataLoader::HandleConfig(table.name, GetAsset<TextAsset>(table.name).text);
    Win(chapter);
    AddressableSceneManager::LoadNewScene("UI_Home");
    Pass(1.5f);
  }
};

}  // namespace

TEST_CASE("a player without an account finds everything as it was") {
  DataFolder device;
  {
    StartedGame game;
    CHECK(CurrencyManager::Instance()->isInitialized);
    CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(1));
    CHECK(!HeroCollectionManager::Instance()->IsUnlockedHero(2));
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 7, "", "");
    HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, 2}});
  }
  StartedGame game;
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem) == 7);
  CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(2));
}

TEST_CASE("what is chosen in the settings holds at once and after a restart") {
  DataFolder device;
  for (bool isFirst : {true, false}) {
    CAPTURE(isFirst);
    StartedGame game;
    Node* screen = NewNode("screen");
    screen->Add<Canvas>();
    Copy(GetAsset<Node>("home/setting_popup"), screen)->SetActive(true);
    game.Pass(0.5f);
    if (isFirst) {
      for (const char* name : {"Sound", "Music", "Medium"}) Press(name);
      FindNode("UltimateBanner")->Get<Toggle>()->SetOn(false);
      game.Pass(0.5f);
    }
    CHECK(!PlayerPrefsData::GetSoundSetting());
    CHECK(!PlayerPrefsData::GetMusicSetting());
    CHECK(CoreData::Instance()->globalData.isOffUltimateBanner);
    CHECK(QualityManager::Instance()->GetQualityLevel()->vram == 1000);
    CHECK(FindNode("Sound")->Get<Animator>()->StateName() == "Switched off");
    CHECK(!FindNode("UltimateBanner")->Get<Toggle>()->IsOn());
    CHECK(FindNode("Medium")->FindChild("Tick")->IsActive());
    CHECK(!FindNode("High")->FindChild("Tick")->IsActive());
  }
}

TEST_CASE("a feature opens once over the home screen, and ends when it is closed or everything else does") {
  TestLoop loop;
  DefineScene("elsewhere", [](Node&) {});
  auto windows = [] { return FindAll<FeatureWindow>().size(); };
  for (const char* feature :
       {SceneName::QuestAndDailyReward, SceneName::AFKCollect, SceneName::HeroTraining, SceneName::QuestCarnival,
        SceneName::UIDEFENDER, SceneName::UITower, SceneName::UIBATTLEPASS, SceneName::AdventureLogScene,
        SceneName::LeaderboardScene, SceneName::DefenseBattleLogsScene, SceneName::StarterPack,
        SceneName::LimitOfferPack, SceneName::EventPack, SceneName::CharacterPack, SceneName::RatingPopup,
        SceneName::GameMode, SceneName::LeagueScene}) {
    CAPTURE(feature);
    auto open = [&] {
      AddressableSceneManager::LoadSceneAddictive(feature);
      AddressableSceneManager::LoadSceneAddictive(feature);
      loop.Pass(0.3f);
      AddressableSceneManager::LoadSceneAddictive(feature);
      loop.Pass(0.3f);
      CHECK(windows() == 1);
    };
    open();
    Press("Close");
    loop.Pass(0.3f);
    CHECK(windows() == 0);
    open();
    AddressableSceneManager::LoadNewScene("elsewhere");
    loop.Pass(0.3f);
    CHECK(windows() == 0);
  }
}

TEST_CASE("buttons and tabs of the home screen appear with the campaign") {
  DataFolder device;
  struct {
    int chapter;
    std::vector<const char*> shown, hidden;
  } stages[] = {{0, {"Leaderboard", "League", "Gift"}, {"Quests", "Carnival", "AdventureLog", "BattlePass", "Map"}},
                {1, {"Quests", "Carnival", "AdventureLog", "BattlePass"}, {"Gift", "Map"}},
                {3, {"Map"}, {"Expedition", "Training", "StarterPack"}},
                {6, {"Expedition", "Training", "StarterPack", "CharacterPack"}, {"Gift"}}};
  for (const auto& stage : stages) {
    CAPTURE(stage.chapter);
    AtHome home(stage.chapter);
    for (const char* name : stage.shown) CHECK_MESSAGE(IsShown(name), name);
    for (const char* name : stage.hidden) CHECK_MESSAGE(!IsShown(name), name);
  }
}

TEST_CASE("challenges lie over the home screen until another tab is chosen") {
  DataFolder device;
  AtHome home(10);
  auto isOpen = [] { return AddressableSceneManager::IsSceneLoaded(SceneName::GameMode); };
  for (const char* next : {"Heroes", "Close"}) {
    CAPTURE(next);
    for (int i = 0; i < 2; ++i) Press("Challenges");
    home.Pass(0.5f);
    CHECK(isOpen());
    CHECK(!IsShown("BattlePanel"));
    Press(next);
    home.Pass(0.5f);
    CHECK(!isOpen());
    CHECK(IsShown("HeroPanel") == (next == std::string("Heroes")));
    Press("Battle");
  }
}
