/*
 * Drives the home screen as a player does: cases start a game at some chapter, prepare saved data,
 * press buttons by name, let time pass and read what labels, nodes and managers then say. The
 * managers are singletons that the game and the test share, so a case changes them directly and
 * mostly enters the screen again to make it take up the change. The DataFolder comes first in each
 * case and outlives the games started on it, which is how restarts are tested. The lengths of the
 * waits matter, since some checks look at the middle of an animation and others at its end.
 */
#include "engine/animation/animator.h"
#include "engine/files/preferences.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/graphic.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/buildings/gold_mine/gold_mine_system.h"
#include "game/buildings/gold_mine/goldminer.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/look/quality_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/core/widgets/buttons/button_animator_controller.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/economy/rewards/unlock_hero_panel.h"
#include "game/economy/stamina_manager.h"
#include "game/heroes/hero_skin_chooser.h"
#include "game/home/home_ui.h"
#include "game/home/player/ui_player_info.h"
#include "game/home/settings/setting_popup.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

// False for a node that isn't found as well as for an inactive one, so a check that something is
// hidden holds in both cases.
bool IsShown(std::string_view name) {
  Node* node = FindNode(name);
  return node && node->IsActive();
}

}  // namespace

TEST_CASE("a player without an account finds everything as it was") {
  DataFolder device;
  {
    // The inner block ends the first game before the second one starts, so what the second finds
    // must have come from the device.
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
  // The first round changes the settings and the second only reads them. Pressing again would
  // switch sound and music back on.
  for (bool isFirst : {true, false}) {
    CAPTURE(isFirst);
    StartedGame game;
    QualityManager::Instance()->levels.pop_back();  // a remote value may list two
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
    // The list of levels is one shorter than usual, and the popup must not offer a button for the
    // level that was taken away.
    CHECK(!IsShown("Low"));
  }
}

TEST_CASE("buttons and tabs of the home screen appear with the campaign") {
  DataFolder device;
  // A name is often hidden in one row and shown in a later one, which pins down when it appears:
  // Map is hidden at chapters 0 and 1 and shown at 3, Expedition is hidden at 3 and shown at 6.
  struct {
    int chapter;
    std::vector<const char*> shown, hidden;
  } stages[] = {{0, {"Leaderboard", "League"}, {"Quests", "Carnival", "AdventureLog", "Bag", "BattlePass", "Map"}},
                {1, {"Quests", "Carnival", "AdventureLog", "Bag"}, {"Map", "Blacksmith", "GiftCode"}},
                {3, {"BattlePass", "Map", "Blacksmith"}, {"Expedition", "Training", "StarterPack"}},
                {6, {"Expedition", "Training", "StarterPack", "CharacterPack"}, {}}};
  for (const auto& stage : stages) {
    CAPTURE(stage.chapter);
    AtHome home(stage.chapter);
    for (const char* name : stage.shown) CHECK_MESSAGE(IsShown(name), name);
    for (const char* name : stage.hidden) CHECK_MESSAGE(!IsShown(name), name);
  }
}

TEST_CASE("before there is an island, its league names the chapter that opens it") {
  DataFolder device;
  AtHome home(2);
  // The button can be seen from the beginning, so pressing it too early has to be answered with a
  // message.
  Press("League");
  CHECK(FindNode("Message")->Get<Label>()->Text() == "Play chapter 4 to unlock this feature!");
}

TEST_CASE("the campaign goes on up to the last chapter of its table") {
  DataFolder device;
  AtHome home(7);
  // Seven entries have the indices 0 to 6, so a player at chapter 7 has gone past the end of the
  // table.
  ServiceContainer::instance->campaignData->levelData.resize(7);
  Press("Adventure");
  CHECK(FindNode("Message")->Get<Label>()->Text() == Localized("HOME_CAMPAIGN_END"));
}

TEST_CASE("a new language shows at once, also in what the game has put together") {
  DataFolder device;
  AtHome home(7);
  ServiceContainer::instance->adventureLogData->adventureLogLevelData.clear();  // nothing is left to reach
  // Entering again makes the screen take up the emptied table. The language changes only after
  // that, so the labels checked below must follow without another visit.
  home.Enter();
  LocalizationManager::instance->LoadDictionary("German");
  // Chapters are counted from zero here and from one on the screen, so 7 is shown as 8.
  CHECK(Inside("BattlePanel", "Stage").Get<Label>()->Text() == "Kapitel 8");
  CHECK(Inside("CharacterPack", "Caption").Get<Label>()->Text() == "Säbel-Tänzerin");
  CHECK(Inside("Medals", "Label").Get<Label>()->Text() == "Max.");
}

TEST_CASE("no message leads to the shop before it is open") {
  DataFolder device;
  for (const int chapter : {4, 5, 6}) {
    CAPTURE(chapter);
    AtHome home(chapter);
    NotificationController& box = *NotificationController::instance;
    // Looks the button up at each call, since every message may change its text.
    const auto answer = [] { return FindNode("Yes")->GetInChildren<Label>()->Text(); };
    box.ShowLack({});
    // At chapters 4 and 5 the message can only be confirmed. From 6 on it leads to the shop, and
    // then a way to decline is needed too.
    CHECK(answer() == (chapter < 6 ? "OK" : "Go To Shop"));
    box.ShowPopupNotEnoughResources({});
    CHECK(answer() == (chapter < 6 ? "OK" : "Shop"));
    CHECK(IsShown("No") == (chapter >= 6));
  }
}

TEST_CASE("what opens with a chapter is presented until its button is tapped, and its first tickets come once") {
  DataFolder device;
  // Each row names the chapter at which a feature opens, the title shown for it, the button that
  // the hand points at and the tickets the player then owns.
  struct {
    int chapter;
    const char *feature, *title, *button;
    std::vector<std::pair<CurrencyType, int>> tickets;
  } introductions[] = {
      {0, "HeroManagement", "Heroes", "Heroes"},
      {1, "BattlePass", "Battle pass", "BattlePass"},
      {4, "Relic", "Relics", "Relics"},
      {6, "Shop", "Shop", "Shop"},
      {8, "NewTeamSlot", "Third hero", "AdventureLog"},  // where somebody waits who could stand there
      {10,
       "GameMode",
       "Challenges",
       "Challenges",
       {{CurrencyType::GoldRushTicket, 3}, {CurrencyType::SoulRushTicket, 3}}},
      {12,
       "TowerDefender",
       "Crystal defence",
       "Challenges",
       {{CurrencyType::TowerTicket, 4}, {CurrencyType::DefenderTicket, 1}}}};  // one since the tab was seen
  for (const auto& one : introductions) {
    CAPTURE(one.feature);
    AtHome home(one.chapter);
    // Two visits without a tap: the presentation has to come back, while the tickets must not.
    // Three GoldRushTickets are still three on the second visit, not six.
    for (int visit = 1; visit <= 2; ++visit) {
      CAPTURE(visit);
      home.Enter();
      CHECK(FindNode("FeatureText")->Get<Label>()->Text() ==
            "<color=yellow>" + std::string(one.title) + "</color> Unlocked");
      CHECK(HomeUI::Instance()->showTutStatus == ShowTutorialStatus::Show);
      CHECK(IsShown("Block"));
      for (const auto& [type, amount] : one.tickets)
        CHECK(CurrencyManager::Instance()->GetCurrencyAmount(type) == amount);
    }
    // The button of the battle pass is active already but scaled to nothing until its presentation
    // is closed. The std::string makes this a comparison of text and not of pointers.
    if (one.button == std::string("BattlePass")) CHECK(FindNode(one.button)->LocalScale().x == 0);
    Press("CloseFeature");
    // The hand appears some time after the panel is closed. Until its button is tapped the step
    // stays 0, so a player who leaves now is shown the feature again.
    home.Pass(2.5f);
    CHECK(IsShown(one.button));
    CHECK(PlayerPrefsData::GetFtueStep(one.feature) == 0);
    Press("GuidedButton");
    home.Pass(1);
    CHECK(PlayerPrefsData::GetFtueStep(one.feature) >= 1);
    const std::string_view feature = one.feature;
    // For these three the guidance goes on behind the tapped button, so both veils must still be
    // there. For the others a veil left behind would keep the player from going on.
    const bool isLedOn = feature == "Relic" || feature == "Shop" || feature == "TowerDefender";  // on that tab
    for (const char* veil : {"Block", "Dark"}) CHECK_MESSAGE(IsShown(veil) == isLedOn, veil);
    home.Enter();
    CHECK(HomeUI::Instance()->showTutStatus == ShowTutorialStatus::NotShow);
    CHECK(!IsShown("NewFeature"));
  }
}

TEST_CASE("whoever comes home to the heroes' tab is shown what is new as well, and can go on") {
  DataFolder device;
  for (const auto& [chapter, button] : {std::pair(0, "Heroes"), {1, "BattlePass"}}) {
    CAPTURE(button);
    AtHome home(chapter);
    // Both flags are set before entering, because the screen reads them on arrival to decide which
    // tab it opens.
    GameEventManager::Instance()->isNeedFadeOut = GameEventManager::Instance()->isNeedOpenHeroTab = true;
    home.Enter(3);
    // At chapter 0 the hand points at a button within reach of the heroes' tab. At chapter 1 the
    // battle pass is presented, and the heroes' panel has to give way to it.
    CHECK(IsShown("HeroPanel") == (chapter == 0));
    Press("CloseFeature");
    home.Pass(2.5f);
    CHECK(IsShown(button));
    Press("GuidedButton");
    home.Pass(0.5f);
    // Goes through the Blockers themselves, as a lookup by name would give one node and could miss
    // a second.
    for (const Blocker* blocker : FindAll<Blocker>()) CHECK_MESSAGE(blocker->node->name != "Block", button);
  }
}

TEST_CASE("a new place in the team is presented to whoever is in the heroes' tab already") {
  DataFolder device;
  AtHome home(8);
  // With two more heroes there is somebody who can take the new place.
  for (int hero : {2, 3}) HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, hero}});
  // The features of earlier chapters count as done, or one of them would be presented in place of
  // the team slot.
  for (const char* feature : {"HeroManagement", "BattlePass", "Relic", "Shop", "Training"})
    PlayerPrefsData::SetFtueStep(feature, 9);
  GameEventManager::Instance()->isNeedFadeOut = GameEventManager::Instance()->isNeedOpenHeroTab = true;
  home.Enter(3);
  CHECK(IsShown("HeroPanel"));
  Press("CloseFeature");
  home.Pass(2.5f);
  Press("GuidedButton");
  home.Pass(1);
  CHECK(PlayerPrefsData::GetFtueStep("NewTeamSlot") == 2);
  CHECK(IsShown("Unlocked"));
  // The mark of the new place is there for one look: leaving the tab and coming back must clear
  // it.
  Press("Battle");
  Press("Heroes");
  CHECK(!IsShown("Unlocked"));
}

