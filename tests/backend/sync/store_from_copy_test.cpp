/// The backend went back to a copy of its store: phones bring what they have since, with the whole game and the real
/// backend.
#include <filesystem>
#include <random>

#include "game/backend/sync/named_gains.h"
#include "game/economy/chest_data_manager.h"
#include "server/players/profile.h"
#include "server/raids/league.h"
#include "server/store/copies.h"
#include "tests/drivers/few_or_many.h"
#include "tests/server/phone.h"
#include "tests/startup/played_game.h"

using namespace Qov;

namespace {

// The paths are taken once, when the fixture is made, so they stay the same whichever phone is in
// use later. A new player has no coins, so the sums below simply add what was earned.
struct Players : PlayedGame {
  const std::string folder = Files::Persistent() + "-backend", first = Files::Persistent(), second = first + "-2";

  void Play(const std::string& phone, const char* player) {
    KillAndStart(phone);
    SignInAs(player);
    Rest();
  }
  void Rest() { REQUIRE(Await(App().FinishUploads())); }
  void EarnAndRest(int coins) {
    Earn(coins);
    Rest();
  }
  /// Both phones of a player, and the one that came first once more; each time it earns 1.
  void ComeInEitherOrder() {
    // Whoever comes first comes again at the end, once the other has brought its share. The three
    // visits add 3 coins, hence the last digit of sums such as 1003 and 803; a visit that was lost
    // or counted twice would change it.
    std::array order{first, second, first};
    SUBCASE("the older one comes first") {}
    SUBCASE("the newest one comes first") { order = {second, first, second}; }
    for (const std::string& phone : order) {
      Play(phone, "ada");
      EarnAndRest(1);
    }
  }
  void GetGear() {
    App().profile->gears.push_back(Await(App().shopService.CreateGears({11})).value().at(0));
    App().MarkProfileChange(ProfileSyncTag::Heroes, true);
  }
  void MakeCopy() {
    // The old copy is deleted while the backend is down. A file of that name that exists again was
    // therefore written after the restart and holds the store as it is now; otherwise the wait
    // would end at once with the old one.
    const std::string copy = Server::LastCopyOf(Server::StoreIn(folder));
    backend.Kill();
    Files::Delete(copy);
    REQUIRE(backend.Start());
    Run([&] { return Files::Exists(copy); });
  }
  void GoBackToCopy() {
    backend.Kill();
    Server::Restore(folder);
    REQUIRE(backend.Start());
  }
  void LoseAll() {
    backend.Kill();
    std::filesystem::remove_all(folder);
    REQUIRE(backend.Start());
  }
  /// Phones and backend, beside themselves and back.
  void CopyAll(const std::string& from, const std::string& to) {
    for (const std::string& one : {first, second, folder}) {
      std::filesystem::remove_all(one + to);
      std::filesystem::copy(one + from, one + to, std::filesystem::copy_options::recursive);
    }
  }
  VnUserProfile AtBackend(const char* player) {
    // Asks as a phone of its own, so this is what the backend gives to whoever signs in as the
    // player, not what the app under test holds.
    return FromJson<VnUserProfile>(WriteJson(Server::Phone(backend, player).Profile()));
  }
  static uint64_t Luck() { return NamedGains::ChanceOf("relic 0"); }
  int CoinsAtBackend(const char* player) { return Server::AmountOf(AtBackend(player).currencies, CurrencyType::Coin); }
};

}  // namespace

