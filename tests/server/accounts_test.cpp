/*
 * Runs an account server inside the test and talks to it through phones that post to its
 * endpoints. The cases cover renewing tokens, linking a provider's account to one of the game's,
 * and registering and deleting. A phone keeps its access token and the status of its last request,
 * so the order of calls matters: a refused request shows as a null answer and, where checked, as
 * the status 401 or 400. Accounts compares the ids in the answers to tell whether two logins
 * reached the same account.
 */
#include "engine/data/guid.h"
#include "tests/server/test_backend.h"

using namespace Server;

namespace {

struct Accounts : TestBackend {
  Phone one{backend, "device 1"}, two{backend, "device 2"};

  Value Refresh(const Value& login) {
    // Sent from `one` whichever login it renews, so its status tells how the last refresh went.
    return one.Post("api/v1/game/auth/refresh-token", Value::Table{{"RefreshToken", login["RefreshToken"]}});
  }
  static Value Link(Phone& phone, const char* id, bool override, const char* provider = "google",
                    const char* token = nullptr) {
    // Without an explicit token, one that fits the id is made up in the form the test's provider
    // accepts.
    return phone.Post("api/v1/game/auth/link-account",
                      Value::Table{{"TargetCloudPlayerId", id},
                                   {"TargetCloudPlayerAccessToken", token ? token : "id-token-" + std::string(id)},
                                   {"Override", override},
                                   {"Provider", provider}});
  }
  /// On a phone that goes by this id.
  Value GoogleLogin(const char* id, const char* phone = "device 1") {
    // A new Phone each time, so no earlier session can help the login along; `phone` is merely the
    // id it claims.
    return Phone(backend).Post("api/v1/game/auth/login", Value::Table{{"Provider", "google"},
                                                                      {"CloudPlayerId", id},
                                                                      {"CloudTokenId", "id-token-" + std::string(id)},
                                                                      {"LocalUserId", phone}});
  }
};

}  // namespace

TEST_CASE("tokens run out and are renewed") {
  Accounts test;
  Value login = test.one.SignIn("device 1");
  test.backend.PassTime(TimeSpan::FromHours(2));
  test.one.Profile();
  CHECK(test.one.status == 401);

  // The same refresh token is used twice, as when a request is repeated, and both answers must be
  // usable.
  Value fresh = test.Refresh(login), crossed = test.Refresh(login);
  CHECK(fresh["SessionId"] == login["SessionId"]);
  for (const Value& tokens : {fresh, crossed}) {
    test.one.accessToken = tokens["AccessToken"].Text();
    CHECK(test.one.Profile().IsTable());
  }
  // Fetching profiles with the new access tokens hasn't retired the old refresh token. Refreshing
  // with a new one does, and two minutes later the old one is refused.
  test.backend.PassTime(TimeSpan::FromMinutes(2));
  CHECK(test.Refresh(login).IsTable());  // perhaps none of the new ones arrived
  CHECK(test.Refresh(crossed).IsTable());
  test.backend.PassTime(TimeSpan::FromMinutes(2));
  CHECK(test.Refresh(login).IsNull());  // now it is known that one did
  CHECK(test.one.status == 401);

  Value session = test.one.Post("api/v1/game/auth/new-session");
  CHECK(session["Id"] == login["Id"]);
  // A new session keeps the account but changes the session id, whereas a refresh keeps the
  // session.
  CHECK(session["SessionId"] != login["SessionId"]);
}

TEST_CASE("accounts elsewhere lead to one of ours") {
  Accounts test;
  CHECK(test.Link(test.one, "ada", false)["IsSuccess"].Bool());
  CHECK(test.GoogleLogin("ada")["LocalUserId"].Text() == "device 1");

  Value taken = test.Link(test.two, "ada", false);
  // The default of true makes an absent field fail the check.
  CHECK(taken["IsSuccess"].Bool(true) == false);
  CHECK(taken["IsAccountLinked"].Bool());
  CHECK(taken["AccountLinkedNickName"].Text() == "Hero");
  CHECK(taken["Datas"] == ParseJson(R"({"hero_count":"1","gem":"0"})"));
  // The refusal above describes the account that already holds the link; overriding then moves the
  // link to the second phone's account.
  CHECK(test.Link(test.two, "ada", true)["IsSuccess"].Bool());
  CHECK(test.GoogleLogin("ada", "device 2")["LocalUserId"].Text() == "device 2");

  test.two.Post("api/v1/game/auth/unlink-account");
  // With the link gone, the same provider id starts a fresh account, which needs a local id of its
  // own.
  Value fresh = test.GoogleLogin("ada");
  CHECK(fresh["LocalUserId"].Text() != "device 1");  // which belongs to another account
  CHECK(fresh["LocalUserId"].Text() != "");

  // Override settles a conflict between accounts but doesn't replace the proof: a token that
  // doesn't fit is refused all the same.
  CHECK(test.Link(test.one, "device 2", true, "local", "local token").IsNull());
  CHECK(test.Link(test.one, "ada", true, "google", "guessed").IsNull());
  CHECK(test.one.Post("api/v1/game/auth/migrate-account/google-play", ParseJson(R"({"LocalUserId":"x","UserId":1})"))
            .IsNull());
  CHECK(test.one.status == 400);
}

