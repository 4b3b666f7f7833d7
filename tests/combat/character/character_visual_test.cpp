/*
 * Plays a character's animations, tints and effects on a copy of a hero model and checks what the
 * animator, the figure and the effect nodes show. Actor wires the parts together; the tests call
 * CharacterVisual or its animator control, let time pass and read the result. A requested
 * animation is followed in the next frame, so the state is read after one has run. The last test
 * drives a JumpController on the same actor.
 */
#include "game/combat/character/character_visual.h"

#include "engine/random/random.h"
#include "game/combat/character/character_animator_control.h"
#include "game/combat/movement/jump_controller.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

// Members are built in the order they are declared: the components need the node, and figure and
// animator are looked up in the copied model, so it comes before them.
struct Actor : TestLoop {
  Node& node = *NewNode("Actor");
  Node& model = *Copy(GetAsset<Node>("heroes/lunar"), &node);
  Figure& figure = *model.GetInChildren<Figure>();
  Animator& animator = *model.Get<Animator>();
  CharacterAnimatorControl& control = *node.Add<CharacterAnimatorControl>();
  CharacterVisual& visual = *node.Add<CharacterVisual>();

  Actor() {
    visual.renderer = &model;
    visual.timeStopHitConfig = NewAsset<FloatVariable>();
    visual.timeStopHitConfig->SetValue(0.2f);
    for (Ref<Node>* effect : {&visual.freezeVFX, &visual.slowdownVFX, &visual.stunVFX})
      (*effect = NewNode("Effect", &node))->SetActive(false);
    Frame();
  }
  // The comma runs the frame first; without it the name would still be that of the state before
  // the trigger.
  std::string NextState() { return Frame(), animator.StateName(); }
};

}  // namespace

TEST_CASE("each animation of a character reaches its state, and tells how long it lasts") {
  using Control = BaseAnimatorControl;
  const std::pair<float (Control::*)(), const char*> timed[] = {{&Control::PlayAttackMeleeAnimation, "MeleeAttack"},
                                                                {&Control::PlayAttackRangedAnimation, "RangeAttack"},
                                                                {&Control::PlayStunAnimation, "Stun"},
                                                                {&Control::PlayEndJumpAnimation, "EndJump"},
                                                                {&Control::PlayIntroAnimation, "Intro"},
                                                                {&Control::PlayRage, "Rage"}};
  const std::pair<void (CharacterVisual::*)(), const char*> plain[] = {
      {&CharacterVisual::PlayHitAnimation, "Hit"},     {&CharacterVisual::PlayAttackAnimation, "Attack"},
      {&CharacterVisual::PlayVictoryAnimation, "Win"}, {&CharacterVisual::PlayLoseAnim, "Lose"},
      {&CharacterVisual::PlayRevivalAnim, "Revival"},  {&CharacterVisual::PlayIdleShop, "IdleShop"},
      {&CharacterVisual::PlayTrapAnim, "Trap"},        {&CharacterVisual::PlayRunAnimation, "Run"}};
  Actor actor;
  for (auto [play, state] : timed) {
    CHECK((actor.control.*play)() > 0);
    CHECK(actor.NextState() == state);
  }
  for (auto [play, state] : plain) {
    (actor.visual.*play)();
    CHECK(actor.NextState() == state);
    CHECK(actor.animator.ClipLength(state) > 0);
  }
  CHECK(actor.visual.PlaySkillAnim("Unheard of") == 0);
  CHECK(actor.NextState() == "Idle");
}

TEST_CASE("a trigger takes back those that were not followed") {
  Actor actor;
  // Both triggers are set in one frame. If the hit's stayed pending, it could pull the animator
  // out of the stun in one of the four frames that follow.
  actor.visual.PlayHitAnimation();
  actor.visual.PlayStunAnimation();
  actor.Frame(3);
  CHECK(actor.NextState() == "Stun");
}

TEST_CASE("an attack is one of its variants") {
  Actor actor;
  actor.control.numAttackAnim = 2;
  // The rolls spread over two variants: 0.99 * 2 gives index 1, and 0.2 * 2 gives index 0, the
  // plain Attack.
  ScriptRandom(RandomKind::Engine, {0.99, 0.2});
  actor.visual.PlayAttackAnimation();
  CHECK(actor.control.IndexAttackAnim() == 1);
  CHECK(actor.NextState() == "Attack2");
  actor.visual.PlayAttackAnimation();
  CHECK(actor.NextState() == "Attack");
}

