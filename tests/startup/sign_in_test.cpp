/*
 * Checks which provider the game signs in with and when a linked account is stored, against a
 * backend whose replies are written in the tests. The fixture's `answer` makes each reply, and
 * Provider() reads from the sent requests whom the game wanted to sign in as. The tests set the
 * stored login method, await a call of the manager and then compare the requests and the stored
 * method.
 */
#include "engine/services/sign_in.h"
#include "engine/data/json.h"
#include "game/startup/authentication_manager.h"
#include "tests/backend/test_backend.h"

using namespace Varnholt;

namespace {

struct SignInTest : Qov::TestBackend {
  AuthenticationManager* manager = NewNode("sign-in")->Add<AuthenticationManager>();
  GlobalData& settings = CoreData::Instance()->globalData;
  int failures = 0;

  SignInTest() {
    Frame();
    // Refuses everything until a test sets another answer, so a sign-in fails even where the
    // provider has worked.
    answer = [](const Qov::Sent&) { return Qov::Reply{R"({"Data": null, "Error": {"Code": 1, "Message": "no"}})"}; };
    AuthenticationManager::onAuthenticationFailed.Add(manager, [this] { ++failures; });
  }
  /// What the backend was asked to sign in as.
  std::string Provider() {
    // Taking the requests empties the list, so a second call sees only what was sent since.
    // "nobody" means that no login was sent at all.
    for (const Qov::Sent& sent : TakeSent())
      if (sent.path.ends_with("auth/login")) return FromJson<Qov::UserLoginCommand>(sent.body).provider.value_or("");
    return "nobody";
  }
};

}  // namespace

TEST_CASE_FIXTURE(SignInTest, "players sign in as they did last time, and can try again when it fails") {
  // A forced local sign-in wins over the stored method, and a provider that refuses keeps the game
  // from asking the backend.
  struct {
    LoginMethod last;
    bool forceLocal;
    ServiceMood mood;
    std::string provider;
  } cases[] = {{LoginMethod::Local, false, ServiceMood::Works, "local"},
               {LoginMethod::Google, false, ServiceMood::Works, "google"},
               {LoginMethod::Google, true, ServiceMood::Works, "local"},
               {LoginMethod::Google, false, ServiceMood::Refuses, "nobody"},
               {LoginMethod::Facebook, false, ServiceMood::Works, "facebook"},
               {LoginMethod::Facebook, false, ServiceMood::Refuses, "nobody"}};
  for (auto [last, forceLocal, mood, provider] : cases) {
    CAPTURE(provider);
    SocialNetwork::Get().LogOut();
    settings.loginMethod = last;
    AccountSignIn::Get().mood = SocialNetwork::Get().mood = mood;
    failures = 0;
    Await(manager->UniteLogin(forceLocal, false));
    CHECK(Provider() == provider);
    // One failure in each case, whether the provider or the backend said no: it must be reported,
    // and not twice.
    CHECK(failures == 1);
    CHECK(!LoadingFX::Instance()->IsLoading());  // the question can be answered
  }
}

TEST_CASE_FIXTURE(SignInTest, "another account is kept only once it is this player's") {
  // Only a plain success stores the new method. The last row, an account that is already linked,
  // has to stay last, because the steps after the loop go on from it.
  struct {
    const char* answer;
    LoginMethod kept;
  } cases[] = {
      {R"({"Data": {"IsSuccess": true}})", LoginMethod::Google},
      {R"({"Data": {"IsSuccess": false}})", LoginMethod::Local},
      {R"({"Data": null, "Error": {"Code": 1}})", LoginMethod::Local},
      {R"({"Data": {"IsSuccess": false, "IsAccountLinked": true, "Datas": {"gem": "5"}}})", LoginMethod::Local}};
  for (auto [text, kept] : cases) {
    CAPTURE(text);
    settings.loginMethod = LoginMethod::Local;
    answer = [text](const Qov::Sent&) { return Qov::Reply{text}; };
    Await(manager->LinkAccount(LoginMethod::Google));
    CHECK(settings.loginMethod == kept);
  }
  // The player goes over to the other account: as exactly the one that was asked about.
  answer = [](const Qov::Sent&) { return Qov::Reply{R"({"Data": null, "Error": {"Code": 1}})"}; };
  // Drops the link requests, so that Provider() finds only what ContinueLogin sends. The stored
  // method is still Local, so "google" can only come from what the manager remembers of the link.
  TakeSent();
  Await(manager->ContinueLogin());
  CHECK(Provider() == "google");
  // Or takes it away from the other player.
  answer = [](const Qov::Sent&) { return Qov::Reply{R"({"Data": {"IsSuccess": true}})"}; };
  Await(manager->LinkOverrideAccount());
  CHECK(settings.loginMethod == LoginMethod::Google);
}
