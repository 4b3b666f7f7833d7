/*
 * Drives animators, clip players and figures frame by frame with clips and state machines written
 * as JSON in place. Clips and Hero build the assets, Stage supplies the loop and the nodes, and
 * ClipEar records what a clip does to the components of its node. A test sets parameters or starts
 * a clip, lets time pass, then reads the state's name, the ear or the node's fields.
 */
#include "engine/animation/animator.h"

#include "engine/animation/clip_player.h"
#include "engine/figures/figure.h"
#include "tests/engine/animation/written_asset.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

namespace {

// Clip events name entries of METHODS and clip tracks name entries of FIELDS; heard and changes
// stand in neither list, as they are for the tests alone.
class ClipEar : public Component {
public:
  void Step() { heard.push_back("Step"); }
  // Puts both arguments into one number, so a lost or swapped one shows: Shake(0.5, 3) gives 5 * 3
  // = 15.
  void Shake(float strength, int times) { heard.push_back("Shake " + std::to_string(int(strength * 10) * times)); }
  // Counts its calls, because a clip that wrote level directly would reach the same value but
  // leave changes at 0.
  void SetLevel(float value) { level = value, ++changes; }

  std::vector<std::string> heard;
  float level = 0;
  int changes = 0;
  Color color;
  FIELDS(ClipEar, level, color)
  METHODS(ClipEar, Step, Shake, SetLevel)
};

ClipSet& Clips() {
  return WrittenAsset<ClipSet>(R"json({ "clips": {
    "Idle": { "length": 1, "loop": true },
    "Run": { "length": 0.5, "loop": true, "events": { "0.4": "Step", "0.1": "Step" } },
    "Attack": { "length": 0.3, "events": { "0.2": "Shake(0.5, 3)", "0.25": "NobodyHasThis" } },
    "Open": { "length": 1, "fields": {
      "Lid.scale": { "0": 1, "1": 3 },
      "Lid.active": { "0": true, "0.5": false },
      "ClipEar.level": { "0": 0, "1": 10 },
      "ClipEar.color.a": { "0": 1, "1": 0 } } }
  } })json");
}

// Ways under "any" are open from whatever state is current and are tried as written: Attack2
// stands first, or Attack would take the trigger even with Index above 0. "after 1" means one
// whole run of the clip.
AnimationController& Hero() {
  auto& controller = WrittenAsset<AnimationController>(R"({
    "parameters": { "Running": false, "Index": 0, "Attack": "trigger" },
    "states": {
      "Idle": { "go": { "Run": "Running" } },
      "Run": { "go": { "Idle": "not Running" } },
      "Attack": { "go": { "Idle": "after 1" } },
      "Attack2": { "clip": "Attack", "speed": 2, "go": { "Idle": "after 1" } } },
    "any": { "Attack2": "Attack and Index > 0", "Attack": "Attack" } })");
  // WrittenAsset has already called OnLoaded by now, so loading a controller can't rely on its
  // clips.
  controller.clips = &Clips();
  return controller;
}

struct Stage : TestLoop {
  template <class T>
  T* Add(const char* name = "Hero") {
    return NewNode(name)->Add<T>();
  }
};

}  // namespace

// doctest runs the case anew for each SUBCASE, so each begins in Run with a fresh hero.
TEST_CASE("a state machine does what it is told") {
  Stage stage;
  auto* hero = stage.Add<Animator>();
  hero->SetController(&Hero());
  CHECK(hero->StateName() == "Idle");

  hero->SetBool("Running", true);
  hero->SetInt("Swimming", 3);  // nobody knows that
  stage.Frame();
  CHECK(hero->StateName() == "Run");

  SUBCASE("a trigger counts once, and the clip decides when it is over") {
    hero->SetTrigger(AnimationId("Attack"));
    stage.Frame();
    CHECK(hero->StateId() == AnimationId("Attack"));
    // The clip lasts 0.3 seconds, so 0.32 is just past its end. Attack leads to Idle, and Running,
    // still true, leads on to Run.
    stage.Pass(0.32f);
    CHECK(hero->StateName() != "Attack");
    stage.Pass(0.2f);
    CHECK(hero->StateName() == "Run");
  }
  SUBCASE("a trigger that was taken back starts nothing") {
    hero->SetTrigger("Attack");
    hero->ResetTrigger("Attack");
    stage.Frame();
    CHECK(hero->StateName() == "Run");
  }
  SUBCASE("the first open way is taken") {
    hero->SetInt("Index", 1);
    hero->SetTrigger("Attack");
    stage.Frame();
    CHECK(hero->StateName() == "Attack2");
    // 0.3 seconds at speed 2 are over after 0.15.
    stage.Pass(0.18f);  // twice as fast
    CHECK(hero->StateName() != "Attack2");
  }
  SUBCASE("what it is told while it stands still acts when it goes on") {
    hero->SetSpeed(0);
    hero->SetTrigger("Attack");
    stage.Pass(1);
    CHECK(hero->StateName() == "Run");
    hero->SetSpeed(1);
    stage.Frame();
    CHECK(hero->StateName() == "Attack");
  }
  SUBCASE("it begins anew with its object") {
    // Brings back the starting state and the parameters as the controller writes them, here
    // Running as false.
    hero->node->SetActive(false);
    hero->node->SetActive(true);
    stage.Frame();
    CHECK(hero->StateName() == "Idle");
    CHECK_FALSE(hero->GetBool("Running"));
  }
  SUBCASE("it can be sent anywhere, at any moment of a clip") {
    // The second argument is a share of the clip, and it counts at once, before a frame has run.
    hero->PlayState("Attack", 0.5f);
    CHECK(hero->Progress() == doctest::Approx(0.5f));
  }
  CHECK(hero->ClipLength("Attack") == 0.3f);
  // A name that no clip has gives 0, and upper and lower case differ.
  CHECK(hero->ClipLength("attack") == 0);
  CHECK(hero->Clips().size() == 4);
}

