/*
 * Plays Lunar's shots, skills and cards in simulated time and checks the damage, marks and locks
 * that follow. Most of the work runs through Woods: it hands its stats to a copied hero, puts down
 * monsters, lets her choose a target, and measures what they lose. Chance is taken out by
 * scripting the engine's random numbers just before the call that draws them. One case uses
 * KitArena instead, because it needs a second Lunar in the same arena.
 */
#include "engine/format/number.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/heroes/kits/kit_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

/// Lunar as battles get her, with 1000 health and 100 damage, in the middle and looking along z.
class Woods : public Arena {
public:
  Ref<LunarHeroController> lunar;
  RoguelikeRandomRule& rule = *NewNode("Rule")->Add<RoguelikeRandomRule>();

  explicit Woods(int level = 1) {
    rule.cardDb = &GetAsset<CardDB>("cards");
    // Set before stats is handed to her below, so that Init already finds these values.
    stats.range = 4.5f;
    stats.detechRange = 7;
    stats.attackProjectileSpeed = 20;
    lunar = Copy(GetAsset<Node>("heroes/lunar/lunar_in_battle"))->Get<LunarHeroController>();
    CharacterAttackChecker& checker = *lunar->characterAttackLogic->attackChecker;
    lunar->characterStasController->generalConfig = stats;
    lunar->Init(2, level, GameLimitBreak::LB0, &checker, lunar->isNPC = true);
    lunar->ToggleAttackChecker(true);
    Frame();
  }
  void Take(const std::string& slugs) {
    for (const std::string& slug : SplitWords(slugs)) {
      BaseCard* card = rule.cardDb->GetCard(slug);
      REQUIRE_MESSAGE(card, slug);
      // Asked card by card, after the earlier ones have been applied, so a card may build on those
      // named before it. An unknown or unsuitable card ends the case here.
      REQUIRE(card->CanApply(*lunar));
      card->Apply(*lunar, true);
      rule.ChooseCard(*card);
    }
  }
  std::vector<Ref<TestUnit>> Monsters(const std::vector<Vec2>& places) {
    std::vector<Ref<TestUnit>> monsters;
    for (Vec2 place : places) monsters.push_back(&Monster({place.x, 0, place.y}));
    Frame(2);
    return monsters;
  }
  /// What monsters at these places lose by what she does, in the time that it takes.
  Floats Losses(const std::vector<Vec2>& places, const std::function<void()>& act, float seconds = 2) {
    const auto monsters = Monsters(places);
    // The monsters are new in each call and those of the last one are destroyed, so she has to
    // choose again before she acts.
    lunar->ChooseTargetAttack();
    act();
    Pass(seconds);
    Floats losses;
    for (const auto& monster : monsters) {
      losses.push_back(std::round(stats.hp - monster->Hp()));
      Destroy(monster->node);
    }
    // Lets the destroyed monsters go before the next call places others on the same spots.
    Frame();
    return losses;
  }
  void Shoot(int times = 1) {
    // Each arrow has time to land before the next one leaves.
    for (; times > 0; --times) lunar->NormalAttack(), Pass(1.2f);
  }
  // Finds the rate by trying rolls in rising order until one no longer crits. At a rate of 0.1 the
  // rolls 0.005 to 0.095 crit and 0.105 doesn't, which gives 10 / 100. The added half keeps each
  // roll clear of the border between two percents, where rounding could decide.
  float CritRateAgainst(TestUnit& monster) {
    for (int percent = 0; percent <= 100; ++percent) {
      ScriptRandom(RandomKind::Engine, {(percent + 0.5) / 100});
      bool isCrit = false;
      lunar->GetFinalDamage(1, false, isCrit, &monster);
      if (!isCrit) return float(percent) / 100;
    }
    return 1;
  }
};

}  // namespace

