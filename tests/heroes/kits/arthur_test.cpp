/*
 * Plays Arthur's attacks, skills, cards and ultimate and checks damage, timing, size, health and
 * cooldowns. Most cases build a Lists, an arena with a ready hero, whose Losses sets a monster at
 * each given place, runs an action and returns what each one lost, in that order. His attack is
 * 100 and his health 1000, so rates can be read straight from the numbers. Blows land some time
 * after the call that starts them, so cases let time pass and often break in halfway. The last two
 * cases use a squad in battle instead, for his walk back and his table rows.
 */
#include "engine/animation/animator.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/text_asset.h"
#include "engine/events/shared.h"
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/kits/arthur/arthur_hero_health_component.h"
#include "game/heroes/kits/arthur/arthur_ultimate_skill_checker.h"
#include "game/monsters/base_monster.h"
#include "game/startup/data_loader.h"
#include "tests/heroes/kits/lists.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

/// Feels what is thrown back at it.
class Attacker : public TestUnit, public IGetHittable {
public:
  float thrownBack = 0;
  // Adds up instead of keeping the last value, so that damage thrown back twice would show.
  void GetHit(float dmg, bool, bool, IDamageable*, bool) override { thrownBack += dmg; }
  FIELDS(Attacker)
};

}  // namespace

TEST_CASE("Arthur's sword hits one, and his signature attack all before him") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  // Straight ahead, ahead to the left, far to the right, and behind him: the first is for the
  // sword, the second for the sweep, the third for the larger sweep, and the last must never be
  // hit.
  const std::vector<Vec2> places = {{0, 1.5f}, {-1.5f, 2}, {3, 1}, {0, -1.5f}};
  auto strike = [&] { arthur.NormalAttack(); };
  CHECK(lists.Losses(places, strike) == Floats{100, 0, 0, 0});
  CHECK_FALSE(arthur.IsAttacking());

  arthur.UnlockSignatureAttack();
  CHECK(lists.Losses(places, strike) == Floats{100, 100, 0, 0});
  arthur.UpgradeSignatureAttack(0.5f);
  CHECK(lists.Losses(places, strike) == Floats{100, 100, 100, 0});
  // The upgrade of 0.5 is added to the full size: 1 + 0.5 = 1.5.
  CHECK(arthur.node->FindChild("SignatureSweep")->LocalScale() == Vec3(1.5f));

  SUBCASE("not when he has walked off meanwhile") {
    // The blow comes later than the call, so leaving the attack at once must cancel it for
    // everyone.
    auto walkOff = [&] { strike(), arthur.SetIsAttacking(false), arthur.PlayMoveAnimation(); };
    CHECK(lists.Losses(places, walkOff) == Floats{0, 0, 0, 0});
  }
  SUBCASE("the sweep doesn't stay where he falls") {
    strike();
    lists.Pass(0.32f);
    // Makes sure that he falls while the sweep's box is out; without this the case could pass with
    // no sweep at all.
    REQUIRE(lists.Shows("SignatureBox"));
    lists.Hit(5000);
    CHECK(lists.Losses(places, [] {}) == Floats{0, 0, 0, 0});
  }
}

TEST_CASE("Arthur's skills play their clips, hit at half a second, and let him go on") {
  // One skill with the clip it must play and the damage that a monster of 1000 health must take.
  struct Row {
    void (ArthurHero::*use)();
    const char* clip;
    float damage;
  };
  for (Row row :
       {Row{&ArthurHero::UsePowerStrike, "Power Strike", 200}, Row{&ArthurHero::UseWingSlash, "Wing Slash", 180},
        Row{&ArthurHero::UseGrandCross, "Grand Cross", 270}}) {
    CAPTURE(row.clip);
    Lists lists;
    TestUnit& monster = lists.Monster();
    (*lists.arthur.*row.use)();
    // The two looks, at 0.46 and 0.66 seconds, enclose the blow: before it the monster is whole
    // and Arthur busy, after it the damage is done and he is free.
    lists.Pass(0.46f);
    CHECK(lists.Plays() == row.clip);
    CHECK(lists.arthur->IsAttacking());
    CHECK(monster.Hp() == 1000);
    lists.Pass(0.2f);
    CHECK(monster.Hp() == Approx(1000 - row.damage));
    CHECK_FALSE(lists.arthur->IsAttacking());
    // A further second would reveal a second hit, and gives the clip time to return to Idle.
    lists.Pass(1);
    CHECK(monster.Hp() == Approx(1000 - row.damage));
    CHECK(lists.Plays() == "Idle");
  }
}

