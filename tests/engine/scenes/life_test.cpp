/*
 * Follows nodes and components from waking to destruction and checks the order of their hooks.
 * Diary writes each hook but OnFrame into the shared story, which a case empties with Read before
 * the part it wants to see; the other components misbehave on purpose inside a hook. Hooks of
 * switching on and off run inside the call, start hooks wait for the next frame, and what is
 * destroyed keeps its memory until the frame ends. The later cases cover scene changes, places in
 * the tree and news of children.
 */
#include "tests/engine/test_loop.h"

using namespace Engine;

static std::string story;  // what happened, in order

/// Writes down its hooks under its object's name.
class Diary : public Component {
public:
  void OnWake() override { Tell("wake"); }
  void OnEnable() override { Tell("enable"); }
  void OnStart() override { Tell("start " + std::to_string(number)); }
  void OnFrame() override { ++frames; }
  void OnDisable() override { Tell("disable"); }
  void OnDestroy() override { Tell("destroy"); }
  void Tell(const std::string& what) { story += node->name + " " + what + ", "; }
  // Empties the story as it hands it out, so each check sees only what happened since the last
  // one.
  static std::string Read() { return std::exchange(story, ""); }

  int number = 0, frames = 0;
  Ref<Diary> friendly;
  Ref<Node> other;
  FIELDS(Diary, number, friendly, other)
};

class Sleeper : public Component {
public:
  // Wakes only once, so it gets in the way only at the first activation; a second one goes
  // through.
  void OnWake() override {
    if (alone)
      SetEnabled(false);
    else
      node->SetActive(false);
  }
  void OnEnable() override { ++enabled; }
  bool alone = false;
  int enabled = 0;
  FIELDS(Sleeper, alone)
};

class Parent : public Component {
public:
  void OnChildrenChange() override { ++changes; }
  int changes = 0;
  FIELDS(Parent)
};

class Broken : public Component {
public:
  void OnFrame() override { throw std::runtime_error("on purpose"); }
  FIELDS(Broken)
};

class Litter : public Component {
public:
  void OnDestroy() override {
    // Makes a node at the worst moment, while its own scene is being closed.
    if (IsSceneClosing()) NewNode("Litter");
  }
  FIELDS(Litter)
};

/// Shows what it had hidden.
class Cover : public Component {
public:
  void OnDestroy() override { hidden->SetEnabled(true); }
  Ref<Diary> hidden;
  FIELDS(Cover, hidden)
};

TEST_CASE("a copy is set up before it starts") {
  TestLoop loop;
  Diary::Read();
  Node* model = NewNode("Slime");
  // Inactive before anything is added, so no hook runs on the model and the story stays empty.
  model->SetActive(false);
  model->Add<Diary>();
  Node* child = NewNode("Eye", model);
  child->Add<Diary>()->friendly = model->Get<Diary>();
  model->Get<Diary>()->other = child;
  CHECK(Diary::Read() == "");

  Node* copy = Copy(*model);
  CHECK(!copy->IsActive());
  copy->SetActive(true);
  CHECK(Diary::Read() == "Slime(Clone) wake, Eye wake, Slime(Clone) enable, Eye enable, ");
  // Waking is over but the start hook is still to come, so it already sees this value and writes
  // "start 5".
  copy->Get<Diary>()->number = 5;
  // References that point inside the model must point to the matching parts of the copy, not back
  // to the model.
  CHECK(copy->GetInChildren<Diary>()->other.Get() == copy->Child(0));
  CHECK(copy->Child(0)->Get<Diary>()->friendly.Get() == copy->Get<Diary>());
  loop.Frame();
  CHECK(Diary::Read() == "Slime(Clone) start 5, Eye start 0, ");
  CHECK(copy->Get<Diary>()->frames == 1);

  SUBCASE("switched on and off in one call, start waits") {
    Node* second = Copy(*model);
    second->SetActive(true);
    // Enable and disable have run inside the two calls, but the start hook finds the object
    // inactive and waits until it is on again.
    second->SetActive(false);
    loop.Frame(2);
    CHECK(Diary::Read() ==
          "Slime(Clone) wake, Eye wake, Slime(Clone) enable, Eye enable, Slime(Clone) disable, Eye disable, ");
    second->SetActive(true);
    loop.Frame();
    CHECK(Diary::Read() == "Slime(Clone) enable, Eye enable, Slime(Clone) start 0, Eye start 0, ");
  }
  SUBCASE("a place is in force before it wakes, and scale is kept") {
    model->SetLocalScale(2);
    model->SetActive(true);
    Node* parent = NewNode("Ground");
    parent->SetPosition({10, 0, 0});
    Node* placed = Copy(*model, Vec3(1, 2, 3), Quat(1, 0, 0, 0), parent);
    CHECK(placed->Position() == Vec3(1, 2, 3));
    // The place given to Copy is in the world, so under a parent at x 10 it becomes 1 - 10 = -9.
    CHECK(placed->LocalPosition() == Vec3(-9, 2, 3));
    CHECK(placed->Child(0)->Scale() == Vec3(2));
  }
}

