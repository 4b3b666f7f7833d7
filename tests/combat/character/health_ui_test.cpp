/*
 * Checks the health bar: HealthUI turns health and shield into fractions for its slider, while a
 * pale copy of each trails behind. ShownBar copies the bar, starts it at 100 and reads the
 * fractions back. Whether the bar hides depends on its owner and on how the shield ran out.
 */
#include "game/combat/character/health_ui.h"

#include "tests/combat/arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

struct ShownBar : Arena {
  HealthUI& bar = *Copy(GetAsset<Node>("combat/health_bar"))->Get<HealthUI>();
  ShownBar() { bar.Init(100); }
  float Shows(Parameter name) const { return bar.healthSlider->Values().GetFloat(name); }
};

}  // namespace

TEST_CASE("a bar shows a hit at once, and its pale part follows") {
  ShownBar one;
  CHECK((one.Shows("_Progress") == 1 && one.Shows("_WhiteProgress") == 1 && !one.bar.IsAnimating()));
  one.bar.UpdateHealth(60);
  CHECK(one.Shows("_Progress") == Approx(0.6f));
  CHECK(one.Shows("_WhiteProgress") == Approx(0.96f));
  one.bar.UpdateMaxHP(72, 200);
  one.Frame();
  // Each step covers a tenth of what is left: from 1 towards 0.6 it gave 0.96, and from there
  // towards 72 / 200 = 0.36 it gives 0.9. A second trail beside the first would have gone further.
  CHECK(one.Shows("_WhiteProgress") == Approx(0.9f));  // one step, towards the new goal
  one.Pass(1);
  CHECK((one.Shows("_WhiteProgress") == 0.36f && !one.bar.IsAnimating()));

  one.bar.UpdateHealth(20, false, true);
  CHECK(one.Shows("_WhiteProgress") == 0.1f);
  one.bar.UpdateProgress(0.3f);
  CHECK((one.Shows("_Progress") == 0.3f && one.Shows("_WhiteProgress") == 0));
  // A maximum of 0 has to give an empty bar, not the result of a division by zero.
  one.bar.Init(0);
  CHECK(one.Shows("_Progress") == 0);
}

TEST_CASE("an empty bar hides unless its owner lives, and comes back without an old trail") {
  ShownBar one;
  TestUnit& owner = one.Monster();
  one.Frame();
  one.bar.Init(100, &owner);
  one.bar.UpdateHealth(-5);
  one.Pass(2);
  CHECK(one.bar.node->IsActive());
  owner.CheckTakeDamage(5000, true, false, nullptr);
  one.bar.UpdateHealth(0);
  CHECK(!one.bar.node->IsActive());
  one.bar.UpdateHealth(50);
  CHECK(one.Shows("_Progress") == 0);

  one.bar.node->SetActive(true);
  one.bar.UpdateHealth(50);
  one.bar.node->SetActive(false);
  one.bar.node->SetActive(true);
  CHECK((one.Shows("_WhiteProgress") == 0.5f && !one.bar.IsAnimating()));
}

TEST_CASE("a shield shows a hidden bar, and takes it along when it runs out slowly") {
  for (bool isForced : {false, true}) {
    ShownBar one;
    one.bar.node->SetActive(false);
    one.bar.InitShield(50);
    CHECK((one.bar.node->IsActive() && one.Shows("_ShieldProgress") == 1));
    one.bar.UpdateShield(0, isForced);
    // When forced, the pale part is gone at once and the bar stays; otherwise it trails down and
    // hides the bar at its end.
    CHECK((one.Shows("_ShieldWhiteProgress") == 0) == isForced);
    one.Pass(2);
    CHECK(one.bar.node->IsActive() == isForced);
  }
}

TEST_CASE("the bar stays when the shield breaks while its pale part still follows the blow before") {
  ShownBar one;
  one.bar.InitShield(50);
  one.bar.UpdateShield(30);
  one.Frame();
  // The trail still running towards 0.6 has to stop here without hiding the bar.
  one.bar.UpdateShield(0, true);
  one.Pass(1);
  CHECK((one.bar.node->IsActive() && one.Shows("_ShieldWhiteProgress") == 0));
  one.bar.InitShield(50);
  one.bar.UpdateShield(30);
  one.Pass(2);
  CHECK(one.Shows("_ShieldWhiteProgress") == Approx(0.6f));
}

TEST_CASE("a bar faces the camera however its bearer turns") {
  ShownBar one;
  Node *bearer = NewNode("Bearer"), *eye = NewNode("Eye");
  one.bar.node->SetParent(bearer);
  one.bar.SetTarget(eye);
  bearer->SetDegrees({0, 70, 0});
  for (float side : {-1.0f, 1.0f}) {
    eye->SetPosition({4, 10, 10 * side});
    one.Frame();
    // The camera's 4 m to the side play no part: from {4, 10, -10} the bar looks along {0, -1, 1},
    // so it tilts but doesn't turn sideways.
    CHECK(DegreesBetween(one.bar.node->Forward(), {0, side, 1}) < 0.1f);
  }
}