TEST_CASE("power strike: its reach, its cards and its shake") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  int shakes = 0;
  GetAsset<GameEvent>("shake_light").AddListener(&arthur, [&] { ++shakes; });
  const std::vector<Vec2> places = {{0, 1.5f}, {0, 4.5f}, {0, -1.5f}};
  auto strike = [&] { arthur.UsePowerStrike(); };
  CHECK(lists.Losses(places, strike) == Floats{200, 0, 0});
  CHECK(shakes == 1);

  arthur.UnlockPowerStrikeMythic(3, 2);
  arthur.UnlockPowerStrike3(1.5f, AdditionalCardType::Attack);
  // 200 x 2 x 1.5 = 600: the two cards multiply. The monster at 4.5 m is now in reach as well,
  // while the one behind still isn't.
  CHECK(lists.Losses(places, strike) == Floats{600, 600, 0});
  CHECK(arthur.skill1->cooldown == 7);
}

TEST_CASE("power strike's signature pushes, for the one who has the card, until the tutorial forbids it") {
  Lists lists;
  lists.BuildGround();
  // A second Arthur without the card shows that the push belongs to one hero and isn't written
  // into data that both share.
  ArthurHero& other = lists.NewArthur();
  lists.arthur->UnlockPowerStrike2(3, 0.5f);
  // The monster starts at z = 1.5, which is taken off again, so the result is the length of the
  // push alone. The 1.2 seconds cover both the blow and the slide.
  auto pushBy = [&](ArthurHero& hero) {
    TestUnit& monster = lists.Monster();
    hero.UsePowerStrike();
    lists.Pass(1.2f);
    Destroy(monster.node);
    return monster.Position().z - 1.5f;
  };
  CHECK(pushBy(*lists.arthur) == Approx(6).epsilon(0.05));
  CHECK(pushBy(other) == 0);
  lists.arthur->DisableKnockBackInTut();
  CHECK(pushBy(*lists.arthur) == 0);
}

TEST_CASE("wing slash cuts through a row; its signature flies far, and the mythic one is three") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  // Two in the plain slash's reach, one for the flying slash, one beyond it, and two about 35
  // degrees to either side, for the outer slashes of the mythic one.
  const std::vector<Vec2> places = {{0, 3.5f}, {0, 5.2f}, {0, 11}, {0, 14}, {-4.5f, 6.5f}, {4.5f, 6.5f}};
  // Drops the target of the round before, so that each slash starts from the same state.
  auto slash = [&] { arthur.characterAttackLogic->ClearTargetAttack(), arthur.UseWingSlash(); };
  CHECK(lists.Losses(places, slash, 2) == Floats{180, 180, 0, 0, 0, 0});
  arthur.UnlockWingSlash2(2);
  CHECK(lists.Losses(places, slash, 2) == Floats{180, 180, 180, 0, 0, 0});
  arthur.UnlockWingSlashMythic(1, 2);
  // Twice 180 for each, so no monster is hit by more than one of the three.
  CHECK(lists.Losses({{0, 11}, {-4.5f, 6.5f}, {4.5f, 6.5f}}, slash, 2) == Floats{360, 360, 360});
  CHECK(FindAll<ArrowAttackBox>().empty());
  CHECK_FALSE(FindNode("golden_wings(Clone)"));
}