TEST_CASE("a wake hook that switches off") {
  TestLoop loop;
  SUBCASE("itself gets no enable until it is switched on") {
    Node* node = NewNode("Lamp");
    node->SetActive(false);
    auto* sleeper = node->Add<Sleeper>();
    sleeper->alone = true;
    node->SetActive(true);
    CHECK(sleeper->enabled == 0);
    sleeper->SetEnabled(true);
    CHECK(sleeper->enabled == 1);
  }
  SUBCASE("its object keeps the rest of the tree asleep") {
    Node* node = NewNode("Lamp");
    node->SetActive(false);
    node->Add<Sleeper>();
    Diary::Read();
    node->Add<Diary>();
    NewNode("Bulb", node)->Add<Diary>();
    node->SetActive(true);
    // Sleeper was added first and wakes first; it switches the node off before the two diaries
    // have their turn.
    CHECK(Diary::Read() == "");
    node->SetActive(true);
    CHECK(Diary::Read() == "Lamp wake, Bulb wake, Lamp enable, Bulb enable, ");
  }
}

TEST_CASE("destroyed is absent at once, and readable until the frame ends") {
  TestLoop loop;
  Node* parent = NewNode("Parent");
  Node* node = NewNode("Child", parent);
  Ref<Diary> diary = node->Add<Diary>();
  Ref<Node> none, kept = node;
  std::vector<Ref<Diary>> list{diary};
  loop.Frame();
  Diary::Read();

  Destroy(node);
  // Destroying twice counts once: the story later shows a single destroy.
  Destroy(node);
  CHECK(!diary);
  // A reference to something destroyed is false, yet it isn't the same as one that was never set.
  CHECK(!diary.IsNone());
  CHECK(kept != none);
  CHECK(diary->node->name == "Child");
  // The count still includes the dying child until the frame ends, while Children and the searches
  // already leave it out.
  CHECK(parent->ChildCount() == 1);
  CHECK(parent->Children().empty());
  CHECK(parent->GetInChildren<Diary>() == nullptr);
  CHECK(FindNode("Child") == nullptr);
  // The dead reference still equals itself, so it can be found in a list and taken out.
  CHECK(std::erase(list, diary) == 1);
  CHECK(Diary::Read() == "");

  loop.Frame();
  CHECK(Diary::Read() == "Child disable, Child destroy, ");
  CHECK(parent->ChildCount() == 0);
  CHECK(!diary);
  CHECK(kept == kept);
  // Now the object is really gone, and reaching through the reference throws instead of reading
  // freed memory.
  CHECK_THROWS_AS(diary->Tell("no"), MissingObject);
}

TEST_CASE("destroying at once runs the hooks inside the call; a delay counts game time") {
  TestLoop loop;
  Node* parent = NewNode("Parent");
  Ref<Diary> now = NewNode("Now", parent)->Add<Diary>();
  Ref<Diary> later = NewNode("Later", parent)->Add<Diary>();
  Diary::Read();
  DestroyNow(now->node);
  CHECK(Diary::Read() == "Now disable, Now destroy, ");
  CHECK(parent->ChildCount() == 1);
  // The hooks have run, but the memory stays readable until the frame ends, here too.
  CHECK(now->number == 0);
  Destroy(later->node, 1);
  loop.Pass(0.9f);
  CHECK(later);
  // 0.9 of the 1 second has passed; the next second doesn't count because game time stands still,
  // and 0.2 more goes past the end.
  Time::SetScale(0);
  loop.Pass(1);
  CHECK(later);
  Time::SetScale(1);
  loop.Pass(0.2f);
  CHECK(!later);
}

TEST_CASE("an exception ends only its own call") {
  TestLoop loop;
  ExpectError("in a frame hook of Broken: on purpose");
  NewNode("A")->Add<Broken>();
  Diary* diary = NewNode("B")->Add<Diary>();
  loop.Frame(2);
  CHECK(diary->frames == 2);
  // The component that throws isn't switched off: it is called in both frames and fails in both,
  // while B gets its two frames as well.
  CHECK(CountErrors("Broken") == 2);

  ExpectError("in an event listener: on purpose");
  Event<int> event;
  int heard = 0;
  event.Add([](int) { throw std::runtime_error("on purpose"); });
  event.Add([&](int by) { heard += by; });
  event(3);
  // The second listener hears the event although the first one threw.
  CHECK(heard == 3);
}

