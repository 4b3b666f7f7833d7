/*
 * Puts animation drivers on figures with hand-written clips, asks them to play something and reads
 * back the current clip or the length they return. Most cases turn on clips that follow later: a
 * start that leads into a loop, a callback at the end of an attack, or a clip left waiting when a
 * monster dies or is reused. The last case uses an animator with a written state machine instead
 * of a figure.
 */
#include "game/monsters/animation/chopping_bone_boss_instanced_animation_controller.h"
#include "game/monsters/animation/harpy_animator_controller.h"
#include "game/monsters/animation/harpy_instanced_animation_controller.h"
#include "game/monsters/animation/kaboone_instanced_animation_controller.h"
#include "game/monsters/animation/kaboone_mega_instanced_animation_controller.h"
#include "game/monsters/animation/plain_drivers.h"
#include "game/monsters/animation/rhino_instanced_animation_controller.h"
#include "game/monsters/animation/sand_blader_animator_controller.h"
#include "tests/engine/animation/written_asset.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// A driver on a bare figure that has only these clips; past its start.
template <class Driver>
Driver& Animated(Arena& arena, const std::string& clips, Node* parent = nullptr) {
  // The caller's clips are spliced in after a comma, so they must hold at least one entry to keep
  // the JSON valid. The model is set before the driver is added, and the short pass lets the
  // driver get through its start, so that a test begins with Idle showing.
  auto& model = WrittenAsset<FigureModel>("{}");
  model.clips = &WrittenAsset<ClipSet>(
      R"({"clips": {"Idle": {"loop": true}, "Run": {"loop": true}, "Hit": {}, "Die": {"length": 0.7}, )" + clips +
      "}}");
  Node& node = *NewNode("Animated", parent);
  node.Add<Figure>()->SetModel(&model);
  Driver& driver = *node.Add<Driver>();
  arena.Pass(0.2f);
  return driver;
}

std::string Shown(InstancedAnimationController& driver) { return driver.instancedAnimator->CurrentClip(); }

}  // namespace

TEST_CASE("a driver answers with the length of what it plays, and makes do where a clip is missing") {
  Arena arena;
  auto& driver = Animated<InstancedAnimationController>(arena, R"("DieKnockBack": {"length": 0.4})");
  // There is no stun clip, so the length is 0 and Idle stays.
  CHECK(driver.PlayStunAnimation() == 0);
  CHECK(Shown(driver) == "Idle");
  driver.CancelAnimation();
  driver.PlayRunAnimation();
  // Run is among the clips, yet after a cancel asking for it shows nothing.
  CHECK(Shown(driver) == "");

  driver.PauseAnimator();
  // A critical death has no clip of its own here and falls back to Die with its 0.7 seconds, even
  // on a paused animator. The knock-back below has one and returns 0.4.
  CHECK(driver.PlayDeathAnimation(DeathType::Critical) == 0.7f);
  CHECK(Shown(driver) == "Die");
  CHECK(driver.PlayDeathAnimation(DeathType::KnockBack) == 0.4f);
}

TEST_CASE("a loop follows its start after the clip, or after the time that is asked for") {
  Arena arena;
  auto& driver = Animated<ChoppingBoneBossInstancedAnimationController>(
      arena, R"("ChargeStart": {"length": 0.8}, "ChargeLoop": {"loop": true})");
  auto loops = [&] { return Shown(driver) == "ChargeLoop"; };
  driver.PlayDashChargeStart();
  CHECK(TimeUntil(arena, loops) == About(0.8));
  // The given 0.5 seconds win over the clip's own 0.8.
  driver.PlayStartSkillAnimation("ChargeStart", "ChargeLoop", 0.5f);
  CHECK(TimeUntil(arena, loops) == About(0.5));
}

TEST_CASE("no clip that waited plays over a monster's death, or in its next life") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 12});
  monster.isManualControl = true;
  auto& driver = *monster.Get<InstancedAnimationController>();
  arena.Frame(2);  // the idle clip of its start is still to come
  // Win is due after 0.3 seconds, so the half second that passes in both subcases would bring it
  // up if it were still waiting.
  driver.PlayStartSkillAnimation("Rage", "Win", 0.3f);

  SUBCASE("killed") {
    monster.ChangeToDead(DeathType::Normal);
    arena.Pass(0.5f);
    CHECK(Shown(driver) == "Die");
  }
  SUBCASE("taken back alive and frozen, and sent out again") {
    driver.PauseAnimator();
    monster.DeSpawnEnemyOnDead();
    // Spawn may hand out another monster first, so it is asked up to five times until this one is
    // active again.
    for (int tries = 0; tries < 5 && !monster.node->IsActive(); ++tries) arena.Spawn(soldier, {0, 0, 12});
    REQUIRE(monster.node->IsActive());
    monster.isManualControl = true;
    arena.Pass(0.5f);
    CHECK(Shown(driver) == "Idle");
    CHECK_FALSE(driver.instancedAnimator->IsPaused());
  }
}

