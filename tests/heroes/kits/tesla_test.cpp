/*
 * Puts a Tesla hero into a small arena and judges her from outside: by the health that monsters
 * and she herself lose, by what is shown on her, and by her counters and buffs. A test builds its
 * own Laboratory, unlocks the upgrades it needs first, then casts by calling the skill directly
 * and lets game time run. Losses takes the places of monsters, an action and in some tests a
 * duration, and gives back what the monster at each place has lost. Where a case has subcases, the
 * checks after them are shared, so different endings have to leave the same state.
 */
#include "engine/audio/source.h"
#include "engine/time/clock.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/gear/sets/lightning_line.h"
#include "game/heroes/kits/tesla/storm_controller.h"
#include "game/heroes/kits/tesla/tesla_health_component.h"
#include "game/heroes/kits/tesla/tesla_hero.h"
#include "game/heroes/kits/tesla/titan_fall_skill.h"
#include "tests/heroes/kits/kit_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

class Laboratory : public KitArena<TeslaHero> {
public:
  Ref<TeslaHero> tesla = hero;

  // The gear manager gets the lightning line and its impact effect here, before a test can strike
  // or cast.
  Laboratory() : KitArena("heroes/tesla/tesla_in_battle", 13, 1) {
    GearSubEffectManager& gear = *NewNode("Gear")->Add<GearSubEffectManager>();
    gear.chainLightningPrefab = GetAsset<Node>("combat/lightning").Get<LightningLine>();
    gear.chainLightningImpactVfxPrefab = &GetAsset<Node>("combat/lightning_impact");
  }
  /// At whoever is nearest.
  void Strike() { tesla->ChooseTargetAttack(), tesla->NormalAttack(); }
  // Casts at once without asking CanUseSkill, so neither a lock nor a roll is tested on this side.
  void Use(BaseHeroSkill& skill, float seconds = 0) { skill.UseSkill(), Pass(seconds); }
  // After 1.4 seconds the change is over, so the caller's next blow meets the robot.
  void BecomeRobot() { Use(*tesla->ultimateSkill, 1.4f); }
  // The cast is unchecked: it holds only as long as the health component on her template is a
  // TeslaHealthComponent.
  TeslaHealthComponent& Health() { return static_cast<TeslaHealthComponent&>(*tesla->characterHeath); }
  float Damage() { return tesla->characterStasController->generalConfig.dmg; }
  // This is the buff alone, not the whole attack speed, so 0 means that nothing speeds her up.
  float Pace() { return tesla->characterAttackLogic->BuffAtkSpeed(); }
};

}  // namespace

TEST_CASE("Tesla's lightning jumps to the nearest, and loses a share at each jump") {
  Laboratory lab;
  // The gaps between neighbours are 3, 3 and 5 m. Each jump keeps about 0.85 of the damage: 100,
  // then 85, then 85 * 0.85 = 72.25, read as 72. The gap of 5 m is not crossed even at the higher
  // upgrade.
  const std::vector<Vec2> row = {{0, 3}, {0, 6}, {0, 9}, {0, 14}};
  auto strike = [&] { lab.Strike(); };
  CHECK(lab.Losses(row, strike) == Floats{100, 0, 0, 0});
  lab.tesla->UnlockSignatureAttack(2);
  CHECK(lab.Losses(row, strike) == Floats{100, 85, 0, 0});
  lab.tesla->UnlockNormalAttackAdditional(5);
  CHECK(lab.Losses(row, strike) == Floats{100, 85, 72, 0});
  CHECK_FALSE(lab.tesla->IsAttacking());
  CHECK_FALSE(FindNode("lightning(Clone)"));
}

