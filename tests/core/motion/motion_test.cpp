/*
 * Checks things that move, turn, hide or destroy themselves. Each test attaches components with
 * small round numbers in their fields, passes frames or seconds and compares positions, angles,
 * scales and life with a short calculation. Tests with fingers or rectangles run on a test
 * interface, the others on a bare loop. Nodes that may be destroyed on the way are held by a Ref,
 * which turns false when they are gone.
 */
#include "engine/graphics/camera.h"
#include "engine/particles/particles.h"
#include "engine/ui/controls/control.h"
#include "game/combat/character/health_ui.h"
#include "game/core/look/ui_shadow_follow_character.h"
#include "game/core/motion/bubble_animation.h"
#include "game/core/motion/floating.h"
#include "game/core/motion/loop_position.h"
#include "game/core/motion/move_forward_in_menu.h"
#include "game/core/motion/move_forward_object.h"
#include "game/core/motion/ping_pong_scale.h"
#include "game/core/motion/turning/drag_rotate.h"
#include "game/core/motion/turning/random_rotation_at_start.h"
#include "game/core/motion/turning/rotate_by_mouse.h"
#include "game/core/scenes/auto_destroy_camera.h"
#include "game/core/scenes/auto_destroy_object.h"
#include "game/core/scenes/auto_hide_ignore_timescale.h"
#include "game/core/scenes/auto_hide_particle_system.h"
#include "game/core/widgets/auto_hide_health_bar.h"
#include "tests/engine/add_with.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("a reel runs to the left without end, and stops on its middle") {
  TestInterface screen;
  Node* strip = NewNode("strip", screen.canvas);
  strip->Add<Rectangle>();
  // Five pictures at a spacing of 100 are laid out around the middle, from -200 to 200.
  for (int i = 0; i < 5; ++i) NewNode("picture", strip)->Add<Rectangle>();
  auto& reel = AddWith<LoopPosition>(*strip, R"({"spacing": 100, "maxVelocity": 400, "acceleration": 800})");
  auto x = [&] { return AreaOf(*strip).AnchoredPosition().x; };
  CHECK(AreaOf(*strip->Child(0)).AnchoredPosition().x == -200);
  CHECK(AreaOf(*strip->Child(4)).AnchoredPosition().x == 200);
  CHECK(x() == 100);

  int stops = 0;
  // A reel at rest must still call back, and at once, or whoever waits for the stop would wait for
  // ever.
  reel.StopMoving([&] { ++stops; });  // it stands already
  CHECK(stops == 1);

  reel.StartMoving();
  // The strip itself stays within one spacing of the middle and jumps back instead of running
  // away. The frames also give it time to reach full speed, 400 / 800 = 0.5 s, which the sum below
  // takes for granted.
  for (int i = 0; i < 100; ++i) {
    screen.Frame();
    CHECK(std::abs(x()) <= 100);
  }
  // Once around from here to the middle, at half the speed on average.
  float seconds = 2 * (x() + 200) / 400;
  reel.StopMoving([&] { ++stops; });
  screen.Pass(seconds - 0.1f);
  CHECK(stops == 1);
  CHECK(std::abs(x()) < 10);
  screen.Pass(0.2f);
  CHECK(stops == 2);
  CHECK(x() == 0);
}

TEST_CASE("a finger turns things, which then coast; one on the interface doesn't") {
  TestInterface screen;
  screen.Add<Button>("button", {200, 200}, {0, -500});
  Node* hero = NewNode("hero");
  hero->Add<DragRotate>();
  auto yaw = [&] { return hero->Degrees().y; };
  Fingers::Press(0, {500, 1000});
  screen.Frame();
  Fingers::Press(1, {600, 1000});  // a second finger changes nothing
  Fingers::Move(0, {540, 1000});
  screen.Frame();
  // A move of 40 to the right turns by 10 degrees in one frame, and the same way back undoes it.
  CHECK(yaw() == Approx(10));
  Fingers::Lift(1);
  screen.Frame();
  Fingers::Move(0, {500, 1000});
  screen.Frame();
  CHECK(std::abs(yaw()) < 0.01f);
  Fingers::Lift(0);
  screen.Frame();
  // The last move went left, so the first frame of coasting takes another 10 degrees off and
  // passes below zero to 350.
  CHECK(yaw() == Approx(350));  // at 500 degrees per second
  screen.Pass(3);
  float rest = yaw();
  // The hero coasts more than 50 degrees further and then comes to a full stop, so the next second
  // changes nothing at all.
  CHECK(rest < 300);
  screen.Pass(1);
  CHECK(yaw() == rest);

  screen.Drag({540, 460}, {0, 0});
  // This press begins on the button, so the move that follows belongs to the interface and not to
  // the hero.
  Fingers::Press(0, {540, 460});
  screen.Frame();
  Fingers::Move(0, {560, 460});
  screen.Frame();
  CHECK(yaw() == rest);
}