TEST_CASE("counters begin with the old amounts, and fill with what the last battle brought") {
  DataFolder device;
  AtHome home(2);
  // The manager holds the final amounts from the start. The list below only tells which part of
  // them is new, so the counters can begin lower.
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, 500, "", "");
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 9, "", "");
  auto currency = [](CurrencyType type, int amount) { return GameResource{ItemCategory::Currency, int(type), amount}; };
  // Coins come twice and have to be added up. Stamina and a hero are in the list as well and must
  // not disturb the counters.
  CacheGameConfigs::Get().listBattleResource = {currency(CurrencyType::Coin, 100), currency(CurrencyType::Gem, 5),
                                                currency(CurrencyType::Coin, 20),  currency(CurrencyType::Stamina, 7),
                                                currency(CurrencyType::Wood, 3),   {ItemCategory::Character, 2, 1}};
  auto shown = [](CurrencyType type) { return HomeUI::Instance()->GetText(type)->Text(); };
  home.Enter(1);
  // 500 coins less the 100 and 20 just won make 380, and 9 gems less 5 make 4.
  CHECK(shown(CurrencyType::Coin) == "380");
  CHECK(shown(CurrencyType::Gem) == "4");
  // None is owned although 3 were won, so the subtraction would give -3. The counter has to stop
  // at zero.
  CHECK(shown(CurrencyType::Wood) == "0");  // spent before the player came home
  home.Pass(3);
  CHECK(shown(CurrencyType::Coin) == "500");
  CHECK(shown(CurrencyType::Gem) == "9");
  // The list is used up by the visit, or the next one would play the same gains again.
  CHECK(CacheGameConfigs::Get().listBattleResource.empty());
}