TEST_CASE("a scene that replaces itself: the old one goes first, whole") {
  TestLoop loop;
  auto build = [](Node& root) {
    for (const char* name : {"A", "B"}) NewNode(name, &root)->Add<Diary>();
  };
  loop.Open("home", build);
  Node* traveller = NewNode("Kept");
  Ref<Diary> kept = traveller->Add<Diary>();
  traveller->KeepAcrossScenes();
  loop.Frame();
  Diary::Read();
  std::string opened;
  activeSceneChanged.Add(traveller, [&](const std::string& name) { opened = name; });

  loop.Open("home", build);
  // All of the old scene is disabled, then destroyed, before any of the new one wakes; the kept
  // node has no part in it.
  CHECK(Diary::Read() == "A disable, B disable, A destroy, B destroy, A wake, B wake, A enable, B enable, ");
  CHECK(opened == "home");
  CHECK(kept);
  loop.Frame();
  CHECK(Diary::Read() == "A start 0, B start 0, ");
  CHECK(FindAll<Diary>().back() == kept.Get());
}

TEST_CASE("what last hooks of a closing scene make goes with it") {
  TestLoop loop;
  loop.Open("first", [](Node& root) { NewNode("Bin", &root)->Add<Litter>(); });
  loop.Open("second", [](Node&) {});
  CHECK(FindNode("Litter") == nullptr);
  CHECK(LoadedScenes().size() == 2);
}

TEST_CASE("what a last hook switches on is switched off before it goes") {
  TestLoop loop;
  auto* cover = NewNode("Cover")->Add<Cover>();
  cover->hidden = NewNode("Lamp")->Add<Diary>();
  cover->hidden->SetEnabled(false);
  Diary::Read();
  ClearAway();
  // Cover's last hook enables the lamp in the middle of the clearing, so the lamp must get its
  // disable before its destroy.
  CHECK(Diary::Read() == "Lamp enable, Lamp disable, Lamp destroy, ");
}

TEST_CASE("places follow their parents") {
  TestLoop loop;
  Node* parent = NewNode("Parent");
  Node* child = NewNode("Child", parent);
  child->SetLocalPosition({0, 0, 1});
  parent->SetDegrees({0, 90, 0});
  parent->SetLocalScale(2);
  // The quarter turn about y takes the child's z to x, and the parent's scale doubles it: (0, 0,
  // 1) becomes (2, 0, 0).
  CHECK(glm::distance(child->Position(), Vec3(2, 0, 0)) < 1e-5f);
  // Without a second argument the place in the world is kept, so the scale of 2 passes to the
  // child itself.
  child->SetParent(nullptr);
  CHECK(glm::distance(child->Position(), Vec3(2, 0, 0)) < 1e-5f);
  CHECK(child->Scale() == Vec3(2));
  // With false the local place is kept, so the same (2, 0, 0) is now measured inside the parent.
  child->SetParent(parent, false);
  CHECK(glm::distance(child->Position(), parent->ToWorld({2, 0, 0})) < 1e-4f);
  child->SetPosition({1, 2, 3});
  CHECK(glm::distance(child->Position(), Vec3(1, 2, 3)) < 1e-5f);
  parent->SetParent(child);  // into itself: refused
  CHECK(parent->Parent() == nullptr);
}

TEST_CASE("a parent hears of whatever changes among its children") {
  TestLoop loop;
  Node* outer = NewNode("Outer");
  auto* parent = outer->Add<Parent>();
  Node* child = NewNode("Child", outer);
  Copy(*child, outer);
  Node* other = NewNode("Other");
  other->SetParent(outer);
  // A new child, a copy and one that moved in: three changes.
  CHECK(parent->changes == 3);
  child->SetActive(false);
  child->SetActive(false);
  other->SetChildIndex(0);
  other->SetParent(nullptr);
  // Switching off counts once, since the second call changes nothing; the new index and the
  // leaving make it six.
  CHECK(parent->changes == 6);
  Destroy(child);
  // The parent hears of it inside the Destroy call, without waiting for the frame to end.
  CHECK(parent->changes == 7);
}

TEST_CASE("a component goes alone") {
  TestLoop loop;
  Node* node = NewNode("Node");
  Ref<Diary> diary = node->Add<Diary>();
  auto* parent = node->Add<Parent>();
  Destroy(parent);
  CHECK(node->Get<Parent>() == nullptr);
  loop.Frame();
  CHECK(node->IsAlive());
  CHECK(node->Components().size() == 1);
  CHECK(node->Get<Diary>() == diary.Get());
}