TEST_CASE("in crazy mode Arthur slashes fast and without a pause, then fights as before") {
  Lists lists;
  // Enough health to outlive the whole frenzy, so that its last stretch can still be measured.
  lists.stats.hp = 100'000;
  TestUnit& monster = lists.Monster();
  lists.Frame(2);
  lists.arthur->ChooseTargetAttack();
  lists.arthur->ActiveMegaSlash(1, 2);
  lists.Fight(0.3f);
  CHECK(lists.Plays() == "Wing Slash Fast");
  CHECK(monster.hitsFelt == 1);
  lists.Fight(2.4f);
  CHECK(monster.hitsFelt >= 6);
  const float hp = monster.Hp();
  lists.Fight(2);
  // Two seconds now cost 200, which is two common blows of 100: the fast slashes have stopped.
  CHECK(hp - monster.Hp() == Approx(200));
}

TEST_CASE("grand cross hits along its arms, as hard and as far as its cards say") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  // The first three stand on arms of the cross, the fourth in the corner between two arms, and the
  // fifth beyond the end of the side arm.
  const std::vector<Vec2> places = {{0, 3}, {-2.5f, 0.6f}, {0, -2}, {2.5f, 3.1f}, {5.5f, 0.6f}};
  auto cross = [&] { arthur.UseGrandCross(); };
  CHECK(lists.Losses(places, cross) == Floats{270, 270, 270, 0, 0});
  arthur.UnlockGrandCrossAdditional(1.5f, AdditionalCardType::Attack);
  arthur.UnlockGrandCrossMythic(0, 2, 2);
  // 270 x 1.5 x 2 = 810. The larger cross now reaches 5.5 m to the side, but its corners stay
  // empty.
  CHECK(lists.Losses({{0, 3}, {3, 3.6f}, {5.5f, 0.6f}}, cross) == Floats{810, 0, 810});

  // All share one pool of crosses.
  lists.Pass(1);
  lists.NewArthur().UseGrandCross();
  lists.Pass(0.6f);
  // A cross used again may still have the mythic size, so its scale has to be set at each use,
  // also for a hero without the card.
  CHECK(FindNode("grand_cross(Clone)")->LocalScale() == Vec3(1));
}

TEST_CASE("grand cross's signature leaves lava where it struck") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  arthur.UnlockGrandCrossSignature(0.1f, 2.2f);
  arthur.UseGrandCross();
  lists.Pass(0.7f);
  // He walks off after the blow, so the checks can tell lava that stays where it fell from lava
  // that follows him.
  arthur.node->SetPosition({10, 0, 0});

  SUBCASE("for its time") {
    // A tick is 0.1 of his attack, so 10, and 50 means five ticks. The corner of the cross doesn't
    // burn, nor does the ground near his new place.
    CHECK(lists.Losses({{0, 3}, {2.5f, 3.1f}, {10, 2}}, [] {}, 5) == Floats{50, 0, 0});
    CHECK(FindAll<ContinuousAttackBox>().empty());
  }
  SUBCASE("until the tutorial takes it away") {
    lists.Pass(0.6f);
    CHECK(FindAll<ContinuousAttackBox>().size() == 1);
    arthur.DisableGrandCrossSignature();
    CHECK(FindAll<ContinuousAttackBox>().empty());
  }
  SUBCASE("unless the tutorial forbids it") {
    arthur.ForceDisableBurnEffect();
    CHECK(lists.Losses({{0, 3}}, [] {}, 3) == Floats{0});
  }
}