TEST_CASE_FIXTURE(Players, "who has played on since the copy keeps everything, and so does who came since") {
  Play(first, "ada");
  GetGear();
  EarnAndRest(500);
  MakeCopy();
  GetGear();
  App().profile->rpgLevel = 3;
  App().MarkProfileChange(ProfileSyncTag::Rpg, true);
  EarnAndRest(1000);
  const VnUserProfile played = *App().profile;
  const uint64_t luck = Luck();
  Play(second, "bo");
  GetGear();
  EarnAndRest(300);
  const uint64_t luckOfBo = Luck();
  // Bo came after the copy, so a store that went back has forgotten this id and that of the newest
  // gear. Counting on from the copy it would give them out again, and they would clash with what
  // bo's phone still has.
  const std::string lostId = App().id;
  const int lastGear = App().profile->gears.at(0).id;
  SignInAs("cy");  // on the same phone
  EarnAndRest(40);
  SignIn(LoginMethod::Guest);

  for (int loss = 1; loss <= 2; ++loss) {
    CAPTURE(loss);
    GoBackToCopy();
    CHECK(CoinsAtBackend("ada") == 500);
    Server::Phone newcomer(backend);
    CHECK(newcomer.SignIn("newcomer " + std::to_string(loss))["Id"].Text() != lostId);
    for (int start = 1; start <= 2; ++start) {
      CAPTURE(start);
      Play(first, "ada");
      CHECK(Held(CurrencyType::Coin) == 1500);
      CHECK(Luck() == luck);
      for (const VnUserProfile& now : {*App().profile, AtBackend("ada")}) {
        CHECK(Equal(now.currencies, played.currencies));
        CHECK(Equal(now.gears, played.gears));
        CHECK(now.rpgLevel == 3);
      }
      Play(second, "bo");
      CHECK(Held(CurrencyType::Coin) == 300);
      CHECK(Luck() == luckOfBo);
      CHECK(CoinsAtBackend("bo") == 300);
      CHECK(AtBackend("bo").gears.size() == 1);
      Play(second, "cy");
      CHECK(CoinsAtBackend("cy") == 40);
    }
    CHECK(Await(App().shopService.CreateGears({11})).value().at(0).id > lastGear);
  }
}

TEST_CASE_FIXTURE(Players, "what a phone has had since the copy counts, also when its clock was ahead before") {
  Play(first, "ada");
  Earn(500);
  // This is what a clock 400 days ahead would have left behind. What is earned after the copy may
  // then look older than the copy if one goes by time, yet the 1000 must be added to the 500.
  App().profile->etag = DateTime::UtcNow() + TimeSpan::FromDays(400);
  Rest();
  MakeCopy();
  SUBCASE("on the same phone") {}
  SUBCASE("on another one") { Play(second, "ada"); }
  EarnAndRest(1000);
  GoBackToCopy();
  Play(Files::Persistent(), "ada");
  CHECK(CoinsAtBackend("ada") == 1500);
}

TEST_CASE_FIXTURE(Players,
                  "letters that were paid since the copy aren't paid again, also those that are written anew") {
  /// How many there were.
  auto payLetters = [&] {
    // A claim that is refused or can't be taken makes the result -1, which is neither 3 nor 0, so
    // the checks fail instead of counting a letter that wasn't paid.
    int count = 0;
    for (; const auto letter = App().noticeBoardService.DequeueNoticeBoard(); ++count) {
      if (!Await(App().noticeBoardService.ClaimNotice(letter)) || !UnpaidClaims::Take(letter->Claim())) return -1;
      const GainFor gain(letter->Claim());
      ChestDataManager::Instance()->HandleRewards(letter->rewards, "notice", "notice");
    }
    Rest();
    return count;
  };
  Play(first, "ada");
  backend.ActAs(std::stoll(App().id), [](Server::Call& call) { Server::SetStars(call, call.player, 1000); });
  App().extendPlayerProfile.battlePassParticipant->trophy = 60;
  App().MarkProfileChange(ProfileSyncTag::BattlePass, true);
  Rest();
  // The copy is from before the letters, so the store that comes back knows nothing of their
  // payment. That none is paid again has to come from what the phone brings.
  MakeCopy();
  backend.PassTime(TimeSpan::FromDays(90));
  Play(first, "ada");
  CHECK(payLetters() == 3);  // from all of us, of the league's season and of the battle pass's
  GoBackToCopy();
  backend.PassTime(TimeSpan::FromMinutes(10));  // until it trusts its clock again
  for (int start = 1; start <= 2; ++start) {
    Play(first, "ada");
    CHECK(payLetters() == 0);
  }
}

