/*
 * Plays the hero's detail screen through its own buttons, on top of a home screen with three
 * heroes and a filled wallet. The screen is built anew for each test on a fresh data folder, and
 * Arthur is opened from the first slot. Tests then tap, let time pass for popups and delayed
 * steps, and read the result from the managers or from the model on the pedestal. Many checks
 * concern what happens when something else is asked for before the first thing has finished.
 */
#include "game/hero_management/details/hero_detail_ui.h"

#include "engine/graphics/renderer.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/details/hero_stand.h"
#include "game/hero_management/details/popup_hero_limit_break.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/heroes/hero_skin_chooser.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

HeroCollectionManager& MyHeroes() { return *HeroCollectionManager::Instance(); }

/// Arthur full size, at that level and able to pay for more; Lunar and Ariel come after him.
struct HeroScreen : AtHome {
  explicit HeroScreen(int level = 1) : AtHome(9) {
    // The other heroes join before the tab is opened, so that Next and Previous have somewhere to
    // go.
    for (int id : {2, 3}) MyHeroes().AddHero({{ItemCategory::Character, id}});
    while (Arthur().level < level) MyHeroes().LevelUpHero(1, nullptr, nullptr);
    for (int currency : {1, 4, 10001}) CurrencyManager::Instance()->AddCurrency(CurrencyType(currency), 5000, "", "");
    Press("Heroes");
    Pass(0.5f);
    HeroManagementUI::instance->ShowInfo(*HeroManagementUI::instance->Slot(0));
    Pass(0.5f);
  }
  static HeroData Arthur() { return *MyHeroes().GetHeroData(1); }
  static std::array<int, 3> Wallet() {
    const CurrencyManager& wallet = *CurrencyManager::Instance();
    return {wallet.GetCurrencyAmount(CurrencyType::Coin), wallet.GetCurrencyAmount(CurrencyType::Soul),
            wallet.GetCurrencyAmount(CurrencyType::ShardArthur)};
  }
};

/// A button of this screen or of the popup over it.
void Tap(std::string_view name) {
  // An open popup takes precedence, so a name is looked up among its buttons alone. The button has
  // to exist there, because the search result is used without a check.
  const Component* popup = Find<PopupHeroLimitBreak>();
  const Node& screen = popup ? *popup->node : *HeroDetailUI::Instance()->node;
  const std::vector<Button*> buttons = screen.GetAllInChildren<Button>();
  (*std::ranges::find(buttons, name, [](const Button* button) { return button->node->name; }))->Click();
}

std::vector<HeroSkinChooser*> OnPedestal() { return FindNode("HeroPedestal")->GetAllInChildren<HeroSkinChooser>(); }
// Needs somebody on the pedestal. It reads the first renderer found below him, whose shader
// changes while he glows.
std::string PaintOfHero() { return OnPedestal().at(0)->node->GetInChildren<Renderer>()->GetMaterial().ShaderName(); }

}  // namespace

TEST_CASE("an upgrade is paid once, and given back when the hero doesn't get it") {
  for (const bool isLimitBreak : {false, true}) {
    CAPTURE(isLimitBreak);
    DataFolder device;
    // Level 20 is where a limit break is due; from level 1 the same steps buy an ordinary level.
    HeroScreen game(isLimitBreak ? 20 : 1);
    auto upgrade = [&] {
      Tap(isLimitBreak ? "LimitBreak" : "LevelUp");
      // The popup needs a moment to appear before its Confirm button can be found.
      game.Pass(0.1f);
      if (isLimitBreak) Tap("Confirm");
      game.Pass(0.2f);
    };
    auto rank = [&] { return std::pair(game.Arthur().level, int(game.Arthur().limitBreak)); };
    const auto before = game.Wallet();
    const auto [level, limitBreak] = rank();

    auto& heroes = Qov::QovApp::Instance().profile->heroes;
    // With no heroes in the profile the upgrade cannot be granted. They are put back right after
    // the attempt, so that the checks and the second attempt see the real ones.
    const auto kept = std::exchange(heroes, {});
    upgrade();
    heroes = kept;
    CHECK(rank() == std::pair(level, limitBreak));
    // The whole wallet has to match, so a cost that was taken for the failed attempt must have
    // come back by now.
    CHECK(game.Wallet() == before);
    CHECK(NotificationController::instance->IsShowing());
    NotificationController::instance->Hide();

    upgrade();
    CHECK(rank() == (isLimitBreak ? std::pair(level, limitBreak + 1) : std::pair(level + 1, limitBreak)));
    CHECK(game.Wallet()[0] < before[0]);
    CHECK(game.Wallet()[1] < before[1]);
    // Shards are spent on a limit break and on nothing else here; coins and souls go either way.
    CHECK((game.Wallet()[2] < before[2]) == isLimitBreak);
  }
}