TEST_CASE("the field stings whoever is near, and ends with its time, a new one, or her") {
  Laboratory lab;
  BaseHeroSkill& field = *lab.tesla->skill1;
  lab.tesla->UnlockElectricField();
  // The third place, at 4 m, tells the two levels apart: the plain field leaves it alone, and the
  // signature reaches it with the full 300.
  const std::vector<Vec2> places = {{0, 2}, {-2, 0}, {0, 4}};
  CHECK(lab.Losses(places, [&] { field.UseSkill(); }, 4) == Floats{300, 300, 0});
  CHECK(field.timeCooldownCounter > 8);
  lab.tesla->UnlockElectricFieldSignature(1.5f);
  CHECK(lab.Losses(places, [&] { field.UseSkill(); }, 4) == Floats{300, 300, 300});

  lab.Use(field, 2);
  REQUIRE(lab.Shows("ElectricField/Field"));
  const AudioSource& hum = *lab.tesla->node->FindChild("ElectricField/Hum")->Get<AudioSource>();
  CHECK(hum.IsPlaying());
  // The hum has to follow the game's clock. A frame after each change of scale gives the field the
  // chance to notice it.
  Time::SetScale(0);
  lab.Frame();
  CHECK_FALSE(hum.IsPlaying());
  Time::SetScale(1);
  lab.Frame();
  CHECK(hum.IsPlaying());
  // The first cast is about 5 seconds old at the first check below, the second 3 seconds. The
  // field ends between 3 and 3.7 seconds after a cast, so only a fresh count can still show it.
  SUBCASE("a second one has its whole time") {
    lab.Use(field, 3);
    CHECK(lab.Shows("ElectricField/Field"));
    lab.Pass(0.7f);
  }
  SUBCASE("death ends it") { lab.Hit(5000); }
  CHECK_FALSE(lab.Shows("ElectricField/Field"));
  CHECK_FALSE(lab.Shows("ElectricField/Hum"));
}

TEST_CASE("whoever falls in the mythic field sends a lightning on") {
  Laboratory lab;
  lab.tesla->UnlockElectricFieldMythic(1, 6, 2, 0.5f, 2);
  // The 50 is for the one monster that has to fall in the field. The 1000 comes back before Losses
  // places the others, who must survive to be measured: 100 for the first after the dead, half of
  // that for the next.
  lab.stats.hp = 50;
  lab.Monster({0, 0, 2});
  lab.stats.hp = 1000;
  CHECK(lab.Losses({{0, 5}, {0, 8}, {0, 12}}, [&] { lab.tesla->skill1->UseSkill(); }) == Floats{100, 50, 0});
}

TEST_CASE("overcharge never stacks, and takes back all that it has added") {
  Laboratory lab;
  BaseHeroSkill& overcharge = *lab.tesla->skill2;
  lab.tesla->UnlockOverchargeSignature(2, 2);
  lab.tesla->UnlockOverchargeMythic(0.4f);
  lab.Use(overcharge, 0.6f);
  CHECK(lab.Pace() == Approx(1));
  CHECK(lab.Damage() == Approx(130));
  // Compared exactly below, because the counter has to stand still while overcharge runs, not
  // merely go slower.
  const float cooldown = overcharge.timeCooldownCounter;
  lab.Pass(3);
  CHECK(overcharge.timeCooldownCounter == cooldown);
  lab.Hit(300);
  CHECK(lab.Hp() == 1000);

  // The first cast is about 3.6 seconds old here. The new one renews the shield: a share of 0.4 of
  // 1000 would have only 100 left after the first blow of 300, too little for another. The damage
  // adds up as 100 + 30 + 50 = 180, and the end takes back just the 30, which leaves the card's
  // 50.
  SUBCASE("cast again while it runs") {
    lab.Use(overcharge, 0.6f);
    CHECK(lab.Pace() == Approx(1));
    lab.tesla->IncreaseAtkDamage(0.5f, false);
    lab.Hit(300);
    CHECK(lab.Hp() == 1000);
    lab.Pass(4);
    CHECK(lab.Damage() == Approx(180));
    lab.Pass(1);
    CHECK(lab.Damage() == Approx(150));
  }
  SUBCASE("with her death") { lab.Hit(5000); }
  // Victory comes 0.2 seconds into a cast that is given 0.6 elsewhere. The second after it would
  // show any part of the cast that still took effect late.
  SUBCASE("with a victory, even if she has just cast it again") {
    lab.Use(overcharge, 0.2f);
    lab.tesla->Victory();
    lab.Pass(1);
  }
  // Approx, because adding a float and taking it back may leave a tiny rest.
  CHECK(lab.Pace() == Approx(0));
  CHECK_FALSE(lab.Shows("Overcharge/Current"));
  CHECK_FALSE(lab.Shows("Overcharge/Hum"));
}