TEST_CASE("Lunar's arrows hit the first in their way, and fly as a fan once she has learned that") {
  Woods woods;
  // The second stands behind the first and is shielded by it. The fan has 15 degrees between
  // arrows, which is 2.1 m to the side at a distance of 8, so the one at 4 m stays outside. Each
  // arrow of the fan deals half.
  const std::vector<Vec2> places = {{0, 8}, {0, 10}, {2.1f, 8}, {-2.1f, 8}, {4, 8}};
  const auto shoot = [&] { woods.lunar->NormalAttack(); };
  CHECK(woods.Losses(places, shoot) == Floats{100, 0, 0, 0, 0});
  woods.lunar->UnlockSignatureAttack(3, 15, 0.5f);
  CHECK(woods.Losses(places, shoot) == Floats{50, 0, 50, 50, 0});
}

// The flat bonus comes before the rate: (100 + 50) * 1.2 = 180. Avenger shot multiplies the result
// by 2.4, which makes 432.
TEST_CASE("her hits count with what gear and cards made of her damage, whoever is hit") {
  Woods woods;
  woods.lunar->characterStasController->IncreaseAtkDmg(50);
  woods.lunar->characterStasController->buffAtkDmgRate = 0.2f;
  CHECK(woods.Losses({{0, 5}}, [&] { woods.lunar->NormalAttack(); }) == Floats{180});
  CHECK(woods.Losses({{0, 5}}, [&] { woods.lunar->skill1->UseSkill(); }) == Floats{432});
}

TEST_CASE("avenger shot goes through a row; its mythic one flies twice as far, and stars fall behind it") {
  Woods woods;
  // The last one stands 1.3 m beside the line: the plain shot misses it, the signature doesn't.
  // The fourth, at 18 m, is beyond the reach of both arrows.
  const std::vector<Vec2> row = {{0, 3}, {0, 9}, {0, 13}, {0, 18}, {1.3f, 9}};
  const auto use = [&] { woods.lunar->skill1->UseSkill(); };
  CHECK(woods.Losses(row, use) == Floats{240, 240, 240, 0, 0});
  woods.lunar->UnlockAvengerShotSignature();
  CHECK(woods.Losses(row, use) == Floats{240, 240, 240, 33, 240});  // its splinters fly on

  woods.lunar->UnlockAvengerShotMythic(12, 1.6f, 1, 1);
  CHECK(woods.lunar->skill1->cooldown == 5);
  // A longer wait, as the stars fall after the arrow has passed. They add to its 240 at 9 m, while
  // the monster at 18 m now gets the arrow's full damage.
  const Floats losses = woods.Losses(row, use, 4);
  CHECK(losses[1] > 240);
  CHECK(losses[3] == 240);
}

TEST_CASE("a ricochet arrow hops from one to the next, each once") {
  Woods woods;
  // Neighbours are 3.2 to 3.6 m apart, so the fifth is no farther than the ones before. It is
  // spared because the arrow stops after four.
  const std::vector<Vec2> zigzag = {{0, 5}, {3, 6}, {0, 8}, {3, 10}, {0, 12}, {3, 13}};
  const auto use = [&] { woods.lunar->UseRicochet(); };
  CHECK(woods.Losses(zigzag, use, 4) == Floats{140, 140, 140, 140, 0, 0});

  SUBCASE("its signature bursts around each") {
    woods.BuildGround();
    woods.lunar->UnlockRicochetArrowSignature(0.5f, 1, 0, 0.1f);
    // The arrow's 140 for each, and 50 from a burst, half of her damage.
    CHECK(woods.Losses({{0, 5}, {1.5f, 5}}, use, 3) == Floats{190, 190});
  }
  SUBCASE("its mythic one finds even those behind her") {
    woods.lunar->ApplyRicochetArrowMythic(3, 0);
    // The last one stands almost 14 m from the nearest of the others, too far for a hop.
    CHECK(woods.Losses({{0, 5}, {0, -5}, {-6, 0}, {12, 12}}, use, 4) == Floats{140, 140, 140, 0});
  }
  CHECK(FindAll<ArrowAttackBox>().empty());
}

