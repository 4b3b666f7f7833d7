/*
 * Plays a timeline of two steps and looks at the nodes between them: at 0.5 the hero appears and
 * the curtain goes, at 1 a bound call hides the hero again. The checks fall at 0.4, 0.6 and 1.1
 * seconds.
 */
#include "engine/animation/timeline.h"

#include "engine/data/json.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("a timeline shows, hides and calls, each at its time") {
  TestLoop loop;
  Node* curtain = NewNode("Curtain");
  Node* hero = NewNode("Hero");
  hero->SetActive(false);
  auto* timeline = NewNode("Outro")->Add<Timeline>();
  BoundCalls bow;
  bow.calls.push_back({hero, "SetActive", "false"});
  timeline->SetSteps({{0.5f, {hero}, {curtain}, {}}, {1, {}, {}, bow}});
  timeline->Play();
  loop.Pass(0.4f);
  CHECK(curtain->IsActive());
  loop.Pass(0.2f);
  CHECK_FALSE(curtain->IsActive());
  CHECK(hero->IsActive());
  CHECK(timeline->IsPlaying());
  loop.Pass(0.5f);
  CHECK_FALSE(hero->IsActive());
  CHECK_FALSE(timeline->IsPlaying());
}