TEST_CASE("justice sword makes Arthur a giant with a second layer, while its cooldown stands still") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  BaseHeroSkill& ultimate = *arthur.ultimateSkill;
  // Growing by itself hurts nobody; that takes a card.
  CHECK(lists.Losses({{0, 2}}, [&] { lists.BecomeGiant(); }, 0.1f) == Floats{0});
  CHECK(lists.Size() == 1.5f);
  CHECK(arthur.GetCurrentHp() == 1500);
  CHECK_FALSE(arthur.IsAttacking());
  CHECK(lists.Plays() == "Idle");
  CHECK(arthur.skill1->GetRateActiveSkill() == 1);
  lists.Hit(100);
  // Must not shorten the cooldown while he is a giant: the counter still shows the full 40 after
  // six and a half seconds.
  arthur.ForceRefreshUltimate();
  lists.Pass(6.5f);
  CHECK(arthur.GetCurrentHp() == 1400);
  CHECK(ultimate.timeCooldownCounter == 40);

  lists.Pass(1.7f);
  CHECK_FALSE(arthur.IsInUltimateState());
  CHECK_FALSE(lists.Shows("Model/Glow"));
  CHECK(lists.Size() == 1);
  // What was left of the layer, 400 here, goes with the state and isn't turned into health.
  CHECK(arthur.GetCurrentHp() == 1000);
  CHECK(arthur.skill1->GetRateActiveSkill() == 0.6f);
  // The cooldown has begun only with the end of the state, so just about one second of it is gone.
  CHECK(ultimate.timeCooldownCounter == Approx(39).epsilon(0.005));
}

TEST_CASE("the ultimate state ends early") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  arthur.UnlockJusticeSwordSignature(0.1f, 0.2f);
  lists.BecomeGiant();
  // The signature adds 0.1 to the layer's usual half of his health: 1000 + 600.
  REQUIRE(arthur.GetCurrentHp() == 1600);

  SUBCASE("with a hit that breaks the layer: a share goes back, the rest is lost") {
    auto& attacker = lists.Assemble<Attacker, MonsterStasController>(UnitType::MONSTER, {0, 0, 5});
    attacker.node->SetActive(true);
    lists.Hit(900, &attacker);
    // The share is taken from the whole hit, 0.2 x 900 = 180, and not only from the 600 that the
    // layer held. The other 300 don't reach his health.
    CHECK(attacker.thrownBack == Approx(180));
    CHECK(arthur.GetCurrentHp() == 1000);
    lists.Pass(0.6f);
  }
  SUBCASE("with the stage") {
    arthur.UnloadStuffWhenChangeStage();
    lists.Pass(0.6f);
  }
  SUBCASE("at once when he dies while he shrinks") {
    // Exactly the size of the layer, so it breaks and he begins to shrink; the deadly hit then
    // comes in the middle of that.
    lists.Hit(600);
    lists.Pass(0.2f);
    lists.Hit(5000);
    CHECK(lists.Size() == 1);
    CHECK_FALSE(arthur.IsInUltimateState());
    // Brings him back with full health, so that the checks shared by all three ways hold here too.
    arthur.Revival(1);
  }
  CHECK_FALSE(arthur.IsInUltimateState());
  CHECK(lists.Size() == 1);
  CHECK(arthur.GetCurrentHp() == 1000);
  // Longer than the cooldown of 40, which must have started whichever way the state ended.
  lists.Pass(49);
  CHECK(arthur.ultimateSkill->CanUseSkill());
}

TEST_CASE("each justice sword has its whole time and one layer, whatever became of the one before") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  lists.BecomeGiant();
  lists.Pass(2);
  SUBCASE("broken") { lists.Hit(500), lists.Pass(1); }
  SUBCASE("broken, and he still shrinks") { lists.Hit(500), lists.Pass(0.2f); }
  SUBCASE("ended by the tutorial") { arthur.ForceEndUltimate(); }
  SUBCASE("still running") { lists.Hit(100); }
  lists.BecomeGiant();
  // The first sword began at least two seconds earlier. If its timer still ran, it would end the
  // second one before this moment.
  lists.Pass(6.7f);
  CHECK(lists.Size() == 1.5f);
  // One fresh layer: 1500, and neither 2000 from two layers nor 1400 from the one that was hit.
  CHECK(arthur.GetCurrentHp() == 1500);
  lists.Pass(0.7f);
  CHECK_FALSE(arthur.IsInUltimateState());
  CHECK(lists.Size() == 1);
  CHECK(arthur.GetCurrentHp() == 1000);
}

