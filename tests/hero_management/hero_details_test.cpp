/*
 * Checks levelling and the model on its stand in the whole game, driven by a script of taps and
 * waits. The fixture starts a veteran player, waits for the home screen and opens hero 1. Its
 * helpers read the managers directly, so a test can compare level and wallet before and after a
 * press.
 */
#include "engine/graphics/renderer.h"
#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/details/hero_stand.h"
#include "game/hero_management/details/hero_tab_ui.h"
#include "game/hero_management/details/hero_upgrade_button.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/heroes/hero_skin_chooser.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

/// The heroes' tab of somebody who has all of them and can pay for everything.
struct HeroScreen : Testbed {
  HeroScreen() : Testbed("--player veteran --size 54x96") {
    Do("wait Heroes 60\npass 2\ntap Heroes\npass 1");
    HeroManagementUI::instance->OnClickedDetailButton(1);
    // The model may arrive some time after the screen opens, and tests that look for it need it
    // there; 5 seconds is the limit.
    RunUntil([] { return Find<HeroSkinChooser>(); }, 5);
  }
  static HeroDetailUI& Screen() { return *HeroDetailUI::Instance(); }
  static void LevelUp() { Find<HeroTabUI>()->LevelUpButton().GetButton()->Click(); }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }
  static int Level() { return HeroCollectionManager::Instance()->GetHeroData(1)->level; }
};

}  // namespace

TEST_CASE("a level is paid once, and given back when the hero doesn't get it") {
  HeroScreen game;
  const int level = game.Level(), coins = game.Held(CurrencyType::Coin), souls = game.Held(CurrencyType::Soul);
  game.LevelUp();
  CHECK(game.Level() == level + 1);
  const int paid = coins - game.Held(CurrencyType::Coin);
  CHECK(paid > 0);

  // This refers to the live list, so erasing the hero makes the next level fail, and assigning the
  // copy afterwards repairs the same list.
  auto& heroes = Qov::QovApp::Instance().profile->heroes;
  const auto kept = heroes;
  std::erase_if(heroes, [](const PlayerHeroViewModel& hero) { return hero.heroId == 1; });
  // The baseline is taken after the first level was paid, since only the second payment has to
  // come back.
  const int left = game.Held(CurrencyType::Coin), leftSouls = game.Held(CurrencyType::Soul);
  game.LevelUp();
  heroes = kept;
  // No frame runs between the press and these checks, so the refund has to be complete when the
  // click returns.
  CHECK(game.Level() == level + 1);
  CHECK(game.Held(CurrencyType::Coin) == left);
  CHECK(game.Held(CurrencyType::Soul) == leftSouls);
  CHECK(leftSouls < souls);
  game.Do("wait Network Error 1");
}

TEST_CASE("one hero stands there, however fast others are asked for, and none keeps the glow") {
  HeroScreen game;
  HeroStand& stand = *Find<HeroStand>();
  stand.Glow();
  // The glow is under way when the hero is exchanged.
  game.RunFor(0.3);
  game.Do("tap Next");
  game.Do("tap Next\ntap Previous\ntap Next");
  game.RunFor(1);
  const std::vector<HeroSkinChooser*> shown = FindAll<HeroSkinChooser>();
  REQUIRE(shown.size() == 1);
  CHECK(shown[0]->heroId == game.Screen().CurHeroId());

  // Finds the model anew at each call, because changing heroes may replace it.
  auto shader = [] { return Find<HeroSkinChooser>()->node->GetInChildren<Renderer>()->GetMaterial().ShaderName(); };
  const std::string usual = shader();
  stand.Glow();
  game.RunFor(0.3);
  CHECK(shader() == "glow");
  // The short stay on the other page interrupts the glow, and 3 seconds later the paint must be
  // the usual one.
  game.Do("tap ToGear\npass 0.2\ntap ToHero");
  game.RunFor(3);
  CHECK(shader() == usual);
}