TEST_CASE("guided levels end at a limit break, and leave the screen free") {
  DataFolder device;
  HeroScreen game(19);
  Copy(GetAsset<Node>("home/tutorial_canvas"));
  Tap("Back");
  // The step is set while the details are closed, and opening them again brings up the guide with
  // its dark cover.
  PlayerPrefsData::SetFtueStep("HeroManagement", 6);
  HeroManagementUI::instance->ShowInfo(*HeroManagementUI::instance->Slot(0));
  game.Pass(0.5f);
  REQUIRE(FindNode("Dark"));
  Press("GuidedButton");
  game.Pass(0.5f);
  // One guided press leads from 19 to 20, where the next step would be a limit break, so the guide
  // has to end and take its cover along.
  CHECK(game.Arthur().level == 20);
  CHECK(!FindNode("Dark"));
}

TEST_CASE("one hero stands there however fast others are asked for, and nobody keeps the glow") {
  DataFolder device;
  HeroScreen game;
  HeroStand& stand = *Find<HeroStand>();
  CHECK(FindNode("HeroPedestal")->Forward().z < -0.99f);  // toward the player
  const std::string usual = PaintOfHero();
  stand.Glow();
  game.Pass(0.3f);
  CHECK(PaintOfHero() == "glow");
  // Leaving the page and coming back in the middle of a glow must not keep the old paint from
  // returning.
  for (const char* tab : {"ToGear", "ToHero"}) Tap(tab);
  game.Pass(3);
  CHECK(PaintOfHero() == usual);

  stand.Glow();
  game.Pass(0.3f);
  // No time passes between these taps. They lead two heroes on and one back, so models asked for
  // on the way may arrive late and must not stay beside the last one.
  for (const char* step : {"Next", "Next", "Previous"}) Tap(step);
  game.Pass(0.5f);
  const std::vector<HeroSkinChooser*> shown = OnPedestal();
  REQUIRE(shown.size() == 1);
  // Compares with the hero the screen believes in, so a model of the wrong hero fails even when it
  // stands alone.
  CHECK(shown[0]->heroId == HeroDetailUI::Instance()->CurHeroId());
  CHECK(PaintOfHero() == usual);

  Tap("Back");
  CHECK(!FindNode("HeroPedestal"));
}

TEST_CASE("the look that a limit break will bring goes with its page") {
  DataFolder device;
  HeroScreen game;
  // Looks up the model at each call and reads whether the first of its looks is active.
  auto skin = [] { return OnPedestal().at(0)->listHeroSkins.front()->IsActive(); };
  CHECK(skin());
  Tap("ToBreaks");
  CHECK(!skin());
  // The event sends the screen away from the page of limit breaks, and the preview must go with
  // it.
  EventDispatcher::PostEvent(EventID::TrainingChange);  // his training was finished from here
  CHECK(skin());
}

TEST_CASE("the best gear goes to the hero of the tap, also when the next one is shown before it lands") {
  DataFolder device;
  HeroScreen game;
  GearManager& gears = *GearManager::Instance();
  const GearModel* sword = gears.GetRandomGearByRarityAndSlot(GearType::Weapon, GameRarity::Common);
  const GearModel* vest = gears.GetRandomGearByRarityAndSlot(GearType::Armor, GameRarity::Common);
  gears.AddGear(PlayerGearViewModel{.id = 1, .gearId = sword->id, .level = 1}, "", "");
  // Same sword, higher level: this is the one that has to win over the first.
  gears.AddGear(PlayerGearViewModel{.id = 2, .gearId = sword->id, .level = 9}, "", "");
  gears.AddGear(PlayerGearViewModel{.id = 3, .gearId = vest->id, .level = 1}, "", "");
  auto owners = [&] {
    std::vector<int> ids;
    for (int id : {1, 2, 3}) ids.push_back(gears.GetGearData(id)->ownerId);
    return ids;
  };
  Tap("ToGear");
  game.Pass(0.2f);
  Tap("EquipBest");
  // An owner of -1 means that nobody wears it. The gear belongs to hero 1 at once, before its way
  // across the screen has ended.
  CHECK(owners() == std::vector{-1, 1, 1});
  // Another hero is shown while the gear is still on its way. Landing must not hand it to him.
  Tap("Next");
  game.Pass(2);
  CHECK(owners() == std::vector{-1, 1, 1});

  Tap("Previous");
  Tap("ToGear");
  game.Pass(0.2f);
  Tap("EquipBest");  // with nothing better about, it comes back
  game.Pass(2);
  CHECK(owners() == std::vector{-1, 1, 1});
  Tap("Reset");
  CHECK(owners() == std::vector{-1, -1, -1});
}
