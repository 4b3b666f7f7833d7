/*
 * Runs effects of gear sets through a small arena and counts what they do. The two counting
 * effects stand in for real ones: one is cast by the hero's blows, the other answers hits that he
 * takes. The arena wears them with given parameters, so a test can compare the counters with the
 * number of rolls, cooldowns, deaths and revivals. The first test needs no arena and walks the
 * content tables instead.
 */
#include "engine/assets/text_asset.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/gear_manager.h"
#include "game/startup/data_loader.h"
#include "tests/core/texts/text_table.h"
#include "tests/gear/sets/set_arena.h"

using namespace Varnholt;

namespace {

// The incremented counter is also the result, so a cast reports success from the first one on.
struct Counted : HitRateEffect {
  int casts = 0, updates = 0;
  bool CastEffect(IDamageable&, Quat) override { return ++casts; }
  void OnUpdate() override { HitRateEffect::OnUpdate(), ++updates; }
  FIELDS(Counted)
};

struct CountedAnswer : GetHitEffect {
  int answers = 0;
  bool ActionOnGetHit(IDamageable*) override { return ++answers; }
  FIELDS(CountedAnswer)
};

}  // namespace

TEST_CASE("every set in the table has an effect that tells what it does") {
  TestLoop loop;
  UseTextTable();
  NewNode("Gear")->Add<GearManager>();
  DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
  CacheGameConfigs::Get().characters =
      FromJson<std::vector<GameCharacterConfig>>(GetAsset<TextAsset>("characters").text);
  const auto& effects = GetAsset<GearSubEffectDatabase>("gear_sets");
  const GearConfig& tables = CacheGameConfigs::Get().gearConfigs;
  Set<std::string> told;
  constexpr int tesla = 13;
  int workingOnTesla = 0;
  for (const GearSetModel& set : tables.gearSet) {
    CAPTURE(set.name);
    const auto buff = std::ranges::find(tables.gearBuffs, set.buffId.value(), &GearBuffModel::id);
    const GearSubEffect* effect = effects.GetEffect(buff->skillSlug);
    REQUIRE(effect);
    CHECK(effect->GetDescription() != effect->description);
    told.Add(effect->GetDescription());
    CHECK(effects.CanWork(set.id, 1));
    // For hero 13 the text must differ from that of hero 1 exactly when the set cannot work for
    // her.
    CHECK((effects.Describe(set.id, tesla) == effects.Describe(set.id, 1)) == effects.CanWork(set.id, tesla));
    workingOnTesla += effects.CanWork(set.id, tesla);
  }
  CHECK(told.Size() == 15);
  CHECK(workingOnTesla == 8);  // all her attacks count as skills
}

TEST_CASE("blows and hits roll for an effect, and every roll starts its cooldown") {
  SetArena arena;
  BaseMonster& monster = arena.Put({0, 0, 2});
  struct Row {
    const char *onBlows, *onHits;
    int times;
  };
  // With steps of 0.4 seconds and a cooldown of 1.1, rolls come at 0, 1.2, 2.4 and 3.6 seconds,
  // which makes 4 in ten rounds. Without a cooldown each round gives one.
  for (Row row : {Row{R"({"rate": 1})", R"({"rateActiveEffect": 1})", 10},
                  {R"({"rate": 1, "coolDown": 1.1})", R"({"rateActiveEffect": 1, "coolDown": 1.1})", 4},
                  {R"({"rate": 0})", R"({"rateActiveEffect": 0})", 0}}) {
    auto& counted = arena.Wear<Counted>(row.onBlows);
    auto& answer = arena.Wear<CountedAnswer>(row.onHits);
    for (int i = 0; i < 10; ++i) {
      arena.Strike(monster);
      arena.Suffer(&monster);
      // If skills rolled too, the first row would count 20 casts and not 10.
      monster.CheckTakeDamage(1, true, false, arena.hero.Get());  // a skill
      arena.Pass(0.4f);
    }
    CHECK(counted.casts == row.times);
    CHECK(answer.answers == row.times);
  }
  ScriptRandom(RandomKind::Engine, {0.9, 0.9, 0.9, 0.1, 0.1, 0.1});  // evasion and block come first
  auto& counted = arena.Wear<Counted>(R"({"rate": 0.5, "coolDown": 1})");
  // The first blow rolls 0.9 against a rate of 0.5 and fails, yet its cooldown runs. The second
  // comes at the same moment, so it casts nothing although 0.1 would have passed.
  arena.Strike(monster), arena.Strike(monster);
  CHECK(counted.casts == 0);
}

TEST_CASE("an effect works while its hero lives, and comes back once") {
  SetArena arena;
  BaseMonster& monster = arena.Put({0, 0, 2});
  auto& counted = arena.Wear<Counted>(R"({"rate": 1})");
  auto& answer = arena.Wear<CountedAnswer>(R"({"rateActiveEffect": 1})");
  for (int life = 0; life < 3; ++life) {
    // The same two effects serve all three lives. One that was hooked up again at a revival
    // without being let go would count 2 here in the second life.
    counted.casts = counted.updates = answer.answers = 0;
    arena.Strike(monster);
    arena.hero->isImmortal = false;
    arena.Suffer(&monster);
    arena.Frame(5);
    CHECK(std::array{counted.casts, answer.answers, counted.updates} == std::array{1, 1, 5});

    // The deadly hit is not answered either: the answers stay at 1.
    arena.Hit(5000, &monster);
    arena.Strike(monster);
    arena.Frame(5);
    CHECK(std::array{counted.casts, answer.answers, counted.updates} == std::array{1, 1, 5});
    arena.hero->Revival(1);
  }
}

TEST_CASE("the effect of somebody who fell earlier in the run waits for his revival") {
  SetArena arena;
  SUBCASE("he is put down first") { arena.hero->SetDeadNotSpawn(); }
  auto& counted = arena.Wear<Counted>("{}");
  SUBCASE("he is put down once the stage has begun") { arena.hero->SetDeadNotSpawn(); }
  // A pass in which neither subcase put him down has nothing to wait for.
  if (!arena.hero->IsDead()) return;
  arena.Frame(5);
  CHECK(counted.updates == 0);
  arena.hero->Revival(1);
  arena.Frame(5);
  CHECK(counted.updates == 5);
}
