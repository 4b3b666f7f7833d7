/*
 * Tests of the live connection between a player's device and a running backend. Each test starts a
 * backend of its own, signs in through Phone and hands the login to a Device, which connects with
 * it. What the backend pushes gathers in the device's packets, each a name and a value, and
 * Hear(n) has to succeed before packet n - 1 is read. The first packet after connecting is the
 * greeting, so tests of later pushes clear it away or count from it.
 */
#include "tests/server/device.h"
#include "tests/server/test_backend.h"

using namespace Server;

TEST_CASE("live connections are for those who signed in") {
  TestBackend test;
  Phone phone(test.backend);
  Value ada = phone.SignIn("device 1"), bo = phone.SignIn("device 2");
  CHECK(Device(test.backend, ada).Connect());
  CHECK(!Device(test.backend, ada, "guessed").Connect());
  // The introduction is put together by hand here, so that an id and a session of different logins
  // can be paired.
  auto connects = [&](const Value& player, const std::string& session) {
    return Device(test.backend, Device::Introduction(player.Integer(), session, "word of the game")).Connect();
  };
  // Both halves are genuine, but the session is Ada's and the id is Bo's: a session counts for its
  // own player alone.
  CHECK(!connects(bo["Id"], ada["SessionId"].Text()));
  CHECK(!connects(ada["Id"], ""));

  // The same login has to work after a restart, so a session may not live in the memory of the
  // running backend alone.
  test.backend.Kill();
  test.backend.Start();
  CHECK(Device(test.backend, ada).Connect());
}

TEST_CASE("devices learn that the player signed in elsewhere") {
  TestBackend test;
  Phone phone(test.backend);
  Value first = phone.SignIn("device 1");
  Device old(test.backend, first);
  REQUIRE(old.Hear(1));
  CHECK(old.packets[0].second["SessionId"] == first["SessionId"]);

  // The same device name signs in again and gets a new session of the same player, which the old
  // connection hears of as its second packet.
  Value second = phone.SignIn("device 1");
  Device fresh(test.backend, second), stranger(test.backend, phone.SignIn("device 2"));
  REQUIRE(fresh.Hear(1));
  REQUIRE(old.Hear(2));
  CHECK(old.packets[1].first == "player-connect");
  for (Device* device : {&old, &fresh}) CHECK(device->packets.back().second["SessionId"] == second["SessionId"]);
  CHECK(stranger.Hear(1));
  CHECK(stranger.packets.size() == 1);
}

TEST_CASE("a session has one live connection, its newest") {
  TestBackend test;
  Value login = Phone(test.backend).SignIn("device 1");
  Device old(test.backend, login);
  REQUIRE(old.Hear(1));
  Device fresh(test.backend, login);
  REQUIRE(fresh.Hear(1));
  CHECK(old.IsClosed());
  fresh.Poll();
  CHECK(fresh.isConnected);
}

TEST_CASE("operators reach players at once") {
  TestBackend test;
  Phone phone(test.backend);
  Value login = phone.SignIn("device 1");
  const int64_t player = login["Id"].Integer();
  Device device(test.backend, login);
  REQUIRE(device.Hear(1));
  // Without the greeting, Hear(3) and the indexes below count just the three pushes that follow.
  device.packets.clear();

  CHECK(test.backend.GiveResources(player, {{ItemCategory::Currency, 2, 50}}) == 1);
  CHECK(test.backend.ShowMessage(player, "Good night", true) == 1);
  CHECK(test.backend.ReloadRemoteValues() == 1);
  // The calls return how many devices they reached: 1 for the connected player, 0 for an id that
  // has no connection.
  CHECK(test.backend.GiveResources(player + 1, {{ItemCategory::Currency, 2, 50}}) == 0);
  REQUIRE(device.Hear(3));
  CHECK(device.packets[0].first == "add-resources");
  CHECK(device.packets[0].second[0]["amount"].Integer() == 50);
  CHECK(device.packets[1].second["Action"].Text() == "force-quit");
  CHECK(device.packets[2].second["Action"].Text() == "reload-cloud-config");
}

TEST_CASE("a profile changed by the server reaches its devices, however large") {
  TestBackend test;
  Phone phone(test.backend);
  Value login = phone.SignIn("device 1");
  Device device(test.backend, login);
  REQUIRE(device.Hear(1));
  device.packets.clear();
  constexpr int count = 1000;
  test.backend.ChangeProfile(login["Id"].Integer(), [](VnUserProfile& profile) {
    profile.gears.resize(count);
    for (int i = 0; i < count; ++i) profile.gears[size_t(i)].id = i;
    profile.heroes[0].level = 7;
  });
  CHECK(phone.Profile()["Heroes"][0]["Level"].Integer() == 7);
  size_t gears = 0;
  // The gears may come in several packets, so their sizes are added up. The sum is looked at
  // before Hear, so the loop doesn't wait for another packet once all 1000 are there; if one stays
  // away, Hear fails and the sum falls short.
  for (size_t i = 0; gears < count && device.Hear(i + 1); ++i)
    gears += device.packets[i].second["CharacterGears"].Size();
  CHECK(gears == count);
}