TEST_CASE("nothing more comes of a justice sword that has ended, and its cooldown begins once") {
  // Ends the use at three points, from shortly after its start to the time when he is already a
  // giant.
  for (float moment : {0.3f, 0.8f, 2.0f}) {
    CAPTURE(moment);
    Lists lists;
    ArthurHero& arthur = *lists.arthur;
    arthur.UnlockUltimateMythic(0);
    arthur.ultimateSkill->Unlock();
    arthur.ManualUseUltiamte();
    lists.Pass(moment);
    arthur.UnloadStuffWhenChangeStage();
    // Time for whatever the ended use had still planned, such as growing or lighting the flames,
    // to show itself.
    lists.Pass(1.5f);
    CHECK(lists.Size() == 1);
    CHECK(arthur.GetCurrentHp() == 1000);
    // The inner brackets are needed, since doctest can't take apart an expression with || in it.
    CHECK_FALSE((arthur.IsAttacking() || lists.Shows("JusticeSword/Flames")));
    CHECK(lists.Plays() == "Idle");
    lists.Pass(9);
    // About ten of the 40 seconds are gone. A second start of the cooldown would leave more than
    // 30.
    CHECK(arthur.ultimateSkill->timeCooldownCounter == Approx(30).epsilon(0.005));
  }
}

TEST_CASE("Arthur, fallen while he lifts his sword, stays down, and has his ultimate again after a revival") {
  for (float moment : {0.3f, 0.8f}) {
    CAPTURE(moment);
    Lists lists;
    lists.arthur->ultimateSkill->Unlock();
    lists.arthur->ManualUseUltiamte();
    lists.Pass(moment);
    lists.Hit(5000);
    // Long enough for the rest of the raised sword's steps, none of which may replace the clip of
    // his death.
    lists.Pass(0.86f);
    CHECK(lists.Plays() == "Die");
    lists.arthur->Revival(1);
    lists.Pass(49);
    CHECK(lists.Size() == 1);
    CHECK(lists.arthur->GetCurrentHp() == 1000);
    CHECK(lists.arthur->ultimateSkill->CanUseSkill());
  }
}

TEST_CASE("a stun and Arthur's raised sword both end while frost holds him, and he rests when it goes") {
  for (const float stunLength : {0.2f, 1.5f}) {  // before his sword comes down, and after
    CAPTURE(stunLength);
    Lists lists;
    lists.arthur->ultimateSkill->Unlock();
    lists.arthur->ManualUseUltiamte();
    lists.Pass(0.2f);
    lists.arthur->Stun(stunLength);
    // The short stun runs from 0.2 to 0.4 seconds and the frost starts at 0.3; the long one ends
    // at 1.7, before the frost does at 2.2. So both stuns run out while he is frozen.
    if (stunLength < 1) lists.Pass(0.1f);
    lists.arthur->Freeze(2);
    lists.Pass(3);
    CHECK(lists.Plays() == "Idle");
  }
}

TEST_CASE("a justice sword that is over before Arthur has grown leaves him no giant") {
  Lists lists;
  // The state now has no length, so its end comes while he is still growing and has to win over
  // the growth.
  lists.arthur->ultimateSkill->skillData->timeActiveSkill = 0;
  lists.BecomeGiant();
  lists.Pass(1);
  CHECK(lists.Size() == 1);
  CHECK(lists.arthur->GetCurrentHp() == 1000);
}

TEST_CASE("a battle that ends under his banner leaves Arthur as he is") {
  Lists lists;
  lists.battle->battleState = BattleState::END;
  lists.BecomeGiant();
  CHECK_FALSE((lists.arthur->IsInUltimateState() || lists.arthur->IsAttacking()));
  CHECK(lists.Size() == 1);
}

