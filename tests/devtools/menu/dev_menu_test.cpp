/*
 * Runs the developer menu by key, by button and through a binding, and checks what came of it. In
 * the menu arena Refresh fills the rows, the tests read them back as label texts, and the
 * cooldowns of the hero's skills tell which methods ran. The other cases need less: reflection
 * alone, a boss in a monster arena, one tester component, or fingers on a window of known size.
 */
#include "engine/base/developer_run.h"
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/core_data.h"
#include "game/devtools/menu/dev_menu_attribute.h"
#include "game/devtools/menu/dev_menu_ui.h"
#include "game/devtools/menu/sample_tester.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "tests/engine/data_folder.h"
#include "tests/heroes/kits/kit_arena.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

using Texts = std::vector<std::string>;

struct MenuArena : KitArena<ArielHeroController> {
  // Members are made after the arena but before the constructor's body, so the menu is copied
  // before the developer run is switched on. rows is found through menu and has to stay below it.
  DevMenuUI& menu = *Copy(GetAsset<Node>("devtools/menu/dev_menu"))->Get<DevMenuUI>();
  Node& rows = *menu.node->GetInChildren<ScrollView>()->Content()->node;

  MenuArena() : KitArena("heroes/ariel/ariel_in_battle", 3, 1) { SetDeveloperRun(true); }
  ~MenuArena() override { SetDeveloperRun(false); }

  Texts Listed() const {
    Texts texts;
    for (Label* label : rows.GetAllInChildren<Label>())
      if (!label->Text().empty()) texts.push_back(label->Text());
    return texts;
  }
  /// How many of her two skills were used.
  int UsesAfter(const std::function<void()>& act) {
    const auto skills = {hero->ultimateSkill, hero->skill3};
    for (const auto& skill : skills) skill->Unlock();
    act();
    // A use counts only if its cooldown still runs after these four seconds. Skills used in an
    // earlier call must be ready again by then, or they would be counted here too.
    Pass(4);
    return int(std::ranges::count_if(skills, [](const auto& skill) { return !skill->IsCooldownReady(); }));
  }
  void Press(Key key) {
    Keyboard::Press(key);
    Keyboard::Release(key);
  }
};

}  // namespace

TEST_CASE("every tagged method exists") {
  for (const auto& [type, name, attribute] : TaggedMethod::All()) {
    CAPTURE(name);
    REQUIRE(FindType(type));
    const Method* method = FindType(type)->FindMethod(name);
    REQUIRE(method);
    CHECK(method->parameterNames.size() == method->parameters.size());
  }
}

TEST_CASE_FIXTURE(MenuArena, "the menu lists whoever is there when it is refreshed, once") {
  CHECK(Listed().empty());
  NewNode("Panel")->Add<CardActivatePanel>();
  const Texts all = {"Hero",
                     "UseUltiamte ( Digit3 )",
                     "UseWingFlame ( Digit3 )",
                     "Card Effects",
                     "ShowCardActivatePanel ( A )",
                     "cardId",
                     "customInfo",
                     "OnComplete"};
  // The second round would find the rows doubled if Refresh added new ones without clearing the
  // old.
  for (int time = 0; time < 2; ++time) {
    menu.Refresh();
    CHECK(Listed() == all);
  }
  // The first button belongs to the Hero heading: it folds away the two methods of that group and
  // leaves the heading and the other group.
  rows.GetInChildren<Button>()->Click();
  CHECK(Listed() == Texts{all[0], all[3], all[4], all[5], all[6], all[7]});
}

TEST_CASE_FIXTURE(MenuArena, "a key runs all methods that have it, of those who live") {
  menu.Refresh();
  CHECK(UsesAfter([&] { Press(Key::Digit3); }) == 2);
  CHECK(UsesAfter([&] { rows.GetAllInChildren<Button>().at(2)->Click(); }) == 1);
  hero->Dead();
  CHECK(UsesAfter([&] { Press(Key::Digit3); }) == 0);
  // No check follows. The key and the button are used once more after the hero is gone, and the
  // test passes if neither fails.
  Destroy(hero->node);
  Press(Key::Digit3);
  Pass(0.1f);
  rows.GetAllInChildren<Button>().at(2)->Click();
}