TEST_CASE("nothing flies over the screen for which the player leaves the home screen at once") {
  DataFolder device;
  AtHome home(2);
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, 500, "", "");
  CacheGameConfigs::Get().listBattleResource = {{ItemCategory::Currency, int(CurrencyType::Coin), 100}};
  // Whether an icon can be seen depends on its image being enabled, as the component alone may
  // exist while nothing flies.
  auto isAnySeen = [] {
    return std::ranges::any_of(FindAll<CurrencyIconPoolMember>(),
                               [](auto* icon) { return icon->template Get<ImageView>()->IsEnabled(); });
  };
  for (const bool isFlying : {false, true}) {
    CAPTURE(isFlying);
    // After 0.2 seconds no icon has started yet, after 0.9 some are on their way. Leaving has to
    // work in both states.
    home.Enter(isFlying ? 0.9f : 0.2f);
    CHECK(isAnySeen() == isFlying);
    Press("Adventure");
    // Looks twenty times over two seconds, so that an icon which starts late is noticed too.
    for (int i = 0; i < 20; ++i, home.Pass(0.1f)) CHECK(!isAnySeen());
    // With the flight called off the counter must still reach the full amount and not stay at 400.
    CHECK(HomeUI::Instance()->GetText(CurrencyType::Coin)->Text() == "500");
    // The visit has used up the list, so the second round needs a new gain.
    CacheGameConfigs::Get().listBattleResource = {{ItemCategory::Currency, int(CurrencyType::Coin), 100}};
  }
}