TEST_CASE("justice sword's cards: a blow all around, and a burning aura while he is a giant") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  // The blow reaches the first two, all around him; the aura only the first, at 2 m; nobody at 5 m
  // is touched.
  const std::vector<Vec2> places = {{0, -2}, {3.8f, 0}, {0, 5}};
  auto grow = [&] { lists.BecomeGiant(); };
  SUBCASE("the blow") {
    arthur.UnlockUltimateLv4();
    CHECK(lists.Losses(places, grow) == Floats{400, 400, 0});
  }
  SUBCASE("the aura") {
    arthur.UnlockUltimateMythic(20);
    CHECK(arthur.ultimateSkill->cooldown == 60);
    CHECK(lists.Losses(places, grow, 1.2f) == Floats{600, 0, 0});
    CHECK(lists.Size() == 2);
    arthur.ForceEndUltimate();
    CHECK(lists.Losses(places, [] {}) == Floats{0, 0, 0});
    CHECK(lists.Size() == 2);
  }
  SUBCASE("which the tutorial can make harmless, or leave out") {
    // Doctest runs the whole case once for each inner subcase, so each of the two starts from a
    // new hero.
    arthur.UnlockUltimateMythic(0);
    SUBCASE("harmless") { arthur.DisableMythicColliderInFTUE(); }
    SUBCASE("left out") { arthur.ForceDisableBurnEffect(); }
    CHECK(lists.Losses(places, grow, 2) == Floats{0, 0, 0});
    // Only the harm is taken away: the flames are still seen.
    CHECK(lists.Shows("JusticeSword/Flames"));
  }
}

TEST_CASE("Arthur's shield is half his health at most, waits behind the ultimate's layer, and swallows its last hit") {
  Lists lists;
  lists.arthur->GetExtraHealth(0.3f);
  // Twice 300 is capped at 500, half of his health.
  lists.arthur->GetExtraHealth(0.3f);
  lists.BecomeGiant();
  // The ultimate's layer of 500 breaks and swallows the rest. The next hit of 499 leaves the
  // shield 1, and that 1 still takes in all of the 300, so his health is first touched by the hit
  // of 10.
  lists.Hit(800);
  lists.Hit(499);
  lists.Hit(300);
  CHECK(lists.Hp() == 1000);
  lists.Hit(10);
  CHECK(lists.Hp() == 990);

  lists.arthur->GetExtraHealth(0.1f);  // owes nothing to the hit that broke the last one
  lists.Hit(90);
  CHECK(lists.Hp() == 990);
}

TEST_CASE("the holy aura saves Arthur once, the better the higher his level") {
  struct Row {
    int level;
    float healed, seconds;
  };
  // 59 and 60 lie on either side of a step, and 15 is the first level with the aura, as the hero
  // of level 14 below shows.
  for (Row row : {Row{15, 200, 2}, Row{59, 350, 3}, Row{60, 500, 4}}) {
    CAPTURE(row.level);
    Lists lists(row.level);
    lists.Hit(5000);
    lists.Pass(row.seconds - 0.1f);
    lists.Hit(5000);
    // The deadly hit leaves him 1 health, to which the healing is added; the second one, while the
    // aura lasts, takes nothing.
    CHECK(lists.Hp() == Approx(1 + row.healed));
    CHECK(lists.Shows("Model/HolyAura"));
    lists.Pass(0.2f);
    CHECK_FALSE(lists.Shows("Model/HolyAura"));
    // The aura is used up, so the same hit kills him now.
    lists.Hit(5000);
    CHECK(lists.arthur->IsDead());
  }
  Lists lists(14);
  lists.Hit(5000);
  CHECK(lists.arthur->IsDead());
}

