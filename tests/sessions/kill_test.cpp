/*
 * Kills the game at chosen moments and checks what has reached the disk and the server by then. A
 * component saves three files and uploads twice in one frame when a static flag asks for it, and
 * does more when it hears that it ends. The tests set the flags, send a kill or a restart, and
 * compare the folder's file names and the bodies received. As the flags are static, they carry
 * over from one game to the next.
 */
#include "tests/drivers/kill.h"

#include <doctest/doctest.h>

#include <mutex>

#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/net/web_request.h"
#include "engine/scenes/scenes.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/test_server.h"

using namespace Engine;

/// Saves and uploads by every way there is: when it is told to, and whenever it hears that it ends.
class Hoarder : public Component {
public:
  void OnFrame() override {
    // The exchange clears the flag, so one request gives one frame of work, and a reopened game
    // doesn't repeat it.
    if (!std::exchange(isToWork, false)) return;
    Save("a");
    // Nobody awaits the upload, so the frame goes on and its answer is saved in a later one.
    Upload("1");
    Files::InBackground([] { Save("b"); });
    Upload("2");
    Save("c");
  }
  void OnPause(bool) override { SayGoodbye("pause"); }
  void OnQuit() override { SayGoodbye("quit"); }
  void OnDestroy() override { SayGoodbye("destroy"); }

  static inline bool isToWork = false, saysGoodbye = false;
  static inline std::string address;
  FIELDS(Hoarder)

private:
  static void Save(const std::string& name) { Files::Write(Files::Persistent() + "/hoard/" + name, name); }
  // The text is taken by value because the coroutine still needs it after its caller has gone on.
  static Task<> Upload(std::string what) {
    WebRequest request(address, "POST", what);
    co_await request.Send();
    if (request.Result() == WebResult::Success) Save("answer" + what);
  }
  static void SayGoodbye(const std::string& word) {
    if (!saysGoodbye) return;
    Files::Delete(Files::Persistent() + "/hoard/a");
    Files::InBackground([=] { Save(word); });
    Upload(word);
    // Without this wait the game could end before the answer to the goodbye is saved.
    WaitForRequests(10);
  }
};

struct HoarderGame {
  HoarderGame() {
    Hoarder::address = web.root + "/", Hoarder::saysGoodbye = false;
    web.server.Post("/", [this](const httplib::Request& request, httplib::Response&) {
      std::scoped_lock hold(lock);
      uploads.push_back(request.body);
    });
  }
  // This runs before the members are destroyed, so the end of the game finds goodbyes switched
  // off.
  ~HoarderGame() { Hoarder::saysGoodbye = false; }
  std::string Saved() {
    std::string names;
    for (const Files::Entry& entry : Files::List(Files::Persistent() + "/hoard")) names += entry.name + " ";
    return names;
  }
  std::string Uploaded() {
    std::scoped_lock hold(lock);
    // Uploads may arrive in any order, and sorting makes the text comparable.
    std::ranges::sort(uploads);
    std::string all;
    for (const std::string& one : uploads) all += one + " ";
    return all;
  }

  // Members go in reverse order: the game first, then the server, and last the list and lock that
  // its handler uses.
  std::mutex lock;
  std::vector<std::string> uploads;
  TestServer web;
  Testbed game{"--scene hoard --size 54x96",
               [] { DefineScene("hoard", [](Node& root) { NewNode("hoarder", &root)->Add<Hoarder>(); }); }};
};

TEST_CASE_FIXTURE(HoarderGame, "what only a goodbye would have saved is lost by a kill") {
  Hoarder::isToWork = Hoarder::saysGoodbye = true;
  game.Do("pass 0.2");
  Preferences::SetInt("unflushed", 1);
  game.Do("kill");
  CHECK(Saved() == "a answer1 answer2 b c ");
  CHECK(Uploaded() == "1 2 ");
  CHECK(!Preferences::Has("unflushed"));

  Preferences::SetInt("unflushed", 1);
  game.Do("restart");
  // The goodbye has deleted a, and its files and answers for destroy and quit have joined the
  // rest.
  CHECK(Saved() == "answer1 answer2 answerdestroy answerquit b c destroy quit ");
  CHECK(Uploaded() == "1 2 destroy quit ");
  CHECK(Preferences::Has("unflushed"));
}

TEST_CASE("a kill meets the moment at which it aims") {
  const struct {
    const char *aim, *saved, *uploaded;
  } cases[] = {
      {"in save 1", "a.new ", ""},   {"after save 1", "a ", ""},         {"before upload 1", "a ", ""},
      {"in upload 1", "a ", "1 "},   {"in save 2", "a b.new ", "1 "},    {"before upload 2", "a b ", "1 "},
      {"in upload 2", "a ", "1 2 "}, {"after save 3", "a b c ", "1 2 "},
  };
  for (const auto& one : cases) {
    CAPTURE(one.aim);
    HoarderGame hoard;
    Hoarder::isToWork = true;
    hoard.game.Do("kill " + std::string(one.aim) + " of pass 1");
    if (one.aim == std::string("in upload 2")) Files::Delete(Files::Persistent() + "/hoard/b.new");  // begun or not
    CHECK(hoard.Saved() == one.saved);
    CHECK(hoard.Uploaded() == one.uploaded);
  }
  HoarderGame idle;
  CHECK_THROWS_AS(idle.game.Do("kill in save 1 of pass 1"), Problem);
}

TEST_CASE_FIXTURE(HoarderGame, "a kill can aim at the start of a game that is closed") {
  game.Do("close");
  CHECK_THROWS_AS(game.Do("kill"), Problem);
  Hoarder::isToWork = true;
  game.Do("kill in upload 1 of open");
  CHECK(Saved() == "a ");
  CHECK(Uploaded() == "1 ");
}

/// Under the memory checks, what an end leaves behind fails the program.
TEST_CASE("the game may end in any frame of its start") {
  Testbed game("--size 54x96");
  // Both steps are odd, so the count changes parity each time (1, 62, 123 or 1, 4, 7) and restarts
  // alternate with kills.
  for (int frames = 1; frames < 400; frames += FewOrMany(61, 3)) {
    game.RunFrames(frames);
    game.Do(frames % 2 ? "restart" : "kill");
  }
  game.Do("await fight 40\nwait Destroy... 5");
}