TEST_CASE("a new hero waits until the player has answered whether to go on with a run") {
  DataFolder device;
  AtHome home(2);
  HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, 2}});
  RewardManager::Instance()->StoreUnlockHero(2);
  // Saves a run that can be continued. Now the question about it and the new hero both want to
  // open on arrival.
  PVEDataManager::Instance()->SaveData(1, 0, 0, 1, {}, {}, {}, {});
  home.Enter(4);
  CHECK(NotificationController::instance->IsShowing());
  CHECK(!Find<UnlockHeroPanel>());
  Press("No");
  home.Pass(1);
  CHECK(Find<UnlockHeroPanel>());
}

TEST_CASE("the team stands in the order of its ids; heroes 1 and 2 as a pair") {
  DataFolder device;
  // Places belong to the sorted ids, not to the order in which the team is saved: for {3, 1, 2}
  // hero 1 stands in the Middle, 2 on the Left and 3 on the Right.
  struct {
    std::vector<int> team;
    std::vector<const char*> places;
  } cases[] = {{{1}, {"Middle"}},
               {{2, 1}, {"LeftOfPair", "RightOfPair"}},
               {{10, 1}, {"LeftOfTwo", "RightOfTwo"}},
               {{3, 1, 2}, {"Middle", "Left", "Right"}}};
  AtHome home(2);
  for (int id : {2, 3, 10}) HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, id}});
  for (auto& one : cases) {
    // The team is copied before it is sorted below, so the service gets the unsorted ids.
    const std::vector<std::optional<int>> team(one.team.begin(), one.team.end());
    ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData(team);
    // Going to another tab and back makes the screen set up the saved team.
    for (const char* tab : {"Heroes", "Battle"}) Press(tab);
    home.Pass(1);
    std::ranges::sort(one.team);
    // Heroes of the team before must be gone, or more choosers than members would be found.
    CHECK(FindAll<HeroSkinChooser>().size() == one.team.size());
    for (size_t i = 0; i < one.team.size(); ++i) {
      CAPTURE(one.places[i]);
      auto* hero = FindNode(one.places[i])->GetInChildren<HeroSkinChooser>();
      // REQUIRE ends the case here, since the next line reads through the pointer.
      REQUIRE(hero);
      CHECK(hero->heroId == one.team[i]);  // in order
    }
  }
}

