/*
 * Puts a store back to an earlier copy, or loses it altogether, and checks whom the backend then
 * takes a phone for. A phone says at login which player it was before, as KnownPlayer. If the
 * store lacks that player, the answer has a new id and IsMigrate set, which asks the phone to
 * bring what it has. The cases stop the backend before they touch its files and wait for the copy,
 * which is made while the backend runs.
 */
#include "server/store/copies.h"
#include "tests/server/test_backend.h"

using namespace Server;

TEST_CASE("after going back to a copy, phones are asked for whom it lacks, and nobody gets another one's account") {
  TestBackend test;
  const std::string folder = Files::Persistent() + "/backend", copy = LastCopyOf(StoreIn(folder));
  /// By an account of Google, on the phone that goes by this id; `known` says who it was there before.
  auto signIn = [&](const char* google, const char* phone, int64_t known) {
    return Phone(test.backend)
        .Post("api/v1/game/auth/login", Value::Table{{"Provider", "google"},
                                                     {"CloudPlayerId", google},
                                                     {"CloudTokenId", "id-token-" + std::string(google)},
                                                     {"LocalUserId", phone},
                                                     {"KnownPlayer", known}});
  };
  Phone phone(test.backend, "device 1");
  const int64_t ada = phone.SignIn("device 1")["Id"].Integer();
  phone.Get("api/v2/game/profile/all");
  // Di comes and leaves before the copy is made, so the copy knows that this player left. Bo comes
  // after it and is missing without a trace.
  const int64_t di = signIn("di", "device 5", 0)["Id"].Integer();
  Phone(test.backend, "device 5").Post("api/v1/game/profile/delete");
  test.backend.Kill();
  Files::Delete(copy);  // on a busy machine the first run makes one as well, from before Di came
  REQUIRE(test.backend.Start());
  REQUIRE(ComesTrue([&] { return Files::Exists(copy); }));
  const int64_t bo = Phone(test.backend).SignIn("device 2")["Id"].Integer();  // since then, like Ada's link
  test.backend.Kill();
  Restore(folder);
  REQUIRE(test.backend.Start());

  phone.Profile();
  CHECK(phone.status == 401);  // what she sends would go on from what is lost
  // A known number alone opens no account: Eve names Ada's and gets a new player. New ids are
  // above Bo's although the restored store has never heard of Bo, so no id is given to two people.
  CHECK(signIn("eve", "device 3", ada)["Id"].Integer() > bo);
  CHECK(signIn("eva", "", ada)["Id"].Integer() > bo);
  const Value cy = signIn("cy", "device 1", 0);  // somebody new on Ada's phone
  CHECK(cy["Id"].Integer() > bo);
  CHECK(!cy["IsMigrate"].Bool());
  // The copy still has Ada, so she gets her account back and isn't asked for anything. This login
  // also ties her Google account to it, which is why the next one finds her from another phone
  // that knows nobody.
  const Value found = signIn("ada", "device 1", ada);
  CHECK(found["Id"].Integer() == ada);
  CHECK(!found["IsMigrate"].Bool());
  CHECK(signIn("ada", "device 4", 0)["Id"].Integer() == ada);

  const Value lost = signIn("bo", "device 2", bo);
  CHECK(lost["Id"].Integer() > bo);
  CHECK(lost["IsMigrate"].Bool());
  CHECK(!signIn("di", "device 6", di)["IsMigrate"].Bool());  // who left of their own accord isn't asked back
}

TEST_CASE("what players had in a copy is forgotten once no phone can ask for it any more") {
  TestBackend test;
  const std::string folder = Files::Persistent() + "/backend", copy = LastCopyOf(StoreIn(folder));
  // Signs in the same player each time and counts what is kept from copies. The first call also
  // creates the player, so that the copies made below contain one.
  auto signInAndCount = [&] {
    Phone phone(test.backend);
    phone.requestId = phone.SignIn("device 1")["SessionId"].Text() + "/1";
    phone.Get("api/v2/game/profile/all");
    int64_t count = 0;
    test.backend.ActAs(0, [&](Call& call) { count = *call.data.Number("SELECT count(*) FROM profiles_in_copy"); });
    return count;
  };
  CHECK(signInAndCount() == 0);
  for (int restores = 1; restores <= 2; ++restores) {
    test.backend.Kill();
    // With an old copy in place the wait below would end at once, before a new one is made.
    Files::Delete(copy);
    REQUIRE(test.backend.Start());
    REQUIRE(ComesTrue([&] { return Files::Exists(copy); }));
    test.backend.Kill();
    Restore(folder);
    REQUIRE(test.backend.Start());
    // Each restore adds one row for this player and leaves the earlier one in place.
    CHECK(signInAndCount() == restores);
  }
  test.backend.PassTime(TimeSpan::FromDays(61));
  // Time alone needn't remove the rows. They are checked only after the next Start.
  signInAndCount();
  REQUIRE(test.backend.Start());
  CHECK(signInAndCount() == 0);
}

