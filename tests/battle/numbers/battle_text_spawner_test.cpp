/*
 * Spawns floating texts through BattleTextSpawner and inspects those that EffectPool holds as
 * active: their words, number, places and time on the screen. The pool lists them from the oldest
 * to the newest, and the cases rely on this when they look at the front or the back. The crowd and
 * rim cases also need the battle stage for its camera and measure in that camera's view. The last
 * case tests the size calculator alone.
 */
#include "game/battle/numbers/battle_text_spawner.h"

#include "engine/graphics/camera.h"
#include "game/battle/numbers/damage_text_effect.h"
#include "game/battle/numbers/damage_text_size_calculator.h"
#include "game/battle/numbers/effect_pool.h"
#include "game/data/saves/core_data.h"
#include "tests/battle/test_battle.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

namespace {

std::vector<std::string> FloatingTexts() {
  std::vector<std::string> texts;
  for (const auto& text : Find<EffectPool>()->Active()) texts.push_back(text->Get<WorldText>()->Text());
  return texts;
}

}  // namespace

TEST_CASE("floating texts say what happened; only damage can be switched off") {
  TestBattle game;
  auto& settings = NewNode("Settings")->Add<CoreData>()->globalData;
  BattleTextSpawner::SpawnDamageTxt({}, 35, false, false, 1);
  BattleTextSpawner::SpawnDamageTxt({}, 70, false, true, 1);
  BattleTextSpawner::SpawnDamageTxt({}, 0, false, false, 1);  // blocked
  // From here on the 1 is left out, as the 0 was before, while the hit on a player, the healing
  // and the words still appear.
  settings.enableDmgText = false;
  BattleTextSpawner::SpawnDamageTxt({}, 1, true, false, 1);
  BattleTextSpawner::SpawnPlayerHitTxt({}, 12, 1);
  BattleTextSpawner::SpawnHealingTxt({}, 35, 1);
  BattleTextSpawner::SpawnMissTxt({}, 1);
  BattleTextSpawner::SpawnBlockTxt({}, 1);
  BattleTextSpawner::SpawnBreakTxt({}, 1);
  BattleTextSpawner::SpawnNeutralCardText({}, "Evasion", 1);
  CHECK(FloatingTexts() ==
        std::vector<std::string>{"35", "<sprite=3>70", "12", "+35", "Miss", "Block", "Break", "Evasion+"});
}

TEST_CASE("in a hail of hits the oldest numbers make way, and the fight's chance is left alone") {
  TestBattle game;
  // A copy of the generator's state. If spawning drew from the engine's source, the next numbers
  // of the two would differ at the end, and looks would influence the fight.
  RandomSource untouched = engineRandom;
  for (int hit = 0; hit < 1000; ++hit) {
    BattleTextSpawner::SpawnDamageTxt(right * (3.0f * float(hit)), hit, false, false, 1);
    if (hit % 50 == 0) game.Frame();
  }
  const int made = Find<EffectPool>()->node->ChildCount();
  CHECK(made < 100);
  // With 40 texts made, for example, the last 40 hits are left, 960 to 999, so the front one reads
  // 1000 - 40 = 960.
  CHECK(FloatingTexts().front() == std::to_string(1000 - made));
  CHECK(engineRandom.Integer() == untouched.Integer());

  game.Pass(0.4f);  // one that is used again has its whole time
  CHECK(FloatingTexts().back() == "999");
  game.Pass(0.2f);
  CHECK(FindAll<DamageTextEffect>().empty());
}

