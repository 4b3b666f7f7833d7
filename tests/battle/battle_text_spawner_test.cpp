/*
 * Checks the texts that float up in a fight: their wording, how many there may be, and their size.
 * The cases call the static BattleTextSpawner and read the result from the EffectPool that holds
 * the texts.
 */
#include "game/battle/numbers/battle_text_spawner.h"

#include "game/battle/numbers/damage_text_effect.h"
#include "game/battle/numbers/damage_text_size_calculator.h"
#include "game/battle/numbers/effect_pool.h"
#include "game/data/saves/core_data.h"
#include "tests/battle/test_battle.h"

using namespace Varnholt;

namespace {

// The texts now showing, from the oldest to the newest.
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
  settings.enableDmgText = false;
  // The only one of the eight texts missing below, as damage is switched off by now. The 12 that
  // hit the player still shows.
  BattleTextSpawner::SpawnDamageTxt({}, 1, true, false, 1);
  BattleTextSpawner::SpawnPlayerHitTxt({}, 12, 1);
  BattleTextSpawner::SpawnHealingTxt({}, 35, 1);
  BattleTextSpawner::SpawnMissTxt({}, 1);
  BattleTextSpawner::SpawnBlockTxt({}, 1);
  BattleTextSpawner::SpawnNeutralCardText({}, "EVA", 1);
  CHECK(FloatingTexts() == std::vector<std::string>{"35", "<sprite=3>70", "12", "+35", "Miss", "Block", "EVA+"});
}

TEST_CASE("in a hail of hits the oldest numbers make way, and the fight's chance is left alone") {
  TestBattle game;
  // A copy of the engine's random source. If both give the same next number at the end, the texts
  // drew none from it.
  RandomSource untouched = engineRandom;
  for (int hit = 0; hit < 1000; ++hit) {
    BattleTextSpawner::SpawnDamageTxt({}, hit, false, false, 1);
    if (hit % 50 == 0) game.Frame();
  }
  const int made = Find<EffectPool>()->node->ChildCount();
  CHECK(made < 100);
  // The hits are numbered 0 to 999, and only the last `made` of them are left: with 60 texts the
  // oldest would be 940.
  CHECK(FloatingTexts().front() == std::to_string(1000 - made));
  CHECK(engineRandom.Integer() == untouched.Integer());

  game.Pass(0.6f);  // one that is used again has its whole time
  CHECK(FloatingTexts().back() == "999");
  game.Pass(0.5f);
  CHECK(FindAll<DamageTextEffect>().empty());
}

TEST_CASE("numbers grow with their digits, between two limits") {
  TestLoop loop;
  auto& calculator = *NewNode("Sizes")->Add<DamageTextSizeCalculator>();
  // The size is the decimal logarithm of the damage, kept between 0.8 and 2: 50 gives 1.699, 5
  // would give 0.699 and is raised, 10000 would give 4 and is cut. Zero and less get the lower
  // limit.
  for (auto [damage, size] : {std::pair{-3.0f, 0.8f}, {0, 0.8f}, {5, 0.8f}, {50, 1.69897f}, {10000, 2}})
    CHECK(calculator.CalculateSize(damage) == doctest::Approx(size));
}
