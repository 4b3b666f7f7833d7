/*
 * Runs tweens on a test loop whose frames last 0.02 seconds and compares the values they write
 * with ones worked out by hand. Apart from the eases, each case makes a TestLoop first, starts
 * tweens on a node or a plain value, lets time go by and then checks. Tweens that are given no
 * ease run evenly, so the expected numbers are simple shares of the way.
 */
#include "engine/tweens/tween.h"

#include "engine/ui/image_view.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("every ease starts at 0 and ends at 1, but for the punch that comes back") {
  CHECK(Ease() == Ease::InQuad);
  // The names come from the type itself, so a new named ease is checked without being listed here.
  // The points just inside both ends catch a curve that is pinned to its end values and jumps
  // there.
  for (const auto& [name, value] : TypeOf<Ease>().names) {
    CAPTURE(name);
    Ease ease = Ease(value);
    CHECK(Eased(ease, 0) == 0);
    CHECK(Eased(ease, 0.0001f) == doctest::Approx(0).epsilon(0.02));
    CHECK(Eased(ease, 1) == (ease == Ease::Punch ? 0 : 1));
    CHECK(std::abs(Eased(ease, 0.9999f) - Eased(ease, 1)) < 0.02f);
  }
  struct Case {
    Ease ease;
    float time, value;
  };
  // OutBounce first touches 1 at 1/2.75 and dips to 0.75 halfway to the next touch. OutFlash is up
  // at 0.2 and down again at 0.4.
  for (auto [ease, time, value] :
       {Case{Ease::InQuad, 0.5f, 0.25f}, Case{Ease::OutQuad, 0.5f, 0.75f}, Case{Ease::InOutCubic, 0.25f, 0.0625f},
        Case{Ease::OutBounce, 1 / 2.75f, 1}, Case{Ease::OutBounce, 1.5f / 2.75f, 0.75f},
        Case{Ease::InBack, 0.42f, -0.1f}, Case{Ease::OutSine, 0.5f, 0.7071f}, Case{Ease::OutFlash, 0.2f, 1},
        Case{Ease::OutFlash, 0.4f, 0}}) {
    CAPTURE(int(ease));
    CHECK(Eased(ease, time) == doctest::Approx(value).epsilon(0.002));
  }
}

TEST_CASE("a value goes from one end to the other in its time, then tells") {
  TestLoop loop;
  Node* box = NewNode("Box");
  int steps = 0, ends = 0;
  Tween::MoveLocal(box, {10, 0, 0}, 0.2f).OnStep([&] { ++steps; }).OnEnd([&] { ++ends; });
  loop.Pass(0.1f);
  CHECK(box->LocalPosition().x == doctest::Approx(5));
  CHECK(ends == 0);
  loop.Pass(0.1f);
  CHECK(box->LocalPosition() == Vec3(10, 0, 0));
  loop.Pass(0.1f);
  CHECK(steps == 10);
  CHECK(ends == 1);
}

TEST_CASE("what a tween starts from is read at its beginning") {
  TestLoop loop;
  Node* box = NewNode("Box");
  Tween late = Tween::Scale(box, 3, 0.1f).After(0.1f);
  loop.Pass(0.04f);
  box->SetLocalScale(2);
  loop.Pass(0.11f);
  // The tween began at 0.1 and is about halfway: from 2 to 3 that is 2.5, while a scale of 1 read
  // when it was made would give about 2. The tolerance is wide because 0.11 is no whole number of
  // frames.
  CHECK(box->LocalScale().x == doctest::Approx(2.5f).epsilon(0.11));
  CHECK(late.IsRunning());
  loop.Pass(0.1f);
  CHECK_FALSE(late.IsRunning());
}

TEST_CASE("game tweens stand while the game does, real ones don't") {
  TestLoop loop;
  float game = 0, real = 0;
  Time::SetScale(0);
  Tween::Value(nullptr, 0.0f, 1.0f, 0.1f, [&](float value) { game = value; });
  Tween::Value(nullptr, 0.0f, 1.0f, 0.1f, [&](float value) { real = value; }).InRealTime();
  loop.Pass(0.2f);
  CHECK(game == 0);
  CHECK(real == 1);
}

TEST_CASE("turning takes the shortest way, or the whole angle") {
  TestLoop loop;
  Node *dial = NewNode("Dial"), *wheel = NewNode("Wheel");
  dial->SetDegrees({0, 350, 0});
  // From 350 to 20 the short way is 30 degrees, so halfway it stands at 365, which reads as 5.
  // Turn keeps the full 540: 270 halfway, 180 at the end.
  Tween::Rotate(dial, FromDegrees({0, 20, 0}), 0.2f);
  Tween::Turn(wheel, up, 540, 0.2f);
  loop.Pass(0.1f);
  CHECK(dial->Degrees().y == doctest::Approx(5));
  CHECK(wheel->Degrees().y == doctest::Approx(270));
  loop.Pass(0.1f);
  CHECK(dial->Degrees().y == doctest::Approx(20));
  CHECK(wheel->Degrees().y == doctest::Approx(180));
}

