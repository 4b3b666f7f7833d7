/// Two phones of one player, and a third from before uploads were numbered, on a network that loses, repeats and
/// reorders whatever it can: in the end the balance is what was earned less what was spent.
#include <random>

#include "server/players/profile.h"
#include "tests/drivers/few_or_many.h"
#include "tests/server/phone.h"
#include "tests/startup/played_game.h"

using namespace Qov;

namespace {

class Household : PlayedGame {
public:
  explicit Household(uint32_t seed) : random(seed) { TakeOtherPhone(); }

  void DoSomething() {
    struct Doing {
      int often;
      void (Household::*what)();
    };
    static constexpr Doing doings[] = {
        {30, &Household::EarnSome},      {30, &Household::SpendSome},     {40, &Household::PassTime},
        {10, &Household::Upload},        {8, &Household::ChangeNetwork},  {3, &Household::KillPhone},
        {1, &Household::ClosePhone},     {3, &Household::TakeOtherPhone}, {2, &Household::PlayOnOldPhone},
        {1, &Household::DeliverBelated}, {5, &Household::GiveSome}};
    int chosen = Any(133);
    for (const Doing& doing : doings)
      if ((chosen -= doing.often) < 0) return (this->*doing.what)();
  }

  /// Once each phone has heard of the other.
  void CheckBooks() {
    backend.SetFaults({});
    DeliverBelated();
    for (int visit = 0; visit < 2; ++visit) {
      TakeOtherPhone();
      REQUIRE(isIn);
      REQUIRE(Await(App().FinishUploads()));
    }
    const Value there = Server::Phone(backend, "ada").Profile();
    for (const char* device : {first, second}) CHECK(there["Datas"][device].Integer() == books[device]);
    CHECK(BalanceAt(there) == books[first] + books[second] + books[old] + books[gifts]);
  }

private:
  static constexpr const char *first = "first phone", *second = "second phone", *old = "old phone", *gifts = "gifts";

  int Any(int count) { return int(random() % uint32_t(count)); }
  static int BalanceAt(const Value& profile) {
    for (const Value& currency : profile["Currencies"].Items())
      if (currency["CurrencyId"] == Value(int(CurrencyType::Coin))) return int(currency["Amount"].Integer());
    return 0;
  }

  void SignInAgain() {
    CoreData::Instance()->SetLocalUserId("ada");
    isIn = SignIn().ends_with("in");
  }
  /// Into the same save as the coins, but into another part of the profile.
  void Note(int gain) { App().SetInt(phone, books[phone] += gain); }
  void EarnSome() {
    if (!isIn) return SignInAgain();
    const int coins = 1 + Any(1000);
    Earn(coins);
    Note(coins);
  }
  void SpendSome() {
    const int price = 1 + Any(1000);
    if (isIn && CurrencyManager::Instance()->RemoveCurrency(CurrencyType::Coin, price, "", "")) Note(-price);
  }
  void PassTime() {
    Run([] { return false; }, Any(200));
  }
  void Upload() { App().SyncChangedTag(); }
  void ChangeNetwork() {
    Server::Faults faults{.seed = uint32_t(random())};
    if (Any(3) == 0) faults.dropped = 1;  // flight mode
    if (Any(2)) faults.dropped = 0.1, faults.lost = 0.2, faults.belated = 0.2, faults.cut = 0.1, faults.refused = 0.1;
    backend.SetFaults(faults);
  }
  /// Of an operator, to whoever is connected.
  void GiveSome() {
    if (!isIn) return;
    const int coins = 1 + Any(1000);
    backend.ChangeProfile(std::stoll(App().id), [&](VnUserProfile& profile) {
      Server::FindOrAdd(profile.currencies, {{}, int(CurrencyType::Coin), 0}).amount += coins;
    });
    books[gifts] += coins;
  }
  void DeliverBelated() { backend.DeliverBelated(); }

  void KillPhone() { StartOn(phone); }
  /// What no file has yet was never done.
  void StartOn(const char* next) {
    if (const auto kept = App().LoadLocalProfile(App().id); kept && isIn)
      books[phone] = int(ParseInteger(kept->datas.Get(phone)).value_or(0));
    phone = next;
    KillAndStart(folder.around + "/" + phone);
    SignInAgain();
  }
  void ClosePhone() {
    Start();
    SignInAgain();
  }
  void TakeOtherPhone() { StartOn(phone == first ? second : first); }
  /// It is always heard: what an answer was lost for, it can't know.
  void PlayOnOldPhone() {
    const Server::Faults faults = backend.GetFaults();
    backend.SetFaults({});
    Server::Phone device(backend, "ada");
    const int held = BalanceAt(device.Get("api/v2/game/profile/all")["Profile"]), coins = 1 + Any(1000);
    const Value change = Value::Table{{"CurrencyId", int(CurrencyType::Coin)}, {"Amount", held + coins}};
    device.Post("api/v2/game/profile/sync/partial/assets",
                Value::Table{{"Currencies", Value::Table{{"UpdateValues", Value::List{change}}}}});
    REQUIRE(device.status == 200);
    books[old] += coins;
    backend.SetFaults(faults);
  }

  std::mt19937 random;
  Map<std::string, int> books;
  const char* phone = first;
  bool isIn = false;
};

}  // namespace

TEST_CASE("whatever the network does to two phones, the balance is what the books say") {
  for (int seed = 1; seed <= FewOrMany(3, 300); ++seed) {
    CAPTURE(seed);
    Household household{uint32_t(seed)};
    for (int doing = 0; doing < 300; ++doing) household.DoSomething();
    household.CheckBooks();
  }
}
