#include "engine/app/app.h"

#include "engine/files/files.h"
#include "engine/graphics/camera.h"
#include "engine/physics/collider.h"
#include "engine/ui/pointer.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

/// Tells what happens to it, and needs a moment until it is ready.
class AppGuest : public Component {
public:
  void OnStart() override { heard += "start "; }
  void OnQuit() override { heard += "quit "; }
  void OnDestroy() override { heard += "destroy "; }
  static inline std::string heard;
  FIELDS(AppGuest)
};

/// Counts the taps on its object.
class TapCounter : public Component, public Pressable {
public:
  void OnClick(const Pointer&) override { ++taps; }
  static inline int taps = 0;
  FIELDS(TapCounter)
};

static void AddBox(Node& root, const char* name, Vec3 place) {
  Node* box = NewNode(name, &root);
  box->SetPosition(place);
  box->Add<BoxCollider>();
  box->Add<TapCounter>();
}

static int Run(const std::string& scene, const std::string& steps) {
  AnyStatic::ResetAll();
  AppGuest::heard.clear();
  DefineScene("guest", [](Node& root) { NewNode("guest", &root)->Add<AppGuest>(); });
  DefineScene("boxes", [](Node& root) {
    NewNode("eye", &root)->Add<Camera>()->main = true;
    AddBox(root, "Chest", {1, 0, 6});
    AddBox(root, "Barrel", {-1, 0, 6});
    AddBox(root, "Hidden", {-2, 0, 12});  // right behind the barrel
  });
  DefineScene("broken", [](Node&) { throw std::runtime_error("damaged"); });
  std::string file = Files::Temporary() + "/app_test" + std::to_string(getpid()) + ".txt";
  Files::Write(file, "--scene " + scene + " --size 54x96\n" + steps);
  std::vector<const char*> words{"game", "--offscreen", "--fast", "--session", file.c_str()};
  return RunApp({.title = "Test"}, int(words.size()), const_cast<char**>(words.data()));
}

TEST_CASE("the game plays a session and closes everything in order") {
  CHECK(Run("guest", "pass 1") == 0);
  CHECK(AppGuest::heard == "start quit destroy ");
  CHECK(Run("guest", "see Nothing") == 1);
  CHECK(AppGuest::heard == "start quit destroy ");
}

TEST_CASE("a scene that is missing or damaged ends the game with a message") {
  CHECK(Run("nowhere", "pass 1") == 1);
  CHECK(Run("broken", "pass 1") == 1);
}

TEST_CASE("a session taps things in the world where a finger reaches them") {
  TapCounter::taps = 0;
  CHECK(Run("boxes", "tap Chest\ntap Barrel") == 0);
  CHECK(TapCounter::taps == 2);
  CHECK(Run("boxes", "tap Hidden") == 1);
  CHECK(TapCounter::taps == 2);
}