TEST_CASE("after the first dead eye, her arrows mark whoever survives them") {
  Woods woods;
  LunarHeroController& lunar = *woods.lunar;
  TestUnit &monster = *woods.Monsters({{0, 5}})[0], &other = *woods.Monsters({{9, 0}})[0];
  lunar.ChooseTargetAttack();
  const auto marks = [&] { return FindNode("mark(Clone)") != nullptr; };
  woods.Shoot();
  CHECK_FALSE(marks());

  lunar.skill2->UseSkill();
  // Using it starts no cooldown: from here on the effect belongs to her arrows.
  CHECK(lunar.skill2->timeCooldownCounter == 0);
  woods.Pass(1.2f);
  CHECK(marks());
  CHECK(woods.CritRateAgainst(monster) == Approx(0.1));
  // Each hit adds 0.1, so five would make 0.5, but the rate stops at 0.3. With the higher cap one
  // more shot takes it to 0.4.
  woods.Shoot(4);
  CHECK(woods.CritRateAgainst(monster) == Approx(0.3));
  CHECK(woods.CritRateAgainst(other) == 0);
  lunar.ApplyDeadEyeMaxCritRate(0.2f);
  woods.Shoot(1);
  CHECK(woods.CritRateAgainst(monster) == Approx(0.4));

  SUBCASE("a mark goes with its target") {
    monster.Dead();
    woods.Frame(2);
    CHECK(woods.CritRateAgainst(monster) == 0);
  }
  SUBCASE("and when she leaves the squad") {
    // Marks hang on others, so they have to be cleared when she goes.
    Destroy(lunar.node);
    woods.Frame(2);
  }
  CHECK_FALSE(marks());
}

TEST_CASE("the arrows of one Lunar set no marks for another, who shoots them next") {
  KitArena<LunarHeroController> woods("heroes/lunar/lunar_in_battle", 2, 1);
  // Both Lunars shoot at the same monster, 16 arrows of 100 in all. With 1000 health it would die
  // before the second one has finished.
  woods.stats.hp = 100'000;
  woods.Monster({0, 0, 5});
  const auto shoot = [&] {
    woods.Frame(2);
    woods.hero->ChooseTargetAttack();
    for (int i = 0; i < 8; ++i) woods.hero->NormalAttack(), woods.Pass(1);
    return FindNode("mark(Clone)") != nullptr;
  };
  woods.hero->skill2->UseSkill();
  CHECK(shoot());
  Destroy(woods.hero->node);
  // She has not used dead eye, so a mark found after her shots could only come from something the
  // first one left in the arrows.
  woods.hero = &woods.NewHero();
  CHECK_FALSE(shoot());
}

TEST_CASE("with cold blood each kill raises her critical damage, up to a cap") {
  Woods woods;
  LunarHeroController& lunar = *woods.lunar;
  TestUnit& monster = *woods.Monsters({{0, 5}})[0];
  const auto criticalHit = [&] {
    // A roll of 0 against a rate of 0.5 makes the hit critical for certain, so only the critical
    // damage can change the result.
    ScriptRandom(RandomKind::Engine, {0});
    lunar.characterStasController->generalConfig.crit = 0.5f;
    bool isCrit = false;
    return lunar.GetFinalDamage(1, true, isCrit, &monster);
  };
  lunar.CallLastHitEffect({});
  CHECK(criticalHit() == 200);
  lunar.UnlockDeadEyeSignature(0.1f, 0.25f);
  CHECK(lunar.skill2->IsLocked());
  // Each kill adds 0.1 of her 100 damage to the plain 200. The third would reach 230, but the cap
  // of 0.25 holds it at 225.
  for (float damage : {210, 220, 225, 225}) {
    lunar.CallLastHitEffect({});
    CHECK(criticalHit() == Approx(damage));
  }
}