TEST_CASE("more energy than there is room for fills its bar") {
  DataFolder device;
  AtHome home(2);
  auto energy = [] { return FindNode("Stamina"); };
  auto show = [&] { return energy()->FindChild("Label")->Get<Label>()->Text(); };
  StaminaManager::Instance()->SetupStamina();
  StaminaManager::Instance()->AddStamina(5);
  // The 30 of a full store and the 5 added may go over the limit, but the bar stops at 1 and no
  // waiting time is shown.
  CHECK(show() == "35/30");
  CHECK(energy()->Get<Bar>()->Part() == 1);
  CHECK(!IsShown("Time"));
  StaminaManager::Instance()->MinusStamina(20, "", "");
  home.Pass(0.1f);
  // 35 less 20 leaves 15, which is half of 30. Being below the limit starts the countdown, and a
  // moment after its start 12 minutes read as 11:59.
  CHECK(show() == "15/30");
  CHECK(energy()->Get<Bar>()->Part() == 0.5f);
  CHECK(FindNode("Time")->Get<Label>()->Text() == "11:59");
}

TEST_CASE("a gold mine's gold is the player's with the tap, and its counter follows") {
  DataFolder device;
  AtHome home(2);
  auto* mine = Copy(GetAsset<Node>("buildings/gold_mine"))->Get<Goldminer>();
  // The first argument is the number of the mine, which also ends the key of its saved time,
  // LastCollectTime4.
  mine->Init(4, 5, 1, nullptr);
  home.Pass(0.1f);
  CHECK(!IsShown("GoldPanel"));
  mine->generateResourceSpeed = 10;
  CHECK(GoldMineSystem::GetGold(10, 4) == 0);  // its clock has just begun
  Qov::QovApp& app = Qov::QovApp::Instance();
  // At 10 a second, 5.63 seconds and the 0.1 that pass before the tap make 57.3, of which the
  // whole 57 are paid out.
  app.SetString("LastCollectTime4", (WorldTimeAPI::GetCurrentUtcDateTime() - TimeSpan::FromSeconds(5.63)).ToIso());
  mine->node->FindChild("GoldPanel")->SetActive(true);
  home.Pass(0.1f);
  Press("Bubble");
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin) == 57);
  CHECK(GoldMineSystem::GetGold(10, 4) == 0);
  // The gold is already owned while the counter still shows the old amount. It catches up when the
  // icons have landed.
  CHECK(HomeUI::Instance()->GetText(CurrencyType::Coin)->Text() == "0");
  home.Pass(3);
  CHECK(HomeUI::Instance()->GetText(CurrencyType::Coin)->Text() == "57");

  const std::string later =
      (WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromSeconds(100)).ToIso();  // the clock went back
  app.SetString("LastCollectTime4", later);
  // A saved time 100 seconds ahead gives a negative amount. Asking must not overwrite that time,
  // or a clock that is put right later would have lost its gold.
  CHECK(GoldMineSystem::GetGold(10, 4) < 0);
  CHECK(app.GetString("LastCollectTime4") == later);

  app.SetString("LastCollectTime4", (WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromDays(30)).ToIso());
  CHECK(GoldMineSystem::GetGold(10, 4) < 0);  // no server has told yet whose clock it is that is wrong
  Destroy(WorldTimeAPI::Instance());
  home.Frame();
  CHECK(GoldMineSystem::GetGold(10, 4) == 0);  // the mine begins anew

  // Earlier versions kept it outside the profile.
  Preferences::SetText("LastCollectTime6",
                       (WorldTimeAPI::GetCurrentUtcDateTime() - TimeSpan::FromSeconds(7.75)).ToIso());
  // 7.75 seconds at 10 a second make 77.5, so 77 are found although the time is still at the old
  // place.
  CHECK(GoldMineSystem::GetGold(10, 6) == 77);
  while (Preferences::Has("LastCollectTime6")) home.Pass(0.1f);
  // Once the old entry is gone the gold must have survived the move. It can only have grown, as
  // time went on in the loop.
  CHECK(GoldMineSystem::GetGold(10, 6) >= 77);
}