TEST_CASE_FIXTURE(Players, "whoever comes only months after the store went back keeps everything, too") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(1000);
  GoBackToCopy();
  backend.PassTime(TimeSpan::FromDays(100));
  REQUIRE(backend.Start());
  Play(first, "ada");
  CHECK(Held(CurrencyType::Coin) == 1500);
  CHECK(CoinsAtBackend("ada") == 1500);
}

TEST_CASE_FIXTURE(Players, "what two phones have of a player joins, also when the one with less comes first") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  Play(second, "ada");
  GetGear();
  EarnAndRest(1000);
  GoBackToCopy();
  Play(first, "ada");
  CHECK(Held(CurrencyType::Coin) == 500);
  EarnAndRest(70);
  for (const std::string& phone : {second, first, second}) {
    Play(phone, "ada");
    CHECK(Held(CurrencyType::Coin) == 1570);
    CHECK(AtBackend("ada").gears.size() == 1);
  }
}

TEST_CASE_FIXTURE(Players, "what one phone went on from on another one counts once, whichever comes first") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(300);
  // The second phone starts from 800, so both know of the 300 that the first one earned. The right
  // sum is 500 + 300 + 200 and 3 for the visits; taking the 300 from both would make it 1303.
  Play(second, "ada");
  EarnAndRest(200);
  GoBackToCopy();
  ComeInEitherOrder();
  CHECK(CoinsAtBackend("ada") == 1003);
}

TEST_CASE_FIXTURE(Players, "what a phone earned without a network counts, also when it is the first to come") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  // What is due without the 20: 500 from before the copy and 200 of the second phone. With 300
  // more in between it is 1000, so the test ends at 720 or 1020.
  int others = 700;
  SUBCASE("and only that") {}
  SUBCASE("and more before") { EarnAndRest(300), others += 300; }
  backend.Kill();
  Earn(20);
  CHECK_FALSE(Await(App().FinishUploads(1)));
  REQUIRE(backend.Start());
  Play(second, "ada");
  EarnAndRest(200);
  GoBackToCopy();
  for (const std::string& phone : {first, second, first}) Play(phone, "ada");
  CHECK(CoinsAtBackend("ada") == others + 20);
}

TEST_CASE_FIXTURE(Players, "a phone whose files are older than the store changes nothing") {
  Play(first, "ada");
  EarnAndRest(500);
  // Both get the files as they are at 500 coins. One visits before the store goes back and is up
  // to date from then on, so the visit afterwards needs another that is still old.
  for (const std::string& phone : {second, second + "-3"}) std::filesystem::copy(first, phone);
  EarnAndRest(1000);
  MakeCopy();
  Play(second, "ada");
  CHECK(CoinsAtBackend("ada") == 1500);
  GoBackToCopy();
  Play(second + "-3", "ada");
  CHECK(CoinsAtBackend("ada") == 1500);
}

TEST_CASE_FIXTURE(Players, "who plays while the store goes back to a copy loses nothing") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(1000);
  App().SetString("present", "taken");
  Rest();
  GoBackToCopy();
  Earn(20);
  CHECK_FALSE(Await(App().FinishUploads(1)));
  run->Pass(0.2f);  // until the player is asked to sign in again
  KillAndStart(first);
  // Other requests still get through, so the sign-in goes on while the sync of the profile fails.
  // The next start has to bring 500 + 1000 + 20 all the same.
  backend.SetTamperer([](const Server::Request& request, Server::Reply& reply) {
    if (request.path.ends_with("profile/sync")) reply = {500, ""};
  });
  CHECK(SignIn() == "4 6 8 end in");  // to play on as without a network
  backend.SetTamperer({});
  Play(first, "ada");
  CHECK(CoinsAtBackend("ada") == 1520);
  CHECK(AtBackend("ada").datas.Get("present") == "taken");
}