TEST_CASE("a swipe across the whole screen turns a figure by 60 degrees, unless it may not turn") {
  TestInterface screen;
  Node* hero = NewNode("hero");
  hero->SetDegrees({0, 30, 0});
  auto* turning = hero->Add<RotateByMouse>();
  screen.Drag({0, 900}, {1080, 0});
  // A swipe to the right turns backwards: 30 - 60 = -30, read as 330.
  CHECK(hero->Degrees().y == Approx(330));
  turning->RoatetoDefault();
  CHECK(hero->Degrees().y == Approx(30));
  turning->TurnOfRotate();
  screen.Drag({0, 900}, {1080, 0});
  // With turning switched off, the figure stands at 180 after the swipe, and neither at 30 nor at
  // 330.
  CHECK(hero->Degrees().y == Approx(180));
}

TEST_CASE("things move by themselves") {
  TestLoop loop;
  Node* buoy = NewNode("buoy");
  buoy->SetPosition({1, 2, 3});
  buoy->Add<Floating>();
  Node* bubble = NewNode("bubble");
  AddWith<PingPongScale>(*bubble, R"({"a": 1, "b": 2, "speed": 1})");
  Node* arrow = NewNode("arrow");
  // A quarter turn makes the arrow's forward the x axis, so one second at speed 3 shows up in x.
  arrow->SetDegrees({0, 90, 0});
  AddWith<MoveForwardObject>(*arrow, R"({"speed": 3})");
  Node* lying = NewNode("lying");
  lying->Add<RandomRotationAtStart>();
  Node* popped = NewNode("popped");
  popped->SetLocalScale(0);
  popped->Add<BubbleAnimation>();
  loop.Pass(1);
  // The wave follows the game clock itself, not the time since the buoy was made.
  CHECK(buoy->Position().y == Approx(2 + 0.5 * std::sin(2 * Time::Game())));
  // The scale goes from 1 to 2 in the first second and back to 1 in the next.
  CHECK(bubble->LocalScale().x == Approx(2).epsilon(0.02));
  CHECK(arrow->Position().x == Approx(3).epsilon(0.03));
  // Whatever turn is drawn, forward points straight up, so only the turn about that axis is
  // random.
  CHECK(lying->Forward().y == Approx(1));
  CHECK(popped->LocalScale().x == Approx(1));
  loop.Pass(1);
  CHECK(bubble->LocalScale().x == Approx(1).epsilon(0.02));
}

TEST_CASE("a figure in a menu walks while it faces sideways, and its shadow shrinks behind") {
  TestLoop loop;
  Node* hero = NewNode("hero");
  auto& walk = AddWith<MoveForwardInMenu>(*hero, R"({"speed": 0.1, "minX": -1, "maxX": 1, "minZ": 0, "maxZ": 4})");
  Node* shadow = NewNode("shadow");
  Link(AddWith<UIShadowFollowCharacter>(*shadow, R"({"minScale": 2, "maxScale": 1, "maxPos": [0, 8, 0]})"),
       "moveForwardInMenu", &walk);
  // Only the sideways yaws 90 and 270 move the hero. Twenty frames are enough to reach maxX or
  // minX, where it stops.
  for (auto [yaw, x] : {std::pair{0, 0.0f}, {60, 0}, {180, 0}, {90, 1}, {270, -1}}) {
    hero->SetPosition({0, 0, 1});
    hero->SetDegrees({0, float(yaw), 0});
    loop.Frame(20);
    CHECK(hero->Position().x == Approx(x));
  }
  // The share is that of z between its limits: 1 of 4 is 0.25. The shadow follows it, with a scale
  // of 2 - 0.25 = 1.75 and a height of 0.25 * 8 = 2.
  CHECK(walk.GetPercent() == Approx(0.25));
  CHECK(shadow->LocalScale().x == Approx(1.75));
  CHECK(shadow->Position().y == Approx(2));
}