TEST_CASE("the rain falls where her target was, and leaves a poison that her mythic card locks") {
  Woods woods;
  LunarHeroController& lunar = *woods.lunar;
  woods.stats.hp = 100'000;
  woods.BuildGround();
  lunar.UnlockRainOfArrow();
  lunar.UnlockRainOfArrowSignature(1, 12, 0.5f, 0.4f);
  SUBCASE("the rain") {
    const Floats losses = woods.Losses({{0, 7}, {0, -11}}, [&] { lunar.ultimateSkill->UseSkill(); }, 7);
    CHECK(losses[0] > 300);
    CHECK(losses[1] == 0);
  }
  SUBCASE("the poison") {
    lunar.UnlockRainOfArrowMythic(4);
    TestUnit& monster = *woods.Monsters({{0, 7}})[0];
    lunar.ChooseTargetAttack();
    lunar.ultimateSkill->UseSkill();
    woods.Pass(3);
    const auto locks = [&] { return monster.node->FindChild("lock(Clone)") != nullptr; };
    CHECK(locks());
    const Vec3 place = monster.Position();
    // Tries to walk away for 30 frames. The lock has to hold it within 0.2 m.
    for (int i = 0; i < 30; ++i) monster.Move({0, 0, 15}, 4), woods.Frame();
    CHECK(glm::distance(monster.Position(), place) < 0.2f);

    // The lock hangs on the monster's node and must go when it dies, although the poison is still
    // there.
    monster.Dead();
    woods.Frame(2);
    CHECK_FALSE(locks());
    woods.Pass(16);
    CHECK(FindAll<PoisonPuddle>().empty());
  }
}

TEST_CASE("at level 15 some of her arrows take root, each a while after the last") {
  Woods woods(15);
  TestUnit& monster = *woods.Monsters({{0, 5}})[0];
  woods.lunar->ChooseTargetAttack();
  const auto isRooted = [&] {
    // The same rolls each time, so only the time since the last roots can change the outcome: too
    // early at first, ready after the wait, and cooling down again 2 s later.
    ScriptRandom(RandomKind::Engine, {0, 0.1, 0.9, 0.9});  // her clip, the roots, the hit
    woods.lunar->NormalAttack();
    woods.Pass(1);
    return monster.IsStunned;
  };
  CHECK_FALSE(isRooted());
  woods.Pass(6);
  CHECK(isRooted());
  woods.Pass(2);
  CHECK_FALSE(isRooted());
}

TEST_CASE("each of Lunar's cards opens its skill or leaves it locked, and makes it the next one") {
  const struct {
    const char* cards;
    Ref<BaseHeroSkill> BaseHeroController::* skill;
    bool opens;
  } rows[] = {
      {"avenger_shot", &BaseHeroController::skill1, true},
      {"moon_lance", &BaseHeroController::skill1, true},
      {"heavy_draw", &BaseHeroController::skill1, false},
      {"starfall", &BaseHeroController::skill1, true},
      {"dead_eye", &BaseHeroController::skill2, true},
      {"moonlit_hunt", &BaseHeroController::skill2, true},
      {"ricochet_arrow", &BaseHeroController::skill3, true},
      {"bursting_arrow", &BaseHeroController::skill3, true},
      {"wandering_star", &BaseHeroController::skill3, true},
      {"rain_of_arrows", &BaseHeroController::ultimateSkill, true},
      {"nightshade", &BaseHeroController::ultimateSkill, true},
      {"no_escape", &BaseHeroController::ultimateSkill, false},
  };
  for (const auto& row : rows) {
    CAPTURE(std::string(row.cards));
    // A fresh Lunar for each row, so no skill is open from an earlier card.
    Woods woods;
    woods.Take(row.cards);
    // The inner star reaches Lunar herself and binds before the member pointer. The outer one then
    // opens the Ref that it selects.
    BaseHeroSkill& skill = *(*woods.lunar.*row.skill);
    CHECK(skill.IsLocked() != row.opens);
    CHECK(woods.lunar->skillManager->GetSkillToUseThisTurn() == &skill);
  }
}
