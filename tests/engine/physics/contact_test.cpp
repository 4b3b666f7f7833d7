/*
 * Follows contacts and queries through whole scenes of colliders. A Witness on each ball writes a
 * short text of what it is told, + for enter, = for stay and - for exit, and Read hands it out and
 * empties it, so each check covers only what came since the last one. Contacts are told while a
 * frame runs; queries such as OverlapSphere and Raycast answer at once, between frames.
 */
#include "engine/physics/physics.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

/// Writes down whom its object meets.
class Witness : public Component {
public:
  std::string text;
  std::function<void()> onEnter;

  void OnStart() override { text += "start "; }
  void OnContactEnter(Collider& other) override {
    // Written before onEnter runs, so the note stays even if onEnter throws.
    text += "+" + other.node->name + " ";
    if (onEnter) onEnter();
  }
  void OnContactExit(Collider& other) override { text += "-" + other.node->name + " "; }
  void OnContactStay(Collider& other) override { text += "=" + other.node->name + " "; }
  std::string Read() { return std::exchange(text, ""); }
  FIELDS(Witness)
};

static SphereCollider* NewBall(std::string name, Vec3 place, bool trigger = false, Node* parent = nullptr) {
  Node* node = NewNode(std::move(name), parent);
  node->SetPosition(place);
  node->Add<Witness>();
  auto* ball = node->Add<SphereCollider>();
  ball->SetTrigger(trigger);
  return ball;
}

TEST_CASE("both sides hear of a contact: exits, then enters, then stays") {
  TestLoop loop;
  Ref<SphereCollider> zone = NewBall("zone", {0, 0, 0}, true), a = NewBall("a", {0.9f, 0, 0}),
                      b = NewBall("b", {5, 0, 0});
  Witness &told = *zone->Get<Witness>(), &toldA = *a->Get<Witness>();
  loop.Frame();
  CHECK(told.Read() == "start +a ");
  CHECK(toldA.Read() == "start +zone ");
  loop.Frame(2);
  CHECK(told.Read() == "=a =a ");

  // The balls have a radius of 0.5, so they meet when closer than 1: 0.9 brings b in and 1.1 takes
  // a out.
  b->node->SetPosition({0, 0.9f, 0});
  a->node->SetPosition({1.1f, 0, 0});
  loop.Frame();
  CHECK(told.Read() == "-a +b ");
  CHECK(toldA.Read() == "=zone =zone -zone ");
  // 0.7 + 0.5 = 1.2 reaches across the 1.1 between them again.
  a->SetRadius(0.7f);
  loop.Frame();
  CHECK(told.Read() == "+a =b ");
  a->node->SetLayer("Ghost");
  SetLayersMeet("Ghost", Layer(), false);
  loop.Frame();
  CHECK(told.Read() == "-a =b ");
  // The zone's radius shrinks to 0.05, and 0.05 + 0.5 no longer reaches b at 0.9.
  zone->node->SetLocalScale(0.1f);
  loop.Frame();
  CHECK(told.Read() == "-b ");
  CHECK(b->Get<Witness>()->Read() == "start +zone =zone =zone -zone ");
}

TEST_CASE("whoever is switched off inside leaves without a word, and enters anew") {
  TestLoop loop;
  Ref<SphereCollider> zone = NewBall("zone", {0, 0, 0}, true), a = NewBall("a", {0.5f, 0, 0}),
                      b = NewBall("b", {-0.5f, 0, 0});
  Witness& told = *zone->Get<Witness>();
  loop.Frame();
  CHECK(told.Read() == "start +a +b ");
  // Off and on between two frames is enough to forget the old contacts: both enter again, with no
  // exit before.
  zone->SetEnabled(false), zone->SetEnabled(true);
  loop.Frame();
  CHECK(told.Read() == "+a +b ");
  a->node->SetActive(false);
  Destroy(b);
  // The move would be an exit for a living collider, but b is already destroyed, so the zone hears
  // nothing.
  b->node->SetPosition({9, 0, 0});
  loop.Frame();
  CHECK(told.Read() == "");
  a->node->SetActive(true);
  loop.Frame();
  CHECK(told.Read() == "+a ");
}

TEST_CASE("only triggers make contacts, one for each pair of colliders, and none with their own object") {
  TestLoop loop;
  Node* group = NewNode("group");
  NewBall("solid", {0, 0, 0});
  Ref<SphereCollider> solid = NewBall("other solid", {0.1f, 0, 0}),
                      trigger = NewBall("trigger", {3, 0, 0}, true, group);
  // A second trigger on the same node. It overlaps the ball there, yet the two make no contact,
  // and below each of them meets the solid by itself.
  trigger->node->Add<BoxCollider>()->SetTrigger(true);
  loop.Frame();
  CHECK(solid->Get<Witness>()->Read() == "start ");
  CHECK(trigger->Get<Witness>()->Read() == "start ");
  // The child at 3 lands at 0.9, close to the solid that goes to 1.
  group->SetPosition({-2.1f, 0, 0});  // moves the trigger with it
  solid->node->SetPosition({1, 0, 0});
  loop.Frame();
  CHECK(solid->Get<Witness>()->Read() == "+trigger +trigger ");
}