TEST_CASE("each of Arthur's cards opens its skill or leaves it locked, and makes it the next one") {
  using Skill = Ref<BaseHeroSkill> BaseHeroController::*;
  // The cards take different arguments, so each is wrapped in a lambda without captures, which
  // turns into a plain function pointer.
  struct Row {
    void (*take)(ArthurHero&);
    Skill skill;
    bool opens;
  };
  const Skill first = &ArthurHero::skill1, second = &ArthurHero::skill2, third = &ArthurHero::skill3,
              last = &ArthurHero::ultimateSkill;
  // Cards marked false improve a skill without opening it; the skill must still come next, even
  // though it is locked.
  const Row rows[] = {
      {[](ArthurHero& a) { a.UnlockPowerStrike(); }, first, true},
      {[](ArthurHero& a) { a.UnlockPowerStrike2(1, 1); }, first, true},
      {[](ArthurHero& a) { a.UnlockPowerStrike3(1, AdditionalCardType::Chance); }, first, false},
      {[](ArthurHero& a) { a.UnlockPowerStrikeMythic(0, 1); }, first, false},
      {[](ArthurHero& a) { a.ActiveFreeStrike(1, 5); }, first, false},
      {[](ArthurHero& a) { a.SetPrioritySkillForTut(); }, first, false},
      {[](ArthurHero& a) { a.UnlockDefaultSkillToTestBoss(); }, first, true},
      {[](ArthurHero& a) { a.UnlockWingSlash(); }, second, true},
      {[](ArthurHero& a) { a.UnlockWingSlash2(2); }, second, true},
      {[](ArthurHero& a) { a.UnlockWingSlash3(1, AdditionalCardType::Chance); }, second, false},
      {[](ArthurHero& a) { a.UnlockWingSlashMythic(0, 1); }, second, false},
      {[](ArthurHero& a) { a.UnlockGrandCross(); }, third, true},
      {[](ArthurHero& a) { a.UnlockGrandCrossSignature(1, 1); }, third, true},
      {[](ArthurHero& a) { a.UnlockGrandCrossAdditional(1, AdditionalCardType::Chance); }, third, false},
      {[](ArthurHero& a) { a.UnlockGrandCrossMythic(0, 1, 2); }, third, false},
      {[](ArthurHero& a) { a.UnlockJusticeSword(); }, last, true},
      {[](ArthurHero& a) { a.UnlockJusticeSwordSignature(0, 0); }, last, true},
      {[](ArthurHero& a) { a.UnlockUltimateLv4(); }, last, false},
      {[](ArthurHero& a) { a.UnlockUltimateMythic(0); }, last, false},
  };
  for (const Row& row : rows) {
    CAPTURE(&row - rows);
    Lists lists;
    row.take(*lists.arthur);
    BaseHeroSkill& skill = *(*lists.arthur.*row.skill);
    CHECK(skill.IsLocked() != row.opens);
    CHECK(lists.arthur->skillManager->GetSkillToUseThisTurn() == &skill);
  }
}

TEST_CASE("what Arthur gets without a card") {
  Lists lists;
  ArthurHero& arthur = *lists.arthur;
  arthur.UnlockUltimate();
  CHECK(arthur.IsUnlockUltimate());
  // An unlocked ultimate starts with its full cooldown and can't be used at once.
  CHECK(arthur.ultimateSkill->timeCooldownCounter == 40);
  arthur.AllSkillReady();
  CHECK(arthur.ultimateSkill->CanUseSkill());

  // The first number picks wing slash and the second power strike, out of the signatures he
  // doesn't have yet.
  ScriptRandom(RandomKind::Engine, {0.49, 0});
  arthur.UnlockSignatureDefaultSkill();
  CHECK(arthur.skill2->hasUnlockSignature);
  CHECK(arthur.skill1->IsLocked());
  arthur.UnlockSignatureDefaultSkill();
  CHECK(arthur.skill1->attackData->knockbackDistance == 6);
}