TEST_CASE_FIXTURE(Players, "a phone that stayed away while the store went back twice brings what only it had") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  Play(second, "ada");
  GetGear();
  EarnAndRest(300);
  GoBackToCopy();
  Play(first, "ada");
  EarnAndRest(20);
  SUBCASE("to one copy") {}
  // This copy has the first phone's 20 in it, 520 in all; the other subcase goes back to 500 and
  // needs them from the phone again. The second phone brings its 300 and the gear, which makes 820
  // either way.
  SUBCASE("to one of in between") { MakeCopy(); }
  GoBackToCopy();
  for (const std::string& phone : {first, second, first}) Play(phone, "ada");
  CHECK(CoinsAtBackend("ada") == 820);
  CHECK(AtBackend("ada").gears.size() == 1);
}

TEST_CASE_FIXTURE(Players,
                  "what two phones had in common counts once, also when the store went back twice to one copy") {
  Play(first, "ada");
  // The copy is from before any coins. Later both phones know of the same 300, the second has 200
  // of its own and the first 70; with 3 for the visits that is 573. Counting the 300 twice would
  // give 873.
  MakeCopy();
  EarnAndRest(300);
  Play(second, "ada");
  EarnAndRest(200);
  GoBackToCopy();
  Play(first, "ada");
  EarnAndRest(70);
  GoBackToCopy();
  ComeInEitherOrder();
  CHECK(CoinsAtBackend("ada") == 573);
}

TEST_CASE_FIXTURE(Players, "while a phone brings what it has, anything may break: nothing is lost, nor counts twice") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(300);
  App().SetString("present", "taken");
  Rest();
  Play(second, "ada");
  EarnAndRest(200);
  SUBCASE("to a store that went back to a copy") { GoBackToCopy(); }
  SUBCASE("to a new one") { LoseAll(); }
  CopyAll("", "-then");
  enum { NothingArrives, NothingIsHeard, PhoneIsKilled };
  for (const auto what : {NothingArrives, NothingIsHeard, PhoneIsKilled})
    for (int frames = 0, left = -1; left < 0; frames += FewOrMany(15, 1)) {  // until it is in before that
      CAPTURE(int(what));
      CAPTURE(frames);
      KillAndStart(folder + "-nobody");  // whoever quits still writes
      backend.Kill();
      CopyAll("-then", "");
      REQUIRE(backend.Start());
      KillAndStart(second);
      CoreData::Instance()->SetLocalUserId("ada");
      left = frames;
      const std::string told = SignIn(LoginMethod::Local, [&] {
        // Acts on the one call that takes the count from 0 to -1. Later calls find it lower and
        // change nothing, so a fault stays on until it is cleared after the sign-in.
        if (--left != -1) return false;
        backend.SetFaults({.dropped = double(what == NothingArrives), .lost = double(what == NothingIsHeard)});
        return what == PhoneIsKilled;
      });
      backend.SetFaults({});
      const bool isIn = told.ends_with("in");
      if (isIn) Earn(1), Await(App().FinishUploads(1));
      for (const std::string& phone : {first, second}) Play(phone, "ada");
      CHECK(CoinsAtBackend("ada") == 1000 + isIn);
      CHECK(AtBackend("ada").datas.Get("present") == "taken");
    }
}

TEST_CASE_FIXTURE(Players, "a phone that is killed once it has brought what it had sent brings the rest later") {
  Play(first, "ada");
  EarnAndRest(500);
  MakeCopy();
  EarnAndRest(300);
  backend.Kill();
  Earn(20);
  CHECK_FALSE(Await(App().FinishUploads(1)));
  GoBackToCopy();
  KillAndStart(first);
  CoreData::Instance()->SetLocalUserId("ada");
  // Stops as soon as the backend has 500 + 300, before the 20 that were never sent have followed.
  // The next start has to bring those without adding the 300 again.
  SignIn(LoginMethod::Local, [&] { return CoinsAtBackend("ada") == 800; });
  Play(first, "ada");
  CHECK(CoinsAtBackend("ada") == 820);
}