TEST_CASE("of two tweens on one value the later wins, also on an inactive object; none outlives it") {
  TestLoop loop;
  Node* box = NewNode("Box");
  int ends = 0;
  Tween first = Tween::MoveLocal(box, {1, 0, 0}, 0.2f).OnEnd([&] { ++ends; });
  // The first one aims at y = 0, so y == 8 shows that the later one has the last word. Destroying
  // the node stops what is left, without an end call.
  Tween::MoveLocal(box, {0, 8, 0}, 0.1f);
  box->SetActive(false);
  loop.Pass(0.1f);
  CHECK(box->LocalPosition().y == 8);
  Destroy(box);
  CHECK_FALSE(first.IsRunning());
  loop.Pass(0.2f);
  CHECK(ends == 0);
}

TEST_CASE("a tween loops, goes back and forth, pauses, rewinds, finishes and stops") {
  TestLoop loop;
  float value = -1;
  int ends = 0;
  auto start = [&] {
    return Tween::Value(nullptr, 0.0f, 1.0f, 0.1f, [&](float now) { value = now; }).OnEnd([&] { ++ends; });
  };
  // Passes time before it reads `value`, so each check moves the clock and their order matters.
  auto after = [&](float seconds) {
    loop.Pass(seconds);
    return doctest::Approx(value).epsilon(0.001);
  };

  // 0.14 seconds are one round of 0.1 and 0.04 of the next, thus 0.4. OnEnd is called once, after
  // the last round.
  Tween twice = start().Loop(2);
  CHECK(0.4f == after(0.14f));
  CHECK(1 == after(0.1f));
  CHECK(ends == 1);
  CHECK_FALSE(twice.IsRunning());

  Tween endless = start().BackAndForth();
  // At 0.14 it is on the way back, 1 - 0.4 = 0.6; at 0.24 it goes forth again and is at 0.4.
  CHECK(0.6f == after(0.14f));
  CHECK(0.4f == after(0.1f));
  endless.Pause();
  CHECK(0.4f == after(0.5f));
  endless.Resume();
  CHECK(0.6f == after(0.02f));
  endless.Rewind();
  CHECK(value == 0);
  CHECK(0.2f == after(0.02f));
  endless.Stop();
  CHECK(0.2f == after(0.1f));
  CHECK(ends == 1);

  Tween finished = start();
  finished.Finish();
  CHECK(value == 1);
  CHECK(ends == 2);
  finished.Finish();
  loop.Pass(0.1f);
  CHECK(ends == 2);
}

TEST_CASE("a shake stays within its strength and ends where it began") {
  TestLoop loop;
  Node* box = NewNode("Box");
  box->SetLocalPosition({5, 0, 0});
  Tween shake = Tween::Shake(box, {2, 2, 0}, 0.5f, {.vibrato = 30, .fadeOut = false});
  float farthest = 0;
  // 24 frames are 0.48 of the 0.5 seconds, so the shake is still on, and without fading it keeps
  // its full strength. The strength bounds the length of the offset: 2, not the 2.83 of the
  // diagonal of {2, 2}.
  for (int i = 0; i < 24; ++i) {
    loop.Frame();
    Vec3 off = box->LocalPosition() - Vec3(5, 0, 0);
    CHECK(off.z == 0);
    farthest = std::max(farthest, glm::length(off));
  }
  CHECK(farthest > 1);
  CHECK(farthest <= 2.001f);
  shake.Rewind();
  shake.Stop();
  CHECK(box->LocalPosition() == Vec3(5, 0, 0));
}