TEST_CASE("in a crowd no number covers another, or a hero; plain ones give way to those that matter") {
  TestSquad game;
  game.Enter({1, 2, 3});
  Copy(GetAsset<Node>("battle/battle_stage"));
  game.Frame();
  const Quat view = MainCamera()->node->Rotation();
  // Two areas cover each other only if they overlap on both axes; a shared edge doesn't count.
  auto covers = [](const Rect& one, const Rect& other) {
    return glm::all(glm::lessThan(one.min, other.Max())) && glm::all(glm::lessThan(other.min, one.Max()));
  };
  BattleTextSpawner::SpawnHealingTxt(game.Member(0).Position() + up, 77, 1);
  size_t most = 0;
  int covered = 0;
  for (float time = 0; time < 0.7f; time += Time::Frame()) {
    // Adds up to five hits a frame, but none while 30 texts are showing.
    for (int hit = 0; hit < 5; ++hit)
      if (FloatingTexts().size() < 30)
        BattleTextSpawner::SpawnDamageTxt(Flat(engineRandom.InBall()) * 4.0f + up, 120, false, false, 1);
    game.Frame();
    std::vector<Rect> areas;
    // The conjugate of a unit quaternion is its inverse, so this turns positions into the camera's
    // axes, in which the texts give their areas too. A hero counts as 1 wide, centred on his
    // position, and 1.7 high.
    for (const auto& hero : game.factory->ListHeroes())
      areas.push_back({Vec2(glm::conjugate(view) * hero->Position()) - Vec2(0.5f, 0), {1, 1.7f}});
    // Each text is held against the heroes and the texts before it and then joins them, so each
    // pair is tested once.
    for (const auto& text : Find<EffectPool>()->Active()) {
      covered += int(std::ranges::count_if(areas, std::bind_front(covers, text->Area(view))));
      areas.push_back(text->Area(view));
    }
    most = std::max(most, FloatingTexts().size());
  }
  CHECK(covered == 0);
  // Guards the check above, which a nearly empty screen would pass as well.
  CHECK(most > 20);
  // The healing came first and must outlast the crowd: where space is short, the plain damage has
  // to yield.
  CHECK(FloatingTexts().front() == "+77");
}

TEST_CASE("the rim of the picture cuts no word, near or far") {
  TestSquad game;
  game.Enter({1});
  Copy(GetAsset<Node>("battle/battle_stage"));
  game.Frame();
  const View seen = MainCamera()->GetView();
  for (const Vec2 part : {Vec2(0.02f, 0.1f), {0.98f, 0.1f}, {0.02f, 0.9f}, {0.98f, 0.9f}, {0.98f, 0.6f}}) {
    const Ray ray = seen.ToRay(part * Vec2(seen.pixels));
    // The point where the ray meets the height 0. From a height of 10 with a direction falling by
    // 0.5, 10 / -0.5 is -20, and subtracting it goes 20 steps forward. A level ray would divide by
    // zero.
    const Vec3 ground = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
    BattleTextSpawner::SpawnNeutralCardText(ground, "Block rate", 1);
  }
  for (int frame = 0; frame < 10; ++frame) {
    game.Frame();
    CHECK(FloatingTexts().size() == 5);
    for (const auto& text : Find<EffectPool>()->Active()) {
      auto* word = text->Get<WorldText>();
      // Half of the word's width, along the camera's right and with the node's scale, as the word
      // may have been shrunk to fit.
      const Vec3 half = MainCamera()->node->Rotation() * right * (word->Box().size.x * text->node->Scale().x / 2);
      CHECK(MainCamera()->ToScreen(text->node->Position() - half).x > 0);
      CHECK(MainCamera()->ToScreen(text->node->Position() + half).x < float(seen.pixels.x));
    }
  }
}

TEST_CASE("numbers grow with their digits, between two limits") {
  TestLoop loop;
  auto& calculator = *NewNode("Sizes")->Add<DamageTextSizeCalculator>();
  // Between the limits the size is the decimal logarithm: 50 gives 1.69897. For 5 it would be
  // 0.699 and is raised to 0.8; for 10000 it would be 4 and is cut to 2. Zero and negative damage,
  // which have no logarithm, get the lower limit.
  for (auto [damage, size] : {std::pair{-3.0f, 0.8f}, {0, 0.8f}, {5, 0.8f}, {50, 1.69897f}, {10000, 2}})
    CHECK(calculator.CalculateSize(damage) == doctest::Approx(size));
}