TEST_CASE("a stun shows for its time; neither its end nor ice keeps anybody from dying") {
  Actor actor;
  actor.visual.PlayStun(1);
  actor.Pass(0.9f);
  CHECK((actor.NextState() == "Stun" && actor.visual.stunVFX->IsActive()));
  actor.Pass(0.1f);
  CHECK((actor.NextState() == "Idle" && !actor.visual.stunVFX->IsActive()));

  actor.visual.PlayStun(0.01f);  // ends in the frame of the death
  actor.visual.Freeze();
  CHECK((actor.animator.Speed() == 0 && actor.visual.freezeVFX->IsActive()));
  // The stun's end must not lead back to Idle, and the speed of 0 left by the ice must not hold up
  // the death animation.
  CHECK(actor.visual.PlayDeathAnimation() == Approx(0.9f));
  CHECK((actor.NextState() == "Die" && !actor.visual.stunVFX->IsActive()));
}

TEST_CASE("a flash passes in the player's time, counted from the first hit") {
  Actor actor;
  Time::SetScale(0);
  actor.visual.TriggerGetHitTintColor();
  actor.Pass(0.1f);
  actor.visual.TriggerGetHitTintColor();
  // This is 0.18 s after the first hit. By 0.24 s the flash is over, which a restart by the second
  // hit would have delayed. The time scale is 0, so scaled time could not end it.
  actor.Pass(0.08f);
  CHECK(actor.figure.hit == 1);
  actor.Pass(0.06f);
  CHECK(actor.figure.hit == 0);
  Destroy(&actor.node);
  actor.Pass(0.2f);
}

TEST_CASE("the last poison decides how long it shows, and frost has its effect only when it is whole") {
  Actor actor;
  actor.visual.GetPoisoned(3);
  actor.Pass(1);
  actor.visual.GetPoisoned(3);
  // At 3.9 s the first poison would be over; the second lasts until 4 s.
  actor.Pass(2.9f);
  CHECK(actor.figure.poisoned == 1);
  actor.Pass(0.2f);
  CHECK(actor.figure.poisoned == 0);
  actor.visual.GetPoisoned(3);
  actor.node.SetActive(false);
  CHECK(actor.figure.poisoned == 0);

  for (float frost : {1.0f, 0.5f}) {
    actor.visual.SetMaterialFreezedValue(frost);
    CHECK(actor.figure.frozen == frost);
    CHECK(actor.visual.slowdownVFX->ActiveSelf() == (frost == 1));
  }
}

TEST_CASE("a model that is shown again has its size, and stays") {
  Actor actor;
  actor.model.SetLocalScale(0.1f);
  actor.visual.DisableRenderer();
  CHECK((!actor.model.IsActive() && actor.node.IsActive()));
  // A hiding is now due in 0.5 s. Showing the model has to call it off, or the model would vanish
  // within the second that passes.
  actor.visual.After("DisableRenderer", 0.5f);
  actor.visual.EnableRenderer();
  actor.Pass(1);
  CHECK((actor.model.IsActive() && actor.model.LocalScale() == Vec3(1)));
}

TEST_CASE("a jump warns, rises, falls twice as fast, strikes and gets up") {
  Actor actor;
  auto* agent = actor.node.Add<NavAgent>();
  auto& jump = AddWith<JumpController>(
      actor.node, R"({"delayStartJump": 0.19, "timeDelayAfterJumpAtk": 0.29, "timeTriggerLanding": 0.8})");
  jump.jumpAOEWarning = NewNode("Warning");
  int blows = 0, ends = 0;
  jump.OnJumpAttack = [&] { ++blows; };
  jump.OnFinishJump = [&] { ++ends; };

  jump.ShowJumpAoeWarning({6, 0, 0});
  jump.StartJump({6, 0, 0});
  CHECK(FindNode("Warning(Clone)")->Position() == Vec3(6, 0, 0));
  CHECK(!agent->IsEnabled());
  // After the delay of 0.19 s the rise takes about 0.5 s, so at 0.7 s the jumper is half way, at
  // the top. The fall takes half as long and ends at about 0.95 s, between the checks at 0.92 and
  // 0.98.
  actor.Pass(0.7f);
  CHECK(glm::distance(actor.node.Position(), Vec3(3, 2, 0)) < 0.01f);
  CHECK(actor.animator.StateName() == "Jumping");

  // Doctest runs the whole test anew for each subcase, so both begin in mid-air, and the check
  // after them holds for both.
  SUBCASE("to its end") {
    actor.Pass(0.22f);
    CHECK((blows == 0 && actor.animator.StateName() == "Landing"));
    actor.Pass(0.06f);
    CHECK((blows == 1 && agent->IsEnabled()));
    CHECK(glm::distance(actor.node.Position(), Vec3(6, 0, 0)) < 0.001f);
    actor.Pass(0.5f);
    CHECK(ends == 0);
    actor.Pass(0.12f);
    CHECK(ends == 1);
  }
  SUBCASE("unless the jumper goes back to his pool") {
    actor.node.SetActive(false);
    // A jump still running would pull the node away from here or strike within the 2 s.
    actor.node.SetPosition(Vec3(0));
    actor.node.SetActive(true);
    actor.Pass(2);
    CHECK((blows == 0 && ends == 0 && actor.node.Position() == Vec3(0)));
  }
  CHECK(!FindNode("Warning(Clone)"));
}