TEST_CASE("a storm hunts whoever lives, and two hunt at the mythic level") {
  Laboratory lab;
  lab.tesla->UnlockStaticStorm();
  auto cast = [&] { lab.tesla->skill3->UseSkill(); };
  const Floats one = lab.Losses({{0, 7}}, cast, 7.5f);
  CHECK(one[0] >= 240);
  CHECK(FindAll<StormController>().empty());

  lab.tesla->UnlockStaticStormMythic();
  cast();
  lab.Pass(1);
  CHECK(FindAll<StormController>().size() == 2);
  // Her death alone doesn't take the storms away; they go when her node is destroyed.
  lab.tesla->Dead();
  lab.Pass(0.1f);
  CHECK(FindAll<StormController>().size() == 2);
  Destroy(lab.tesla->node);
  lab.Pass(0.1f);
  CHECK(FindAll<StormController>().empty());
}

TEST_CASE("a storm strikes as often at ten pictures a second as at sixty") {
  Floats losses;
  for (const float frame : {Time::step, 0.1f}) {
    Laboratory lab;
    Time::SetFixedFrame(frame);
    lab.tesla->UnlockStaticStorm();
    // The duration is scaled by step / frame so that both runs last 7.5 seconds of game time,
    // which is 75 frames at 0.1. Without that the slower run would simply have more time to
    // strike.
    losses.push_back(lab.Losses({{0, 7}}, [&] { lab.tesla->skill3->UseSkill(); }, 7.5f * Time::step / frame)[0]);
  }
  CHECK(losses[1] == Approx(losses[0]).epsilon(0.06));
}

TEST_CASE("titan fall: she lands as a robot, and nothing hurts her until it stands") {
  Laboratory lab;
  BaseHeroSkill& fall = *lab.tesla->ultimateSkill;
  lab.tesla->UnlockTitanFall();
  lab.Hit(5000);
  lab.tesla->Revival(1);
  lab.Pass(2.5f);  // what protects her after that ends while she lands
  // The blow of 500 falls one second into the cast, while she is still coming down, and has to
  // cost neither her nor the robot anything.
  CHECK(lab.Losses({{0, 3}, {0, 7}}, [&] { fall.UseSkill(), lab.Pass(1), lab.Hit(500); }, 0.5f) == Floats{400, 0});
  CHECK(lab.Hp() == 1000);
  CHECK(lab.Shows("Model/Body/Robot"));
  CHECK(lab.Plays() == "Robot Idle");
  // The robot's blow lands late in its swing: nothing by 0.35 seconds, 100 by half a second.
  CHECK(lab.Losses({{0, 3}}, [&] { lab.Strike(), lab.Pass(0.35f); }, 0) == Floats{0});
  CHECK(lab.Losses({{0, 3}}, [&] { lab.Strike(); }, 0.5f) == Floats{100});

  lab.Hit(500);
  CHECK(lab.Hp() == 1000);
  const float cooldown = fall.timeCooldownCounter;
  lab.Pass(2);
  CHECK(fall.timeCooldownCounter == cooldown);

  // The robot holds 600. The 500 above left it 100, so 200 of these 300 pass on to her: 1000 - 200
  // = 800. Had the blow during the landing counted, she would have less.
  SUBCASE("the end of its health is the end of it, and the rest of the blow hurts her") {
    lab.Hit(300);
    CHECK(lab.Hp() == 800);
  }
  SUBCASE("so is the end of its time") { lab.Pass(8); }
  SUBCASE("and a victory") { lab.tesla->Victory(); }
  SUBCASE("and a defeat") { lab.tesla->Lose(); }
  SUBCASE("and her death") { lab.Hit(5000); }
  CHECK_FALSE(lab.tesla->IsInRobot());
  CHECK_FALSE(lab.tesla->isImmortal);
  CHECK_FALSE(lab.Shows("Model/Body/Robot"));
  // The counter stood still while the robot lasted, so nearly all of it is still to come,
  // whichever way the robot ended.
  CHECK(fall.timeCooldownCounter > 38);
}

TEST_CASE("a stage that ends under her banner leaves Tesla as she is") {
  Laboratory lab;
  // The state is set directly, with no call of Victory to end anything for her, so the cast itself
  // has to come to nothing.
  lab.battle->battleState = BattleState::END;
  lab.BecomeRobot();
  CHECK_FALSE((lab.tesla->IsInRobot() || lab.tesla->IsAttacking()));
}

