#include "engine/app/app.h"

#include "engine/files/files.h"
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

static int Run(const std::string& scene, const std::string& steps) {
  AnyStatic::ResetAll();
  AppGuest::heard.clear();
  DefineScene("guest", [](Node& root) { NewNode("guest", &root)->Add<AppGuest>(); });
  DefineScene("broken", [](Node&) { throw std::runtime_error("damaged"); });
  std::string file = Files::Temporary() + "/app_test.txt";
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