TEST_CASE("no phone hears what another one goes by, and each finds the account without the provider") {
  Accounts test;
  const Value ada = test.one.SignIn("device 1");
  test.Link(test.one, "ada", false);
  // A new phone, one on which somebody else has played, and one that says nothing of itself.
  for (const char* phone : {"device 3", "device 2", ""}) {
    CAPTURE(phone);
    const Value login = test.GoogleLogin("ada", phone);
    CHECK(login["Id"] == ada["Id"]);
    // The phone is given an id of its own for the account. The original one isn't revealed, and
    // signing in with the new one must lead to the same account.
    const std::string id = login["LocalUserId"].Text();
    CHECK(id != "device 1");
    Phone other(test.backend);
    CHECK(other.SignIn(id)["Id"] == ada["Id"]);
    CHECK(other.Post("api/v1/game/auth/new-session")["LocalUserId"].Text() == id);
  }
  // Naming this id in a login above must not have drawn its own account into the other one.
  CHECK(test.two.SignIn("device 2")["Id"] != ada["Id"]);
  CHECK(test.Refresh(ada)["LocalUserId"].Text() == "");
}

TEST_CASE("whoever no provider vouches for stays out") {
  TestLoop loop;
  DataFolder folder;
  Backend backend{{Files::Persistent() + "/backend", 0, 0, {"key of the game", "local token", "word of the game"}}};
  backend.Start();
  Phone phone(backend);
  const Value login =
      ParseJson(R"({"Provider":"google","CloudPlayerId":"ada","CloudTokenId":"id-token-ada","LocalUserId":"x"})");
  // A login of the same form succeeds in the cases above; here both logging in and registering
  // with it are refused.
  CHECK(phone.Post("api/v1/game/auth/login", login).IsNull());
  CHECK(phone.Post("api/v1/game/auth/register", Value::Table{{"LoginData", login}}).IsNull());
  // Signing in by device needs no provider and still works, but linking from that session fails.
  CHECK(phone.SignIn("device 1").IsTable());
  phone.Post(
      "api/v1/game/auth/link-account",
      ParseJson(R"({"Provider":"google","TargetCloudPlayerId":"ada","TargetCloudPlayerAccessToken":"id-token-ada"})"));
  CHECK(phone.status == 400);
}

TEST_CASE("who played without an account keeps everything") {
  TestBackend test;
  Phone phone(test.backend);
  // Apart from the name each call sends the same data, so the provider's id alone decides which
  // account answers.
  auto start = [&](const char* name) {
    return phone.Post(
        "api/v1/game/auth/register",
        Value::Table{
            {"LoginData", ParseJson(R"({"Provider":"facebook","CloudPlayerId":"bo","CloudTokenId":"access-bo"})")},
            {"SetupData", ParseJson(R"({"RpgLevel":4,"Heroes":[{"HeroId":2,"Level":9}],"HighestRpgIndex":{}})")},
            {"NickName", name},
            {"FtueStep", 99}});
  };
  Value answer = start("Bo");
  CHECK(answer["IsSuccess"].Bool());
  CHECK(answer["UserName"].Text() == "Bo");
  CHECK(answer["IsCompletedFtue"].Bool());
  // Registering returns the token but doesn't set it on the phone, and the profile requests below
  // need it.
  phone.accessToken = answer["AccessToken"].Text();
  CHECK(phone.Profile()["RpgLevel"].Integer() == 4);
  CHECK(phone.Profile()["Heroes"][0]["Level"].Integer() == 9);
  // Registering again finds the existing account and ignores the new name.
  CHECK(start("Someone else")["UserName"].Text() == "Bo");

  CHECK(phone.Post("api/v1/game/profile/delete").Bool());
  CHECK(phone.Profile().IsNull());
  // Deleting also frees the provider's id, so the same registration now makes a different account.
  CHECK(start("Bo again")["Id"] != answer["Id"]);
}