TEST_CASE("the robot explodes once, and not for a shield that breaks") {
  Laboratory lab;
  lab.tesla->UnlockTitanFallMythic(3, 2, 5);
  TestUnit& monster = lab.Monster({0, 0, 3});
  lab.Frame();
  lab.tesla->GetExtraHealth(0.1f);
  lab.Hit(150);
  CHECK(monster.Hp() == 1000);

  lab.BecomeRobot();
  // Read after the landing, which can hurt the monster by itself, so that the 300 below are the
  // explosion alone.
  const float hp = monster.Hp();
  lab.Hit(600);
  CHECK(monster.Hp() == hp - 300);
  CHECK(monster.IsStunned);
  // Long enough for the robot's own time to run out too, which must not set off a second
  // explosion.
  lab.Pass(12);
  CHECK(monster.Hp() == hp - 300);
}

TEST_CASE("her layers go one after another, each hit through as many as it takes") {
  Laboratory lab;
  TeslaHealthComponent& health = lab.Health();
  // The hits add up to 660 and cost her 90, so the layers held 570: 50 and 20 from the shares 0.05
  // and 0.02 of her 1000, and 500, not 600, from the two shields together. After the first 160
  // only 410 of the shield is left, and the last 500 goes through it.
  health.GetShield(0.3f);
  health.GetShield(0.3f);
  health.SetRobotHealth(0.05f);
  health.SetOverchargeShield(0.02f);
  lab.Hit(30);
  CHECK(lab.Hp() == 1000);
  lab.Hit(30);
  lab.Hit(100);
  CHECK(health.CurrentShield() == 410);
  lab.Hit(500);
  CHECK(lab.Hp() == 910);
}

TEST_CASE("in the robot her other skills come more often, as long as it lasts") {
  Laboratory lab;
  lab.tesla->UnlockTitanFallSignature(1, 0.5f, 0, 0, 0, 0);
  const float rate = lab.tesla->skill1->GetRateActiveSkill();
  lab.BecomeRobot();
  // The factor 0.5 doubles the chance and halves the cooldown. Exact comparison is fine, as
  // doubling and halving a float lose nothing.
  CHECK(lab.tesla->skill1->GetRateActiveSkill() == rate * 2);
  lab.tesla->skill1->ResetCooldown();
  CHECK(lab.tesla->skill1->timeCooldownCounter == lab.tesla->skill1->cooldown / 2);
  lab.Pass(10);
  CHECK(lab.tesla->skill1->GetRateActiveSkill() == rate);
}

TEST_CASE("static electricity answers a wound, not a hit that a shield held, and rests in between") {
  Laboratory lab;
  lab.tesla->LearnStaticElectricity({.level = 1,
                                     .rateActive = 1,
                                     .radius = 1.5f,
                                     .rateDmg = 0.5f,
                                     .hasStunned = true,
                                     .stunDuration = 1,
                                     .cooldown = 2});
  TestUnit& monster = lab.Monster({0, 0, 2});
  TestUnit& far = lab.Monster({0, 0, 5});
  lab.Frame();
  // This wound comes within the 2 seconds of rest that begin with learning, so nothing answers it.
  lab.Hit(10);
  CHECK(monster.Hp() == 1000);
  lab.Pass(2.1f);
  // The shield holds 100. The hit of 50 stays in it and gets no answer; of the next 60 it holds
  // 50, and the 10 that wound her bring the answer: 0.5 * 100 = 50 to the monster near her.
  lab.tesla->GetExtraHealth(0.1f);
  lab.Hit(50);
  CHECK(monster.Hp() == 1000);
  lab.Hit(60);
  CHECK(monster.Hp() == 950);
  CHECK(monster.IsStunned);
  CHECK(far.Hp() == 1000);
  lab.Hit(60);
  CHECK(monster.Hp() == 950);
}

TEST_CASE("both of her classes count: her lightning makes the dead burst, and wounds make her faster") {
  Laboratory lab;
  lab.tesla->SetMageData(0.5f, 3);
  lab.tesla->SetFighterData(0.1f, 0.2f);
  lab.stats.hp = 50;
  lab.Monster({0, 0, 3});
  lab.stats.hp = 1000;
  // No jump is unlocked, so the 50 at 5 m can only come from the burst of the monster that died at
  // 3 m.
  CHECK(lab.Losses({{0, 5}, {0, 9}}, [&] { lab.Strike(); }) == Floats{50, 0});
  // The step is a tenth of her 1000: 60 lost is too little, 120 is enough for one gain of 0.2.
  lab.Hit(60);
  CHECK(lab.Pace() == 0);
  lab.Hit(60);
  CHECK(lab.Pace() == Approx(0.2f));
}