TEST_CASE("the chance of Arthur's skills ignores their buff, and is certain while he is a giant") {
  Lists lists;
  BaseHeroSkill& slash = *lists.arthur->skill2;
  // Locked, so it fails before chance matters; the random numbers are scripted only later.
  CHECK_FALSE(slash.CanUseSkill());
  slash.Unlock();
  slash.SetBuffRateCooldown(0.5f, 0);
  // The chance is 0.6, so 0.59 passes and 0.61 fails. The buff of 0.5 set above must not move that
  // limit.
  ScriptRandom(RandomKind::Engine, {0.59, 0.61});
  CHECK(slash.CanUseSkill());
  CHECK_FALSE(slash.CanUseSkill());

  lists.BecomeGiant();
  // Even 0.99 passes, which only a chance of 1 allows.
  ScriptRandom(RandomKind::Engine, {0.99});
  CHECK(slash.CanUseSkill());
  // The block outweighs the certain chance, and a free use in turn outweighs the block.
  lists.battle->BlockUsingSkillAfterChooseCard();
  CHECK_FALSE(slash.CanUseSkill());
  slash.SetFreeToUse();
  CHECK(slash.CanUseSkill());
}

TEST_CASE("an attack of Arthur's that is stuck ends after three seconds") {
  Lists lists;
  // No real attack runs, so nothing but the time limit can clear the flag.
  lists.arthur->SetIsAttacking(true);
  lists.Pass(2.9f);
  CHECK(lists.arthur->IsAttacking());
  lists.Pass(0.2f);
  CHECK_FALSE(lists.arthur->IsAttacking());
}

TEST_CASE("Arthur stands for a moment when his target has changed, before he walks back to his slot") {
  TestSquad battle;
  // Has to be set before the squad enters, as the heroes are made from these entries.
  GetAsset<HeroDataManager>("heroes").entries[0].inGameRef = std::string("heroes/arthur/arthur_in_battle");
  battle.Enter({1, 2, 3});
  BaseHeroController& arthur = *battle.factory->ListHeroes()[0];
  battle.Pass(1);
  const Vec3 slot = arthur.Position();
  TestUnit& monster = battle.Monster(slot + Vec3(0, 0, 4));
  battle.Pass(1.5f);
  const Vec3 fought = arthur.Position();
  // He must have left his slot to fight, or standing still later would prove nothing.
  REQUIRE_FALSE(IsNear(fought, slot, 1));

  monster.Dead();
  // Ends his attack and cooldown by hand, so that only the pause after a change of target can hold
  // him in place.
  arthur.SetIsAttacking(false), arthur.ResetCooldown();
  battle.Pass(0.5f);
  CHECK(IsNear(arthur.Position(), fought));
  battle.Pass(1.5f);
  CHECK_FALSE(IsNear(arthur.Position(), fought, 0.5f));
}

TEST_CASE("Arthur has his rows of the tables, and they are those of his template") {
  TestSquad battle;
  // The tables must be filled before Init, which takes his rows from them.
  DataLoader::HandleConfig("characters", GetAsset<TextAsset>("characters").text);
  auto& arthur = *Copy(GetAsset<Node>("heroes/arthur/arthur_in_battle"))->Get<ArthurHero>();
  const HeroSkillConfig& written = GetAsset<HeroSkillConfig>("arthur/skills");
  arthur.Init(1, 1, GameLimitBreak::LB0, arthur.characterAttackLogic->attackChecker.Get(), arthur.isNPC = true);

  auto numbers = [](const SkillData& row) {
    return Floats{row.timeCountdown,   row.rateActiveSkill, row.rateDamage,           row.rangeAttack,
                  row.timeActiveSkill, row.hpExtra,         row.damageProjectileSpeed};
  };
  // In the order in which the hero lists his skills, which differs from the template's: its skill3
  // belongs to the first one.
  const SkillData* rows[] = {&written.skill3, &written.skill1, &written.skill2, &written.ultimate};
  for (size_t i = 0; const Ref<BaseHeroSkill>& skill : arthur.GetListSkill()) {
    const SkillData& row = *rows[i++];
    CHECK(skill->skillData->skillName == row.skillName);
    // Proves that the data came from the tables and not from the template, whose numbers are
    // otherwise the same.
    CHECK(skill->skillData->id != row.id);  // only the tables number them
    CHECK(numbers(*skill->skillData) == numbers(row));
  }
}