TEST_CASE("what shows for a while hides or goes by itself") {
  TestLoop loop;
  // The last parameter only tells the compiler which T is meant, so the calls can pass a null
  // pointer.
  auto add = [&]<class T>(const char* name, const char* fields, T*) {
    Node* node = NewNode(name);
    AddWith<T>(*node, fields);
    return Ref(node);
  };
  Ref<Node> hidden = add("hidden", R"({"timeToHide": 1})", (AutoHideObject*)nullptr);
  Ref<Node> real = add("real", R"({"timeToHide": 1})", (AutoHideIgnoreTimescale*)nullptr);
  Ref<Node> gone = add("gone", R"({"timeToDestroy": 1})", (AutoDestroyObject*)nullptr);
  Ref<Node> closed = add("closed", R"({"timeToDestroy": 9})", (AutoDestroyObject*)nullptr);
  loop.Frame();
  Time::SetScale(0);
  // More than the set second passes in real time, but none in game time, so only the object that
  // ignores the time scale may hide.
  loop.Pass(1.1f);
  CHECK(hidden->IsActive());
  CHECK(!real->IsActive());
  CHECK(gone);
  // An object that is switched off is destroyed at once and doesn't wait for its 9 s.
  closed->SetActive(false);
  CHECK(!closed);
  Time::SetScale(1);
  loop.Pass(0.5f);
  hidden->SetActive(false);
  hidden->SetActive(true);  // its time begins anew
  // The object to be destroyed has now had 1.2 s of game time, the hidden one only 0.7 s since it
  // was shown again.
  loop.Pass(0.7f);
  CHECK(hidden->IsActive());
  CHECK(!gone);
  loop.Pass(0.5f);
  CHECK(!hidden->IsActive());
}

TEST_CASE("a health bar hides once it has shown the last hit") {
  TestLoop loop;
  Node* node = NewNode("bar");
  auto& bar = AddWith<HealthUI>(*node, R"({"whiteAnimSpeed": 1})");
  AddWith<AutoHideHealthBar>(*node, R"({"timeToHide": 1})");
  bar.Init(100);
  bar.UpdateHealth(60);
  loop.Pass(1.1f);
  // The time to hide is already over, but the bar is still moving, and hiding now would cut off
  // the hit. The countdown has to start after the animation.
  CHECK(bar.IsAnimating());
  loop.Pass(2.4f);
  CHECK(node->IsActive());
  loop.Pass(1.5f);
  CHECK(!node->IsActive());
}

TEST_CASE("an effect goes once its last spark has burnt out") {
  TestLoop loop;
  Ref<ParticleEffect> effect = NewAsset<ParticleEffect>();
  effect->duration = 1.5f;
  // The longest life of 2 outlasts the duration of 1.5, so the effect must still be there at 1.9 s
  // and be gone at 2.1 s.
  effect->emitters["sparks"].life = {1, 2};
  for (bool destroys : {true, false}) {
    Ref<Node> node = NewNode("sparks");
    node->Add<Particles>()->SetEffect(effect);
    AddWith<AutoHideParticleSystem>(*node, destroys ? "{}" : R"({"destroyWhenFinish": false})");
    loop.Pass(1.9f);
    CHECK(node->IsActive());
    loop.Pass(0.2f);
    CHECK(bool(node) != destroys);
    // The order matters: when the node was destroyed, it must not be asked whether it is active.
    CHECK((destroys || !node->IsActive()));
  }
}

TEST_CASE("a spare camera goes where there is another") {
  TestLoop loop;
  Ref<Node> spare = NewNode("spare");
  spare->Add<Camera>()->main = true;
  spare->Add<AutoDestroyCamera>();
  loop.Frame(2);
  // As the only camera it has to stay, or nothing would show the scene.
  CHECK(spare);
  NewNode("eye")->Add<Camera>()->main = true;
  Ref<Node> second = NewNode("second");
  second->Add<Camera>();
  second->Add<AutoDestroyCamera>();
  loop.Frame(2);
  CHECK(!second);
}