TEST_CASE("the bomber winds up once, and doesn't idle while it charges") {
  Arena arena;
  auto& driver = Animated<KabooneInstancedAnimationController>(
      arena, R"("Charge": {"length": 0.4}, "ChargeLoop": {"loop": true})");
  driver.isCharge = true;
  CHECK(TimeUntil(arena, [&] {
          // Asked for again at every check, the run must not restart the wind-up, or its 0.4
          // seconds would never be over.
          driver.PlayRunAnimation();
          return Shown(driver) != "Charge";
        }) == About(0.4));
  driver.PlayIdleAnimation();
  CHECK(Shown(driver) == "ChargeLoop");
  driver.PlayHitAnimation();
  driver.PlayRunAnimation();
  CHECK(Shown(driver) == "ChargeLoop");

  // Reuse also ends the charge, so the next run is the plain Run clip again.
  driver.ResetForReuse();
  CHECK(Shown(driver) == "Idle");
  driver.PlayRunAnimation();
  CHECK(Shown(driver) == "Run");
}

TEST_CASE("a second fist takes the place of the first") {
  Arena arena;
  auto& driver = Animated<KabooneMegaInstancedAnimationController>(
      arena, R"("AttackLeft": {"length": 0.4}, "AttackRight": {"length": 0.6})");
  std::string done;
  driver.Attack(0, [&] { done += "left"; });
  arena.Pass(0.2f);
  // The left fist would be done 0.2 seconds from here. Waiting the full 0.6 and finding only
  // "right" shows that its callback was dropped, not merely delayed.
  driver.Attack(1, [&] { done += "right"; });
  CHECK(TimeUntil(arena, [&] { return !done.empty(); }) == About(0.6));
  CHECK(done == "right");
}

TEST_CASE("a rider turns with the rhino, whose clip gives the length") {
  Arena arena;
  auto& rhino = Animated<RhinoInstancedAnimationController>(arena, R"("RotateStart": {"length": 0.5})");
  // The rider's own clip lasts 2 seconds, so the 0.5 returned below can only come from the
  // rhino's. He is linked to the rhino, which passes its turn and its death on to him.
  auto& man = Animated<RhinoManInstancedAnimationController>(arena, R"("RotateStart": {"length": 2})", rhino.node);
  Link(rhino, "man", &man);
  CHECK(rhino.PlayRotateStart() == 0.5f);
  CHECK(Shown(man) == "RotateStart");
  rhino.PlayDeathAnimation(DeathType::Normal);
  CHECK(Shown(man) == "Die");
}

TEST_CASE("a harpy flinches only while she is stuck in the ground, and dies differently there") {
  for (bool isStuck : {false, true}) {
    Arena arena;
    auto& driver = Animated<HarpyInstancedAnimationController>(arena, R"("DeathSpecial": {"length": 2})");
    // The flag decides both answers: stuck, she shows Hit and dies with the 2 second special clip;
    // otherwise she stays in Idle and dies with the usual 0.7.
    driver.isStunInGround = isStuck;
    driver.PlayHitAnimation();
    CHECK(Shown(driver) == (isStuck ? "Hit" : "Idle"));
    CHECK(driver.PlayDeathAnimation(DeathType::Normal) == (isStuck ? 2 : 0.7f));
  }
}

TEST_CASE("a crab sleeps through its start") {
  Arena arena;
  auto& awake = Animated<InstancedAnimationController>(arena, R"("Sleep": {"loop": true})");
  Node& node = *NewNode("Crab");
  // The node is switched off while its parts are added, so the crab only comes to life below, and
  // sleep is asked for before its first frame. The half second then leaves time for an idle clip
  // from its start to replace Sleep, which must not happen.
  node.SetActive(false);
  node.Add<Figure>()->SetModel(const_cast<FigureModel*>(awake.instancedAnimator->Model()));
  auto& crab = *node.Add<CrabInstancedAnimationController>();
  node.SetActive(true);
  crab.PlaySleepAnimation();
  arena.Pass(0.5f);
  CHECK(Shown(crab) == "Sleep");
}

TEST_CASE("the drivers of state machines count volleys, and drop the block with the shield") {
  Arena arena;
  // Broken can be reached only while IsBlocking is false, so the blader, which is blocking when
  // its shield breaks, gets there only if the break clears the block as well.
  auto& controller = WrittenAsset<AnimationController>(R"({
    "parameters": {"TornadoCount": 0, "IsBlocking": false, "ShieldBreakStart": "trigger"},
    "states": {"Idle": {"go": {"Broken": "ShieldBreakStart and not IsBlocking"}}, "Broken": {"clip": "Idle"}}})");
  controller.clips = &WrittenAsset<ClipSet>(R"({"clips": {"Idle": {}, "Harpy_Dust Tornado_Attack": {"length": 1.5}}})");
  Node& node = *NewNode("Boss");
  Animator& animator = *node.Add<Animator>();
  animator.SetController(&controller);

  auto& harpy = *node.Add<HarpyAnimatorController>();
  harpy.AttackTornado();
  // No state names this clip, so its 1.5 seconds come from the clip set. Each attack adds one to
  // the count, and starting a new tornado sets it back to zero.
  CHECK(harpy.AttackTornado() == 1.5f);
  CHECK(animator.GetInt("TornadoCount") == 2);
  harpy.PlayStartTornado();
  CHECK(animator.GetInt("TornadoCount") == 0);

  auto& blader = *node.Add<SandBladerAnimatorController>();
  blader.SetBlocking(true);
  blader.PlayShieldBreakStart();
  arena.Frame(2);
  CHECK(animator.StateName() == "Broken");
}