TEST_CASE("when no copy is whole either, going back begins anew, and phones are asked for all that they have") {
  TestBackend test;
  const std::string folder = Files::Persistent() + "/backend", store = StoreIn(folder);
  const int64_t ada = Phone(test.backend).SignIn("device 1")["Id"].Integer();
  test.backend.Kill();
  // Restore refuses while the store is as the backend left it. Only with a damaged store and an
  // empty copy does it begin anew, and then it sets the damaged file aside instead of deleting it.
  CHECK_THROWS(Restore(folder));
  Files::Write(store, "damaged");
  Files::Write(LastCopyOf(store), "");
  Restore(folder);
  CHECK(Files::Read(store + ".damaged") == "damaged");
  REQUIRE(test.backend.Start());
  const Value login = Phone(test.backend)
                          .Post("api/v1/game/auth/login", Value::Table{{"Provider", "local"},
                                                                       {"CloudPlayerId", "device 1"},
                                                                       {"CloudTokenId", "local token"},
                                                                       {"KnownPlayer", ada}});
  // Even an empty store doesn't hand out the number that the phone remembers, or a newcomer could
  // be taken for Ada.
  CHECK(login["Id"].Integer() != ada);
  CHECK(login["IsMigrate"].Bool());
}

TEST_CASE("a new store asks phones for players whom it never had, and for nobody who has left") {
  TestBackend test;
  /// On a phone that knows who it was there before.
  auto signIn = [&](Phone& phone, int64_t known) {
    const Value login = phone.Post("api/v1/game/auth/login", Value::Table{{"Provider", "local"},
                                                                          {"CloudPlayerId", "device 1"},
                                                                          {"CloudTokenId", "local token"},
                                                                          {"KnownPlayer", known}});
    phone.accessToken = login["AccessToken"].Text();
    return login;
  };
  constexpr int64_t lost = 5;
  Phone phone(test.backend), other(test.backend);
  const Value ada = signIn(phone, lost);
  CHECK(ada["Id"].Integer() > lost);
  CHECK(ada["IsMigrate"].Bool());
  // The first phone has already brought this player over, so the second one is told that they
  // moved.
  CHECK(signIn(other, lost)["IsMoved"].Bool());
  phone.Post("api/v1/game/profile/delete");
  // This store did have Ada and saw her leave, so the phone begins as a new player and isn't asked
  // to bring her back.
  const Value anew = signIn(other, ada["Id"].Integer());
  CHECK(anew["Id"] != ada["Id"]);
  CHECK(!anew["IsMigrate"].Bool());
  other.Post("api/v1/game/profile/delete");
  CHECK(signIn(other, lost)["IsMigrate"].Bool());  // anybody may have claimed that number, and left
}

TEST_CASE("where nobody could mend it, a store without a whole copy begins anew") {
  TestLoop loop;
  DataFolder folder;
  const std::string store = StoreIn(Files::Persistent());
  Backend backend({.folder = Files::Persistent(), .keys = {"key of the game", "local token"}, .replacesDamaged = true});
  for (const char* left : {"damaged", ""}) {
    CAPTURE(left);
    ExpectError("phones bring what they have");
    Files::Write(store, left);
    Files::Write(LastCopyOf(store), "damaged");
    REQUIRE(backend.Start());
    CHECK(Phone(backend).SignIn("device 1").IsTable());
    backend.Kill();
    // The second start has to open the new store as it is, which shows that the first left a whole
    // one behind.
    REQUIRE(backend.Start());
    CHECK(Phone(backend).SignIn("device 1").IsTable());
    backend.Kill();
  }
}