TEST_CASE("in the sandbox a boss brings buttons for its phases") {
  MonsterArena arena;
  Node& menu = *Copy(GetAsset<Node>("devtools/menu/dev_menu"));
  constexpr const char* phases =
      R"({"phases": [{"hpThreshold": 1, "skills": []}, {"hpThreshold": 0.5, "skills": []}]})";
  BaseMonster& boss = arena.SpawnBoss("monsters/trial_boss", Vec3(0), phases);
  arena.Frame();
  const auto row = [&] { return menu.FindChild("Safe/MethodMenu/Methods/Content/boss_Panel/TestChangeToPhase1"); };
  CHECK(!row());

  arena.battle->battleMode = BattleMode::CHEAT;
  GameHelper::PauseGlobal(boss);
  Typing::Begin();
  // The boss came before the mode was CHEAT, so it is switched off and on to appear anew. Its row
  // has to wait until typing ends, but not for the global pause, which still holds.
  boss.node->SetActive(false);
  boss.node->SetActive(true);
  arena.Frame(2);
  CHECK(!row());
  Typing::End();
  arena.Frame(2);
  REQUIRE(row());
  row()->GetInChildren<Button>()->Click();
  // Phases count from 0, and nothing here wounds the boss down to the 0.5 of its second phase, so
  // the button alone brings it there.
  CHECK(boss.Get<MonsterPhaseStateMachine>()->CurrentPhaseIndex() == 1);
}

TEST_CASE("what doesn't fit an argument counts as nothing") {
  TestLoop loop;
  auto& tester = *NewNode("Tester")->Add<SampleTester>();
  const DevMenuUI::MethodBinding set{TypeOf<SampleTester>().FindMethod("SetCounter"), &tester, Key::None, ""};
  // Text that isn't wholly an int gives 0, with no clamping or cutting: 99999999999 is above
  // 2147483647, and 1.5 doesn't become 1.
  for (auto [typed, value] : {std::pair("12", 12), {"-3", -3}, {"", 0}, {"many", 0}, {"99999999999", 0}, {"1.5", 0}}) {
    CAPTURE(typed);
    // Not 0, or a Run that left the counter alone would pass for one that wrote 0.
    tester.counter = 7;
    set.Run({typed});
    CHECK(tester.counter == value);
  }
}

TEST_CASE("a swipe from the left edge shows the menu, and hides it, in developer mode") {
  DataFolder folder;
  TestLoop loop;
  bool& isDebug = NewNode("Data")->Add<CoreData>()->globalData.isDebug;
  auto& canvas = *Copy(GetAsset<Node>("devtools/menu/dev_menu"))->Get<Canvas>();
  Window::Resize({400, 800});
  constexpr float quarter = 100;
  isDebug = true;
  loop.Frame();

  struct Case {
    Vec2 from, way;
    int fingers = 1;
    bool isDebug = true, toggles = false;
  };
  // A swipe counts if it starts at 100 or less, a quarter of the window's 400, and goes more than
  // 100 to the right: 101 does, 100 doesn't. It may drift by 99 but not by 100. The first and last
  // cases toggle, so the menu changes one way and back.
  for (const Case& c : {Case{{quarter, 200}, {101, 99}, 1, true, true},
                        {{quarter + 1, 200}, {101, 0}},
                        {{10, 200}, {100, 0}},
                        {{10, 200}, {150, -100}},
                        {{10, 200}, {150, 0}, 2},
                        {{10, 200}, {150, 0}, 1, false},
                        {{10, 200}, {150, 0}, 1, true, true}}) {
    CAPTURE(c.from.x);
    CAPTURE(c.way.x);
    isDebug = c.isDebug;
    const bool before = canvas.IsEnabled();
    for (int finger = 0; finger < c.fingers; ++finger) Fingers::Press(finger, c.from);
    loop.Frame();
    for (int finger = 0; finger < c.fingers; ++finger) Fingers::Move(finger, c.from + c.way);
    loop.Frame();
    for (int finger = 0; finger < c.fingers; ++finger) Fingers::Lift(finger);
    loop.Frame(2);
    CHECK((canvas.IsEnabled() != before) == c.toggles);
  }
}
