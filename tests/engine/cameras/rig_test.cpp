/*
 * Follows the lens of a camera rig while virtual cameras, stages, noise, groups and paths decide
 * where it stands. Film sets up the loop, the lens with its rig and a hero; a test adds cameras,
 * runs frames and reads the lens's place. Much of it needs only x, so most motion is along that
 * axis.
 */
#include "engine/cameras/camera_confiner.h"
#include "engine/cameras/camera_group.h"
#include "engine/cameras/camera_path.h"
#include "engine/cameras/camera_rig.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

// A stage on the camera's node gets the shot once its position is known and may change it, here by
// keeping x at 4 or less.
class Fence : public Component, public CameraStage {
public:
  void AfterPosition(Shot& shot) override { shot.position.x = std::min(shot.position.x, 4.0f); }
  FIELDS(Fence)
};

// Members are built in this order, so the loop exists before the first node does and the lens
// before its rig.
struct Film {
  TestLoop loop;
  Node* lens = NewNode("Lens");
  CameraRig* rig = lens->Add<CameraRig>();
  Node* hero = NewNode("Hero");

  VirtualCamera* Add(Vec3 place) {
    Node* node = NewNode("Camera");
    node->SetPosition(place);
    return node->Add<VirtualCamera>();
  }
  float X() const { return lens->Position().x; }
};

TEST_CASE("the virtual camera activated last is shown, at once or blended") {
  Film film;
  film.Add({1, 0, 0});
  film.loop.Frame();
  CHECK(film.X() == 1);
  VirtualCamera* second = film.Add({5, 0, 0});
  film.loop.Frame();
  CHECK(film.X() == 5);
  second->node->SetActive(false);
  film.rig->blendSeconds = 1;
  film.loop.Pass(0.5f);
  CHECK(film.X() == doctest::Approx(3));
  CHECK(film.rig->IsBlending());

  // The lens stands at 3, halfway from 5 to 1. The new blend must begin there and not at either
  // camera.
  second->node->SetActive(true);  // turns round without a jump
  film.loop.Frame();
  CHECK(film.X() == doctest::Approx(3).epsilon(0.01));
  film.loop.Pass(1);
  CHECK(film.X() == 5);
  CHECK_FALSE(film.rig->IsBlending());

  film.rig->blendSeconds = 0;
  Destroy(second->node);
  film.loop.Frame();
  CHECK(film.X() == 1);
}

TEST_CASE("a virtual camera follows, is held back by stages, and never jumps but when it begins") {
  Film film;
  VirtualCamera* camera = film.Add({-50, 0, 0});
  camera->follow = film.hero;
  camera->offset = {0, 3, -4};
  camera->damping = 0.5f;
  // The first frame puts the camera in its place at once, ignoring both the damping and its start
  // at -50.
  film.loop.Frame();
  CHECK(film.lens->Position() == Vec3(0, 3, -4));

  film.hero->SetPosition({2, 0, 0});
  film.loop.Pass(0.25f);
  // Half the damping time covers nine tenths of the way: 2 * 0.9 = 1.8.
  CHECK(film.X() == doctest::Approx(1.8f).epsilon(0.01));
  film.hero->SetPosition({10, 0, 0});
  film.loop.Pass(1);
  CHECK(film.X() > 9.9f);
  Fence* fence = camera->node->Add<Fence>();
  film.loop.Frame();
  CHECK(film.X() == 4);
  fence->SetEnabled(false);
  film.loop.Frame();
  CHECK(film.X() > 4);

  auto* volume = NewNode("Volume")->Add<BoxCollider>();
  volume->SetSize({6, 20, 20});
  // A disabled collider still serves as the volume.
  volume->SetEnabled(false);
  camera->node->Add<CameraConfiner>()->volume = volume;
  film.loop.Frame();
  // The box is 6 wide around 0, so x may reach 3; moved to 50 it spans 47 to 53, and the hero at
  // 10 leaves the camera at the near side.
  CHECK(film.X() == 3);
  volume->node->SetPosition({50, 0, 0});
  film.loop.Frame();
  CHECK(film.X() == 47);
  volume->node->SetActive(false);
  // The confiner keeps pointing to this volume, so the camera has to go on without it and return
  // to the hero.
  Destroy(volume);

  camera->lookAt = film.hero;
  film.loop.Pass(2);
  CHECK(DegreesBetween(film.lens->Forward(), Vec3(0, -3, 4)) < 0.1f);
}

TEST_CASE("a shake strays no farther than told, and is gone with its amplitude") {
  Film film;
  VirtualCamera* camera = film.Add({0, 0, 0});
  camera->noiseAmplitude = 0.5f;
  camera->noiseFrequency = 8;
  float farthest = 0, turns = 0, last = 0, lastWay = 0;
  for (int i = 0; i < 100; ++i) {
    film.loop.Frame();
    farthest = std::max(farthest, std::abs(film.X()));
    float way = film.X() - last;
    // Counts changes of direction, since a camera that merely drifted could also stay within the
    // amplitude.
    turns += way * lastWay < 0;
    last = film.X(), lastWay = way;
  }
  CHECK(farthest > 0.25f);
  CHECK(farthest <= 0.5f);
  CHECK(turns > 10);
  camera->noiseAmplitude = 0;
  film.loop.Frame();
  CHECK(film.lens->Position() == Vec3(0));
}

TEST_CASE("a group stands between its members, a path leads through its points") {
  Film film;
  Node* boss = NewNode("Boss");
  boss->SetPosition({9, 0, 0});
  auto* group = NewNode("Group")->Add<CameraGroup>();
  group->Add(film.hero);
  group->Add(boss, 2, 1.5f);
  film.loop.Frame();
  // The boss weighs twice as much as the hero: (0 + 2 * 9) / 3 = 6. The radius has to reach the
  // hero, 6 away, which is more than the boss needs with 3 + 1.5.
  CHECK(group->node->Position() == Vec3(6, 0, 0));
  CHECK(group->Radius() == 6);
  Destroy(boss);
  film.loop.Frame();
  CHECK(group->node->Position() == Vec3(0));

  auto* path = NewNode("Path")->Add<CameraPath>();
  path->points = {{0, 0, 0}, {2, 0, 0}, {2, 0, 2}, {0, 0, 2}};
  path->node->SetPosition({10, 0, 0});
  struct Case {
    float share;
    Vec3 place;
  };
  // Four points make three stretches, so 1/3 is the second point, moved by the node's 10. Shares
  // below 0 or above 1 stop at the ends.
  for (auto [share, place] : {Case{-1, {10, 0, 0}}, Case{1 / 3.0f, {12, 0, 0}}, Case{2, {10, 0, 2}}}) {
    CAPTURE(share);
    CHECK(glm::distance(path->At(share), place) < 0.001f);
  }
  // A ring adds a fourth stretch back to the start and lets the share wrap: 1.25 counts as 0.25,
  // the second point, and 0.5 is the third.
  path->isRing = true;
  CHECK(glm::distance(path->At(1.25f), Vec3(12, 0, 0)) < 0.001f);
  VirtualCamera* camera = film.Add({0, 0, 0});
  camera->path = path;
  camera->pathPlace = 0.5f;
  film.loop.Frame();
  CHECK(glm::distance(film.lens->Position(), Vec3(12, 0, 2)) < 0.001f);
}