TEST_CASE_FIXTURE(Players, "who has thousands of pieces of gear brings them to a store that went back to a copy") {
  constexpr int thousands = 9;
  Play(first, "ada");
  MakeCopy();
  for (int i = 0; i < thousands; ++i) {
    const auto fresh = Await(App().shopService.CreateGears(std::vector(1000, 11))).value();
    std::ranges::copy(fresh, std::back_inserter(App().profile->gears));
    App().MarkProfileChange(ProfileSyncTag::Heroes, true);
    Rest();
  }
  GoBackToCopy();
  Play(first, "ada");
  CHECK(AtBackend("ada").gears.size() == thousands * 1000);
}

TEST_CASE_FIXTURE(Players, "when the store is gone with all copies, what each phone of a player has joins") {
  Play(first, "ada");
  EarnAndRest(500);
  Play(second, "ada");
  GetGear();
  EarnAndRest(300);
  LoseAll();
  // An empty phone makes the player anew, with nothing. That mustn't win over the 500 and 300 that
  // the others still bring.
  SUBCASE("whoever comes first knows nothing") { Play(second + "-3", "ada"); }
  SUBCASE("whoever comes first knows something") {}
  ComeInEitherOrder();
  CHECK(CoinsAtBackend("ada") == 803);
  CHECK(AtBackend("ada").gears.size() == 1);
}

namespace {

/// Some phones of one player, and a store that goes back now and then.
class Story : Players {
public:
  Story(uint32_t seed, int phones) : random(seed), phones(phones) {
    Take(0);
    MakeCopy();
  }

  void DoSomething() {
    // Of the twelve numbers, 0 makes a copy and 1 goes back to it or, once in three times, loses
    // everything. 2 gets gear, 3 is just a visit, 4 to 8 earn and upload, 9 to 11 earn and only
    // save.
    const int chosen = Any(12);
    // The phones of a story have a number at the end of their folder, so the one started here is
    // none of them.
    if (chosen < 2) KillAndStart(first);  // nobody plays meanwhile
    if (chosen == 0) return MakeCopy();
    if (chosen == 1 && Any(3) == 0) return LoseAll(), Take(0), MakeCopy();
    if (chosen == 1) return GoBackToCopy();
    Take(Any(phones));
    if (chosen == 2) GetGear(), ++gears;
    if (chosen > 3) Earn(1 << gains++);         // so the sum tells which are missing, and which came twice
    chosen > 8 ? App().FinishSaves() : Rest();  // the former without a network
  }

  /// Once each phone has heard of the others.
  void CheckBooks() {
    // In the first round each phone brings what it has; in the second it hears what those after it
    // brought.
    for (int visit = 0; visit < 2 * phones; ++visit) Take(visit % phones), Rest();
    // After three gains the sum is 1 + 2 + 4 = 7, which is 8 - 1. With 5 the second would be
    // missing, with 9 it would have come twice.
    CHECK(CoinsAtBackend("ada") == (1 << gains) - 1);
    CHECK(int(AtBackend("ada").gears.size()) == gears);
  }

private:
  // A plain remainder, since the distributions of the standard library may differ from one library
  // to the next, while the generator's numbers don't. So a seed draws the same numbers everywhere.
  int Any(int count) { return int(random() % uint32_t(count)); }
  void Take(int phone) { Play(first + "-" + std::to_string(phone), "ada"); }

  std::mt19937 random;
  int phones, gains = 0, gears = 0;
};

}  // namespace

TEST_CASE("whenever the store goes back to a copy, phones bring all that they had, and nothing twice") {
  for (int seed = 1; seed <= FewOrMany(4, 100); ++seed) {
    CAPTURE(seed);
    Story story(uint32_t(seed), 2 + seed % 2);
    for (int doing = 0; doing < 12; ++doing) story.DoSomething();
    story.CheckBooks();
  }
}
