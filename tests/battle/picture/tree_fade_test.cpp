/*
 * Plants trees around a squad and reads their opacity to see which ones fade as they come between
 * it and the camera, recover when moved away, and still fade after another tree was destroyed.
 */
#include "engine/graphics/renderer.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestSquad, "trees fade while they stand between camera and squad, also after one of them has gone") {
  Enter({1});
  Pass(0.5f);
  const auto plant = [&](Vec3 fromSquad) {
    Node* tree = Copy(GetAsset<Node>("map/tree"));
    tree->SetPosition(squad->node->Position() + fromSquad);
    return Ref<Node>(tree);
  };
  const auto opacity = [](const Ref<Node>& tree) {
    const ParameterValues& own = tree->GetInChildren<Renderer>()->GetMaterial().Values();
    // A material without a value of its own counts as fully opaque.
    return own.Holds("_Opacity") ? own.GetFloat("_Opacity") : 1;
  };
  const Ref<Node> beyond = plant({0, 0, 3}), before = plant({0.3f, 0, -2}), aside = plant({5, 0, -2});
  Pass(1.5f);
  CHECK(opacity(before) < 0.35f);
  CHECK(opacity(beyond) == 1);
  CHECK(opacity(aside) == 1);

  before->SetPosition(aside->Position() + right);
  Pass(2);
  CHECK(opacity(before) > 0.99f);

  // Moved into view and given a second to fade, so that it is destroyed while the fading concerns
  // it.
  beyond->SetPosition(squad->node->Position() - forward * 2.0f);
  Pass(1);
  Destroy(beyond);  // with its stage
  const Ref<Node> next = plant({0, 0, -2});
  Pass(1.5f);
  CHECK(opacity(next) < 0.35f);
}