TEST_CASE("a sequence moves its tweens and calls along one line, also over again") {
  TestLoop loop;
  Node* box = NewNode("Box");
  std::string calls;
  // One round is 0.2 seconds: move and scale share 0 to 0.1, "there" comes at 0.1, and the second
  // move fills the rest. At 0.16 that gives 1 + 2 * 0.6 = 2.2; 0.24 is 0.04 into the second round,
  // which starts from 0 again and gives 0.4.
  Sequence line(box);
  line.Then(Tween::MoveLocal(box, {1, 0, 0}, 0.1f))
      .Beside(Tween::Scale(box, 2, 0.1f))
      .Call([&] { calls += "there "; })
      .Then(Tween::MoveLocal(box, {3, 0, 0}, 0.1f))
      .CallAt(0.04f, [&] { calls += "early "; })
      .Loop(2);
  loop.Pass(0.06f);
  CHECK(calls == "early ");
  CHECK(box->LocalPosition().x == doctest::Approx(0.6f));
  CHECK(box->LocalScale().x == doctest::Approx(1.6f));
  loop.Pass(0.1f);
  CHECK(calls == "early there ");
  CHECK(box->LocalPosition().x == doctest::Approx(2.2f));
  loop.Pass(0.08f);
  CHECK(box->LocalPosition().x == doctest::Approx(0.4f));
  loop.Pass(0.16f);
  CHECK(calls == "early there early there ");
  CHECK(box->LocalPosition().x == 3);
  CHECK_FALSE(line.IsRunning());

  Sequence stopped(box);
  stopped.Wait(0.1f).Call([&] { calls += "never"; });
  loop.Pass(0.06f);
  stopped.Stop();
  loop.Pass(0.2f);
  CHECK(calls == "early there early there ");
}

TEST_CASE("a sequence runs backwards too") {
  TestLoop loop;
  Node* box = NewNode("Box");
  Sequence line(box);
  line.Then(Tween::MoveLocal(box, {1, 0, 0}, 0.1f)).Then(Tween::MoveLocal(box, {3, 0, 0}, 0.1f)).BackAndForth(2);
  // 0.26 is 0.06 into the way back, so the line stands at 0.14: 1 + 2 * 0.4 = 1.8.
  loop.Pass(0.26f);
  CHECK(box->LocalPosition().x == doctest::Approx(1.8f));
  loop.Pass(0.08f);
  CHECK(box->LocalPosition().x == doctest::Approx(0.6f));
  loop.Pass(0.06f);
  CHECK(box->LocalPosition().x == doctest::Approx(0));
}

TEST_CASE("tweens may start, stop and fail inside each other's calls") {
  TestLoop loop;
  int calls = 0;
  Tween first, second;
  first = Tween::Value(nullptr, 0, 1, 0.1f, [&](int) { second.Stop(), first.Stop(); });
  second = Tween::Value(nullptr, 0, 1, 0.1f, [&](int) { ++calls; });
  std::function<void()> again = [&] {
    if (++calls < 100) Tween::Value(nullptr, 0, 1, 0, [](int) {}).OnEnd(again);
  };
  again();
  ExpectError("in a tween: on purpose");
  Tween::Value(nullptr, 0, 1, 0.1f, [](int) { throw std::runtime_error("on purpose"); });
  loop.Frame(10);
  // One call is the direct one, and each of the ten frames adds one: a tween started in an end
  // call waits for the next frame, even with no length. `second` adds nothing, as `first` stops it
  // before it makes a step.
  CHECK(calls == 11);
  CHECK(CountErrors("on purpose") == 1);
}

static Task<> Wait(Node* box, double& ended) {
  co_await Tween::Scale(box, 2, 0.1f);
  co_await Tween::Scale(box, 1, 0.1f);
  ended = Time::Game();
}

TEST_CASE("tweens can be awaited") {
  TestLoop loop;
  double start = Time::Game(), ended = 0;
  Task<> task = Wait(NewNode("Box"), ended);
  loop.Pass(0.3f);
  // Twelve frames, two more than the ten that the tweens themselves last.
  CHECK(ended - start == doctest::Approx(0.24f));
}

TEST_CASE("elements of the interface move, grow, fade and are shaken") {
  TestLoop loop;
  Node* screen = NewNode("Screen");
  screen->Add<Rectangle>()->SetSize({1000, 1000});
  Node* badge = NewNode("Badge", screen);
  auto* area = badge->Add<Rectangle>();
  auto* image = badge->Add<ImageView>();
  auto* group = badge->Add<AlphaGroup>();
  Tween::MoveAnchored(area, {100, 50}, 0.2f);
  Tween::Resize(area, {40, 80}, 0.2f);
  Tween::Tint(image, {0, 0, 1, 1}, 0.2f);
  Tween::Fade(group, 0, 0.2f);
  loop.Pass(0.1f);
  CHECK(area->AnchoredPosition().x == doctest::Approx(50));
  CHECK(image->GetColor().r == doctest::Approx(0.5f));
  CHECK(group->Alpha() == doctest::Approx(0.5f));
  loop.Pass(0.1f);
  CHECK(area->Size() == Vec2(40, 80));
  CHECK(badge->LocalPosition().x == doctest::Approx(100));

  Tween::Shake(area, {10, 0}, 0.3f);
  loop.Pass(0.1f);
  CHECK(area->AnchoredPosition().x != doctest::Approx(100));
  CHECK(area->AnchoredPosition().y == doctest::Approx(50));
  loop.Pass(0.2f);
  CHECK(area->AnchoredPosition() == Vec2(100, 50));
}
