/*
 * Checks how command-line words become AppOptions. A mistake comes back as a sentence in problem,
 * which stays empty when the words are good.
 */
#include "engine/app/options.h"

#include <doctest/doctest.h>

using namespace Engine;

static AppOptions Read(std::vector<std::string> words) { return ReadOptions({}, words); }

TEST_CASE("options are read, and a wrong one is named") {
  AppOptions options = Read({"--size", "1080x1920", "--offscreen", "--data", "mine"});
  CHECK(options.problem.empty());
  CHECK(options.size == Int2(1080, 1920));
  CHECK(options.offscreen);
  CHECK(options.data == "mine");

  CHECK(Read({"--sise", "1"}).problem == "There is no option --sise.");
  CHECK(Read({"--size", "1080"}).problem == "--size takes WIDTHxHEIGHT, not 1080.");
  // The form is right, but a width of 0 is refused.
  CHECK(Read({"--size", "0x50"}).problem != "");
  CHECK(Read({"--backend", "play.example.com:9095"}).problem == "");
  // Both host and port are needed, a port of 0 or 70000 is out of range, and an address with a
  // scheme is not taken.
  for (const char* nonsense :
       {"nonsense", "play.example.com:", ":9095", "play.example.com:0", "host:70000", "https://play.example.com:443"})
    CHECK(Read({"--backend", nonsense}).problem == "--backend takes HOST:PORT, not " + std::string(nonsense) + ".");
  CHECK(Read({"--data"}).problem == "--data needs a value.");
}