TEST_CASE("a name is cut only where there is no room for it") {
  DataFolder device;
  StartedGame game;
  Node* canvas = NewNode("canvas");
  canvas->Add<Canvas>();
  auto* info = Copy(GetAsset<Node>("home/own_player"), canvas)->Get<UIPlayerInfo>();
  // Width decides and not the number of letters: the sixteen characters of "Grandma Ember 16" fit,
  // while a row of the wide W does not.
  for (auto [name, isCut] : {std::pair("Old Salt Marrow", false),
                             {"Grandma Ember 16", false},
                             {"Đảo Mây Xanh Lơ", false},
                             {"WWWWWWWWWWWWWWWW", true}}) {
    CAPTURE(name);
    info->LoadDataPlayer(name, 0, 7);
    game.Frame(2);
    CHECK(FindNode("Name")->Get<Label>()->Letters().IsCut() == isCut);
  }
}

/// No word of it goes on in the next line, and nothing stands out.
static bool IsWhole(Label& label) {
  const TextLayout& text = label.Letters();
  // Two neighbouring glyphs at different heights are on different lines. That is fine after a
  // space or a hyphen, so "Säbel-Tänzerin" may be split at its hyphen but nowhere else.
  const auto isBroken = [](const TextGlyph& a, const TextGlyph& b) {
    return a.letter != ' ' && a.letter != '-' && a.pen.y != b.pen.y;
  };
  // Finding no broken pair gives the end of the list. The width may exceed the box by 1, to allow
  // for rounding.
  return std::ranges::adjacent_find(text.Glyphs(), isBroken) == text.Glyphs().end() &&
         text.Box().size.x <= label.Box().size.x + 1;
}

TEST_CASE("heroes keep their whole names where there is little room, in each language") {
  DataFolder device;
  StartedGame game;
  Node* canvas = NewNode("canvas");
  canvas->Add<Canvas>();
  LocalizationManager& texts = *LocalizationManager::instance;
  for (auto [card, name] :
       {std::pair("home/offers/hero_offer", "Caption"), {"progression/adventure/reward_tile", "HeroCard/HeroName"}}) {
    Label& label = *Copy(GetAsset<Node>(card), canvas)->FindChild(name)->Get<Label>();
    // Loops over a copy of the list, so that loading a dictionary can't change what is being
    // walked through.
    for (const std::string& language : std::vector(texts.SupportedList())) {
      texts.LoadDictionary(language);
      for (const char* hero : {"arthur", "lunar", "ariel", "ice_bear", "blade_dancer", "gun_master", "tesla"}) {
        label.SetText(Localized(hero));
        CAPTURE(std::string(card));
        CAPTURE(label.Text());
        CHECK(IsWhole(label));
      }
    }
  }
}

TEST_CASE("challenges lie over the home screen until another tab is chosen") {
  DataFolder device;
  AtHome home(11);
  auto isOpen = [] { return AddressableSceneManager::IsSceneLoaded(SceneName::GameMode); };
  for (const char* next : {"Heroes", "Battle"}) {
    CAPTURE(next);
    // The second press comes while the first is still at work, and must neither close the scene
    // nor keep it from opening.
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
  // Battle is chosen before the scene has finished loading, so it must not turn up afterwards.
  for (const char* tab : {"Challenges", "Battle"}) Press(tab);  // while they load
  home.Pass(0.5f);
  CHECK(!isOpen());
  Press("Challenges");
  home.Pass(0.5f);
  HomeUI::Instance()->BackFromBattleLog();
  home.Pass(0.5f);
  // Coming back from the log leaves the player on the battle tab, whose button can't be pressed
  // then. Challenges must open from there all the same.
  CHECK(!HomeUI::Instance()->BattleButton()->Button().IsInteractable());
  Press("Challenges");
  home.Pass(0.5f);
  CHECK(isOpen());
}
