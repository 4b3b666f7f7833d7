/*
 * Runs ./serve as a process of its own and judges it from outside: by exit status, output, shared
 * libraries, file modes and answers over HTTP. Run() serves the tests that need a shell command
 * and its output, RunningProgram the one in which the backend has to keep running.
 */
#include <filesystem>

#include "tests/server/program.h"
#include "tests/server/test_backend.h"

using namespace Server;

namespace {

/// How a command ended, and all that it said.
std::pair<int, std::string> Run(const std::string& command) {
  const std::string said = Files::Persistent() + "/said";
  // The redirection binds to the last command of a list, so a caller with several has to wrap them
  // in braces.
  const int end = std::system((command + " >'" + said + "' 2>&1").c_str());
  return {WEXITSTATUS(end), Files::Read(said).value()};
}
/// By its place here: a name above may have an apostrophe in it.
std::string Program() { return std::filesystem::relative(Files::Package() + "/../serve").string() + " "; }

}  // namespace

TEST_CASE("options of ./serve that nobody can understand are named") {
  const std::tuple<const char*, int, const char*> cases[] = {
      {"--help", 0, "--port NUMBER"},
      {"--bort 9095", 2, "There is no option --bort."},
      {"--port many", 2, "--port takes NUMBER, not many."},
      {"--data", 2, "--data needs a value."},
      {"--admin nowhere", 2, "--admin takes FILE, not nowhere."},
  };
  DataFolder folder;
  for (const auto& [options, status, words] : cases) {
    // Options accepted by mistake would start a server that doesn't end; timeout stops it after 60
    // seconds, and its status then differs from 0 and 2.
    const auto [end, said] = Run("timeout 60 " + Program() + options);
    CAPTURE(said);
    CHECK(end == status);
    CHECK(said.find(words) != said.npos);
  }
}

TEST_CASE("the backend starts on a machine without a screen and a sound card, and without their libraries") {
  DataFolder folder;
  const auto [end, libraries] = Run("ldd " + Program());
  CAPTURE(libraries);
  CHECK(end == 0);
  // Shows that ldd really listed something; on empty output the checks below would pass.
  CHECK(libraries.find("libsqlite3") != libraries.npos);
  for (const char* other : {"libSDL", "libGL", "libEGL", "libX11", "libwayland", "libopenal", "libasound"})
    CHECK(libraries.find(other) == libraries.npos);
}

TEST_CASE("others keep their way into a folder that is given to ./serve, and have none to the accounts") {
  DataFolder folder;
  const std::string shared = "'" + Files::Persistent() + "/shared'", store = shared + "/backend.db";
  // Starts the server in the background, waits until the store has content or the process is gone,
  // stops it and prints both modes. The folder must keep its 1777, and the store is for its owner
  // alone.
  const auto [end, said] =
      Run("{ mkdir -m 1777 " + shared + "; " + Program() + "--port 0 --data " + shared + " & until [ -s " + store +
          " ] || ! kill -0 $!; do sleep 0.1; done; kill $!; wait $!; stat -c %a " + shared + " " + store + "; }");
  CHECK(end == 0);
  CHECK(said.ends_with("1777\n600\n"));
}

TEST_CASE("a backend goes on when a new pack is copied over its own, and ends cleanly when its terminal is closed") {
  TestLoop loop;
  DataFolder folder;
  const std::string own = Files::Persistent() + "/own";
  Files::MakeFolder(own);
  for (const char* file : {"/serve", "/content.pack"})
    std::filesystem::copy_file(Files::Package() + "/.." + file, own + file);
  RunningProgram program(Files::Persistent() + "/data", own + "/serve");
  httplib::Client client("http://" + program.Address());
  auto isThere = [&](const char* path) {
    const auto answer = client.Get(path);
    return answer && answer->status == 200;
  };
  REQUIRE(ComesTrue([&] { return isThere("/"); }));
  // From here the file can't supply anything, so the answer below has to come from what the
  // backend already holds.
  std::filesystem::resize_file(own + "/content.pack", 0);  // as copying begins
  CHECK(isThere("/data/game/config/tables/chests.json"));
  // This takes an exit status of 0, so SIGHUP has to be handled; its default action would end the
  // process by signal.
  CHECK(program.End(SIGHUP));
}