TEST_CASE("a state machine may keep its state while its object is away") {
  Stage stage;
  auto* tab = stage.Add<Animator>();
  // Without this field the same steps end in Idle, as the subcase about beginning anew shows.
  FromValue(TypeOf<Animator>(), tab, ParseJson(R"({ "keepState": true })"));
  tab->SetController(&Hero());
  tab->SetBool("Running", true);
  stage.Frame();
  tab->node->SetActive(false);
  tab->node->SetActive(true);
  stage.Frame();
  CHECK(tab->StateName() == "Run");
}

TEST_CASE("a state machine leads all figures below it that share the clips of the first") {
  Stage stage;
  auto* rider = stage.Add<Animator>();
  auto add = [&](const char* model) {
    auto* figure = NewNode("Body", rider->node)->Add<Figure>();
    figure->SetModel(&GetAsset<FigureModel>(model));
    // What a figure plays by itself, and what the last one must return to when the animator is
    // gone.
    figure->Play("Idle");
    return Ref(figure);
  };
  const Ref<Figure> first = add("heroes/arthur"), other = add("monsters/slimes/slime"), last = add("heroes/arthur");
  // Switched off while the controller is set, to cover a figure that joins later.
  last->node->SetActive(false);
  auto& controller = WrittenAsset<AnimationController>(R"({ "states": { "Run": {} } })");
  rider->SetController(&controller);
  last->node->SetActive(true);
  stage.Frame();
  CHECK(first->CurrentClip() == "Run");
  CHECK(last->CurrentClip() == "Run");
  CHECK(other->CurrentClip() == "Idle");
  Destroy(first->node);
  stage.Frame();
  CHECK(rider->ClipLength("Jump") == 0);
  Destroy(rider);
  stage.Frame();
  CHECK(last->CurrentClip() == "Idle");
}

TEST_CASE("clips tell the components of their object, each time and in order") {
  Stage stage;
  auto* hero = stage.Add<Animator>();
  auto* ear = hero->node->Add<ClipEar>();
  hero->SetController(&Hero());
  hero->SetBool("Running", true);
  hero->PlayState("Run");
  stage.Pass(1);  // two rounds
  CHECK(ear->heard == std::vector<std::string>(4, "Step"));
  ear->heard.clear();
  // Only the event at 0.2 is heard; the one at 0.25 names a method nobody has and leaves no mark.
  hero->SetTrigger("Attack");
  stage.Pass(0.3f);
  CHECK(ear->heard == std::vector<std::string>{"Shake 15"});
}

TEST_CASE("a plain clip moves the fields of its object and its children") {
  Stage stage;
  auto* player = stage.Add<ClipPlayer>("Chest");
  auto* ear = player->node->Add<ClipEar>();
  Node* lid = NewNode("Lid", player->node);
  player->SetClips(&Clips());
  // Play returns the clip's length, or 0 for a name that is unknown.
  CHECK(player->Play("Fly") == 0);
  CHECK(player->Play("Open") == 1);
  // 0.4 lies before the key at 0.5 that hides the lid. With the 0.7 below it makes 1.1, past the
  // length of 1, so the last keys must hold.
  stage.Pass(0.4f);
  CHECK(lid->LocalScale().x > 1);
  CHECK(lid->ActiveSelf());
  CHECK(ear->level > 0);
  CHECK(ear->changes > 0);  // through its operation
  stage.Pass(0.7f);
  CHECK(lid->LocalScale() == Vec3(3));
  CHECK_FALSE(lid->ActiveSelf());
  CHECK(ear->color.a == 0);
  CHECK_FALSE(player->IsPlaying());
}

TEST_CASE("conditions and parameters say what is wrong with them") {
  // In turn: a way to a state that does not exist, a condition on an unknown parameter, and an
  // "after" without a number.
  for (const char* wrong :
       {R"({ "states": { "A": { "go": { "B": "after 1" } } } })", R"({ "states": { "A": { "go": { "A": "Jump" } } } })",
        R"({ "states": { "A": { "go": { "A": "after soon" } } } })"}) {
    CAPTURE(wrong);
    CHECK_THROWS_AS(WrittenAsset<AnimationController>(wrong), DataError);
  }
}

TEST_CASE("a parameter's name may be several words") {
  TestLoop loop;
  auto* animator = NewNode("Knight")->Add<Animator>();
  animator->SetController(&WrittenAsset<AnimationController>(R"({
    "parameters": { "Wings of Flame": "trigger", "In Water": false },
    "states": { "Idle": {}, "Wings of Flame": {} },
    "any": { "Wings of Flame": "Wings of Flame and not In Water" } })"));
  animator->SetTrigger("Wings of Flame");
  loop.Frame();
  CHECK(animator->StateName() == "Wings of Flame");
}

TEST_CASE("a loop that is far too fast goes round a few times in each frame") {
  Stage stage;
  auto* ear = stage.Add<ClipEar>();
  auto* player = ear->node->Add<ClipPlayer>();
  player->SetClips(&Clips());
  // Run has two events a round, so playing out each round would bring a huge number of calls, and
  // at infinity would never end. More than two calls prove that it went round at all.
  for (float speed : {1e9f, std::numeric_limits<float>::infinity()}) {
    player->Play("Run");
    player->SetSpeed(speed);
    ear->heard.clear();
    stage.Frame(2);
    CHECK(ear->heard.size() > 2);
    CHECK(ear->heard.size() < 100);
  }
}