TEST_CASE("what appears within a contact starts before its own first one") {
  ExpectError("in a contact of Witness: on purpose");
  TestLoop loop;
  Ref<SphereCollider> zone = NewBall("zone", {0, 0, 0}, true), a = NewBall("a", {0, 0, 0});
  Ref<Node> spark;
  a->Get<Witness>()->onEnter = [&] {
    if (!spark) spark = NewBall("spark", {0.3f, 0, 0})->node;
    // An error in a contact is reported and does not stop the frame. The spark made before it
    // stays.
    throw std::runtime_error("on purpose");
  };
  // Three physics steps in each frame. The spark appears during the first frame but hears nothing
  // in it; in the second it starts, enters at the first step and stays for the other two.
  Time::SetFixedFrame(3 * Time::step);
  loop.Frame();
  CHECK(spark->Get<Witness>()->Read() == "");
  loop.Frame();
  CHECK(spark->Get<Witness>()->Read() == "start +zone =zone =zone ");
  CHECK(CountErrors("in a contact") == 1);
}

TEST_CASE("queries see what happened a line before") {
  TestLoop loop;
  Ref<Node> box = NewNode("box");
  box->Add<BoxCollider>()->SetSize({2, 2, 2});
  // Turned by 45 degrees, the box reaches 1.41 from its centre, to 11.41, and so meets the sphere
  // that begins at 11.1. Unturned it would end at 11.
  Node* copy = Copy(*box, Vec3(10, 0, 0), FromDegrees({0, 45, 0}));
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f).size() == 1);
  copy->SetLocalScale(0.5f);
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f).empty());
  copy->SetPosition({11, 0, 0});
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f).front()->node == copy);
  copy->SetLayer("Building");
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f, {"Enemy"}).empty());
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f, {"Building"}).size() == 1);

  Bounds active = copy->Get<Collider>()->WorldBounds();
  copy->SetActive(false);
  // A collider that is switched off keeps its last bounds, though queries pass it by.
  CHECK(copy->Get<Collider>()->WorldBounds() == active);
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f).empty());
  copy->SetActive(true);
  Destroy(copy);
  CHECK(OverlapSphere({11.2f, 0, 0}, 0.1f).empty());

  auto* mesh = box->Add<MeshCollider>();
  mesh->SetPoints(std::vector<Vec3>{{0, 5, 0}, {9, 5, 0}, {0, 5, 9}});
  // Meets the triangle at height 5 before the box, whose top is at 1.
  auto hit = Raycast({{2, 9, 2}, -up});
  REQUIRE(hit);
  CHECK(hit->collider == mesh);
  CHECK(hit->normal == up);
  CHECK(Copy(*box)->Get<MeshCollider>()->WorldBounds() == mesh->WorldBounds());
}

TEST_CASE("rays list by distance, overlaps by age") {
  TestLoop loop;
  std::vector<Collider*> balls;
  // 5 and 8 share no factor, so the balls take each of the places 0, 3 to 21 once, but out of
  // order: 0, 15, 6, 21, 12, 3, 18, 9. Order by age thus differs from order by distance. Every
  // second one is a trigger, and rays find those too.
  for (int i = 0; i < 8; ++i) balls.push_back(NewBall("ball", {0, 0, float(3 * (i * 5 % 8))}, i % 2));
  // The direction is only 0.1 long, yet distances come out in metres: the first ball begins at 2 -
  // 0.5 = 1.5.
  Ray ray{{0, 0, -2}, {0, 0, 0.1f}};
  Found<RayHit> all = RaycastAll(ray);
  REQUIRE(all.size() == 8);
  for (int i = 0; i < 8; ++i) CHECK(all[i].distance == doctest::Approx(1.5f + 3 * i));
  CHECK(Raycast(ray)->collider == balls[0]);
  CHECK(RaycastAll(ray, 5).size() == 2);
  CHECK(Raycast(*balls[3], ray)->distance == all[7].distance);
  CHECK_FALSE(Raycast(*balls[3], ray, 5));
  // A ray without a direction finds nothing.
  CHECK(RaycastAll({{0, 0, -2}, Vec3(0)}).empty());
  std::array<RayHit, 5> five;
  CHECK(RaycastInto(five, ray).size() == 5);
  CHECK(five[4].collider == all[4].collider);

  CHECK(std::ranges::equal(OverlapSphere({0, 0, 10}, 12), balls));
  CHECK(OverlapBox({0, 0, 10}, {0.1f, 0.1f, 12}).size() == 8);
  // Turned, the long side lies along x, so only the ball at 9 is within reach.
  CHECK(OverlapBox({0, 0, 9}, {0.1f, 0.1f, 12}, FromDegrees({0, 90, 0})).size() == 1);
}
