/*
 * Tests of the steps that bring an older store to today's form. Stores kept from earlier days are
 * copied into a fresh folder and opened, either by a whole Backend or by TakeSteps on a bare
 * Database. The result is compared with a store that began new, by a text that FormOf makes of
 * both.
 */
#include <filesystem>
#include <thread>

#include "server/store/steps.h"
#include "tests/server/test_backend.h"

using namespace Server;

/// Of each table its columns, and of each index what it is made of.
static std::string FormOf(const std::string& store) {
  // In SQL, joining text with NULL gives NULL, so without coalesce a column without a default
  // would lose its whole line. Sorting the lines makes the order of columns irrelevant: one that a
  // step has added at a table's end equals one that a new store has in its middle.
  Database data(store);
  std::string form;
  for (Rows rows =
           data.Find("SELECT one.name || ' ' || coalesce(part.name, '') || ' ' || coalesce(part.type, '') || ' ' "
                     "|| coalesce(part.dflt_value, '') AS line FROM sqlite_master AS one "
                     "LEFT JOIN pragma_table_info(one.name) AS part WHERE one.type = 'table' "
                     "UNION ALL SELECT name || ' ' || tbl_name FROM sqlite_master WHERE type = 'index' "
                     "ORDER BY line");
       rows.Next();)
    form += rows.Text(0) + "\n";
  return form;
}

/// Whoever sees this fail has changed a step that stores have taken: another one belongs at their end.
TEST_CASE("a store of earlier days gets today's form, and its players go on") {
  std::string earlier;
  SUBCASE("from before steps were numbered") { earlier = "before_steps"; }
  SUBCASE("after four steps") { earlier = "four_steps"; }
  // Its backend starts at once and so makes the new store that the old one is measured against.
  TestBackend test;
  const std::string newStore = Files::Persistent() + "/backend/backend.db", folder = Files::Persistent() + "/earlier";
  Files::MakeFolder(folder);
  std::filesystem::copy("tests/server/stores/" + earlier + ".db", folder + "/backend.db");
  Backend backend{{folder, 0, 0, {"key of the game", "local token"}}};
  // The first start takes the missing steps, the second finds them taken and must change nothing.
  for (int start = 1; start <= 2; ++start) {
    REQUIRE(backend.Start());
    Phone ada(backend, "device 1");
    const Value profile = ada.Get("api/v2/game/profile/all")["Profile"];
    CHECK(profile["NickName"].Text() == "Ada");
    CHECK(profile["Currencies"][2]["Amount"].Integer() == 1500);
    CHECK(profile["Gears"].Size() == 2);
    CHECK(ada.Post("api/v1/game/battle/pvp/start/user-specific", Value::Table{{"NickName", "Bo"}}).IsTable());
    backend.Kill();
    CHECK(FormOf(folder + "/backend.db") == FormOf(newStore));
  }
}

TEST_CASE("two backends that begin at once on one store take each step once") {
  DataFolder folder;
  const std::string path = Files::Persistent() + "/backend.db";
  // Whether the two get in each other's way is a matter of timing, so the race is run ten times,
  // each on a fresh copy of the old store.
  for (int round = 0; round < 10; ++round) {
    Files::Delete(path);
    std::filesystem::copy("tests/server/stores/before_steps.db", path);
    Database first(path), second(path);
    std::atomic<int> waiting = 2, failed = 0;
    const auto begin = [&](Database& data) {
      // A barrier: waiting goes from 2 to 1 with the first thread, which then spins, and to 0 with
      // the second, which frees both at nearly the same moment.
      for (--waiting; waiting;) {
      }
      try {
        TakeSteps(data);
      } catch (const DatabaseError&) {
        // An exception that left the second thread's function would end the whole process, so it
        // is counted and checked after the join.
        ++failed;
      }
    };
    std::thread other(begin, std::ref(second));
    // The other thread must be running by now, since begin alone would spin forever at waiting ==
    // 1.
    begin(first);
    other.join();
    CHECK(failed == 0);
  }
}

TEST_CASE("a store in the form of a later version is left alone") {
  DataFolder folder;
  Database data(Files::Persistent() + "/backend.db");
  TakeSteps(data);
  // One step more than this program knows of is what a store from a later version looks like.
  data.Run("UPDATE facts SET value = value + 1 WHERE name = 'steps'");
  CHECK_THROWS_WITH(TakeSteps(data), doctest::Contains("later version"));
}
