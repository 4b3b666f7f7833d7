// Players who fly around the world, and players who pretend to: what comes with the days comes with the days.
#include <random>

#include "engine/time/device_clock.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/player_day.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "tests/drivers/clocks.h"
#include "tests/drivers/few_or_many.h"
#include "tests/startup/played_game.h"

using namespace Varnholt;

namespace {

// One point every twelve minutes. Both the upper and the lower bound on energy in the tests are
// built on it.
constexpr double pointsAnHour = 5;  // of energy

/// What a player has taken since the beginning, of everything that time brings.
struct Taken {
  int presents = 0, quests = 0, gifts = 0, raidTickets = 0, expeditions = 0, energyPopups = 0, specials = 0;
  int freeDraws = 0, energy = 0;
};

// The counts live in this object and not in the saves, so they go on through restarts and even
// through a wiped data folder. That is what lets a test see a reward that was given twice.
struct Traveller : PlayedGame {
  explicit Traveller(int seed) : dice(unsigned(seed)) {
    backend.SetTamperer([this](const Server::Request& request, Server::Reply& reply) {
      if (isTimeHidden && (request.path == "/" || request.path.ends_with("getServerTime"))) reply.status = 503;
    });
    SignInAnew();
  }
  // The time zone outlives this object, so the next test would otherwise begin in the last one
  // visited.
  ~Traveller() { SetTimeZone(""); }

  void SignInAnew() {
    // These tables come from the built-in assets and have to be in place before TakeAll claims
    // from them.
    for (const char* table : {"daily_reward", "game_carnival_quest", "game_afk_collect"})
      DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);
    SignInAs("ada");
    TakeAll();
  }
  enum Way { Closed, OffAndOn, Deleted };
  void Restart(double hoursOff = 0, Way way = Closed) {
    CloseAll();
    // The clocks move while nothing runs, so the new run has to find out by itself how long it was
    // closed. A reboot or a wipe also falls between closing and starting.
    MoveClocks(TimeSpan::FromHours(hoursOff));
    if (way == OffAndOn) Time::RebootDevice();
    if (way == Deleted) Files::Delete(Files::Persistent()), Files::MakeFolder(Files::Persistent());
    Start();
    SignInAnew();
  }
  /// With the game open.
  void Pass(double hours) {
    MoveClocks(TimeSpan::FromHours(hours));
    // The open game gets some frames to notice that the clocks moved before anything is claimed.
    run->Pass(1.2f);
    TakeAll();
  }

  // Tries to take everything at every call and leaves it to the game to refuse. A limit that fails
  // to hold therefore shows as a count that is too high.
  void TakeAll() {
    run->Frame(2);
    const CurrencyManager& wallet = *CurrencyManager::Instance();
    DailyRewardManager& calendar = *DailyRewardManager::Instance();
    for (const DailyRewardDay& day : calendar.GetDailyRewardData())
      taken.presents += calendar.ClaimDailyReward(day.day, PlayerDay::Today());
    QuestController& quests = *QuestController::Instance();
    quests.AddValueQuest(QuestType::PlayPve, 100);
    // Goes through a copy, because claiming may change the list that is being read.
    for (const PlayerQuestItem& quest : std::vector(quests.TodayQuest()->listPlayerQuestItem))
      if (quests.GetQuestFromPlayerQuest(quest)->questType == QuestType::PlayPve && quests.CanClaim(quest))
        quests.ClaimDailyQuest(quest), ++taken.quests;

    ShopDataManager& shop = *ShopDataManager::Instance();
    const ShopPackData gift = shop.shopData->listPackGridAds.at(0);
    if (!shop.IsSoldOut(gift)) {
      ++taken.gifts;
      // The gift is marked as taken by hand, with the player's date and not the phone's. The limit
      // of one gift a day rests on IsSoldOut heeding this entry.
      App().SetString(gift.name + "_Purchased",
                      StringFormat::DateTimeToString(PlayerDay::Date(), StringFormat::DateTimeFormat::OnlyDate));
    }
    // Has to come before the purchase count is read, or a purchase of an earlier day could still
    // count as today's.
    shop.HandleShopRefreshDaily();
    const ShopPackData special = shop.shopData->listDailySpecialPack.at(0);
    if (shop.GetSpecialPackPurchaseCount(special.productId) == 0) shop.GrantPack(special, ""), ++taken.specials;
    if (PlayerPrefsData::GetFreeNormalGradeGachaDateTime() <= WorldTimeAPI::GetCurrentDateTime()) {
      ++taken.freeDraws;
      PlayerPrefsData::SetFreeNormalGradeGachaDateTime(WorldTimeAPI::GetCurrentDateTime() + DrawEvery());
    }

    taken.raidTickets += Spend(CurrencyType::PvpTicket);
    AfkCollectController& expedition = *AfkCollectController::instance;
    while (expedition.ClaimByAds({})) ++taken.expeditions;
    // Energy is brought up to the present before it is read, then spent down to nothing, so that
    // each call adds only what came since the last one.
    StaminaManager::Instance()->CalculateStamina();
    const int energy = wallet.GetCurrencyAmount(CurrencyType::Stamina);
    StaminaManager::Instance()->MinusStamina(energy, "", "");
    taken.energy += energy;
  }
  // Empties the balance and returns what was in it, so nothing is counted twice.
  int Spend(CurrencyType type) {
    const int held = Held(type);
    if (held > 0) CurrencyManager::Instance()->RemoveCurrency(type, held, "", "");
    return held;
  }
  static TimeSpan DrawEvery() {
    return TimeSpan::FromMinutes(Qov::RemoteConfigSDK::Values().freeNormalGradeTimeInMinutes);
  }

  void TurnClock(double hours) {
    TurnPhoneClock(backend, TimeSpan::FromHours(hours));
    turned += hours;
  }
  // Real time since the beginning, without the turns of the phone's clock. If ten hours pass and
  // the clock is turned fifty ahead, the difference is 60, and 60 - 50 gives 10 again.
  double Hours() const { return (DateTime::UtcNow() - begin).TotalHours() - turned; }
  // The generator yields 32 bits and the divisor is 2 to the power of 32, so the result is at
  // least 0 and always below 1. Any relies on this to stay inside its array.
  double Chance() { return dice() / 4294967296.0; }
  template <class T, size_t count>
  T Any(const T (&all)[count]) {
    return all[size_t(Chance() * count)];
  }

  std::mt19937 dice;
  // Atomic, so that the tamperer may read it on whichever thread handles a request while the test
  // changes it.
  std::atomic<bool> isTimeHidden = false;
  Taken taken;
  DateTime begin = DateTime::UtcNow();
  double turned = 0;  // hours, of the phone's clock
};

// For 504 hours and 4 extra days the limit is 25 days: 25 presents, 125 raid tickets, 75
// expeditions. The carnival counts its days from 0, hence the strict comparison.
void CheckAtMost(const Taken& taken, double hours, double extraDays) {
  const double days = hours / 24 + extraDays;
  CHECK(taken.presents <= days);
  CHECK(taken.quests <= days);
  CHECK(taken.gifts <= days);
  CHECK(taken.raidTickets <= days * 5);
  CHECK(taken.expeditions <= days * 3);
  CHECK(taken.specials <= days);
  CHECK(taken.freeDraws <= hours / Traveller::DrawEvery().TotalHours() + 3);
  CHECK(QuestCarnivalController::Quest7DayCarnival()->countingDay < days);
}

}  // namespace

TEST_CASE("six changes of the time zone, each with a restart, bring nothing") {
  Traveller player(1);
  const Taken before = player.taken;
  CHECK(before.presents == 1);
  // +14 and -11 lie 25 hours apart, so their dates are never the same. Rewards that followed the
  // local date would come again on such a change.
  const char* zones[] = {"+14", "-11", "+9", "-8", "+14", "-11"};
  for (const char* zone : zones) {
    SetTimeZone(zone);
    player.Restart();
  }
  CHECK(player.taken.presents == before.presents);
  CHECK(player.taken.quests == before.quests);
  CHECK(player.taken.gifts == before.gifts);
  CHECK(player.taken.raidTickets == before.raidTickets);
  CHECK(player.taken.expeditions == before.expeditions);
  CHECK(player.taken.specials == before.specials);
  CHECK(player.taken.energy == before.energy);
  CHECK(QuestCarnivalController::Quest7DayCarnival()->countingDay == 0);
}

TEST_CASE("no journey, clock, lost network, reboot or new install brings more than time does") {
  const char* zones[] = {"+14", "-11", "+9", "-8", "+0", "+5:30", "Europe/Berlin", "America/Havana"};
  for (int seed = 1; seed <= FewOrMany(2, 20); ++seed) {
    CAPTURE(seed);
    Traveller player(seed);
    while (player.Hours() < 24 * 21) {
      if (player.Chance() < 0.7) SetTimeZone(player.Any(zones));
      player.isTimeHidden = player.Chance() < 0.5;
      // Turns the clock by whole hours, from 80 back to 120 ahead.
      if (player.Chance() < 0.5) player.TurnClock(std::round((player.Chance() - 0.4) * 200));
      const double hours = player.Chance() * 5;
      if (player.Chance() < 0.5)
        player.Pass(hours);
      else
        player.Restart(hours, player.Any({Traveller::Closed, Traveller::OffAndOn,
                                          player.isTimeHidden ? Traveller::Closed : Traveller::Deleted}));
    }
    // What was there at first, a day that the date may lead after a reboot, and a journey to the east.
    CheckAtMost(player.taken, player.Hours(), 4);
    // After 504 hours this allows 30 + 528 * 5 = 2670 points.
    CHECK(player.taken.energy <= 30 + (player.Hours() + 24) * pointsAnHour);
  }
}

TEST_CASE("whoever stays at home or travels honestly gets all that the days bring") {
  const char* zones[] = {"Europe/Berlin", "America/New_York", "Asia/Tokyo", "+5:30", "-8", "+11"};
  for (int seed = 1; seed <= FewOrMany(2, 20); ++seed) {
    CAPTURE(seed);
    // Has to precede the player, whose constructor already signs in and takes the rewards of the
    // first day.
    SetTimeZone(zones[0]);
    Traveller player(seed);
    // Odd seeds stay at home and even ones travel, so even the short run with two seeds covers
    // both.
    const bool isAtHome = seed % 2 == 1;
    const int first = PlayerDay::Number();
    while (player.Hours() < 24 * 21) {
      if (!isAtHome && player.Chance() < 0.1) SetTimeZone(player.Any(zones));
      player.isTimeHidden = player.Chance() < 0.3;
      const double hours = player.Chance() * 5;
      if (player.Chance() < 0.5)
        player.Pass(hours);
      else
        player.Restart(hours, player.isTimeHidden ? Traveller::Closed
                                                  : player.Any({Traveller::Closed, Traveller::Closed,
                                                                Traveller::OffAndOn, Traveller::Deleted}));
      if (isAtHome) CHECK(PlayerDay::Date() == DateTime::Now().Date());
    }
    const int days = int(player.Hours() / 24);
    // A journey may leave the player's days one behind the full days that have passed, but not
    // more.
    CHECK(PlayerDay::Number() - first >= days - 1);
    // A step lasts less than five hours, so no day goes by without a call of TakeAll, and each
    // must have paid once, the first included. If the day number rose by 20, that makes 21
    // presents and 105 raid tickets, which the division by 5 turns into 21.
    for (int taken : {player.taken.presents, player.taken.quests, player.taken.gifts, player.taken.raidTickets / 5,
                      player.taken.expeditions / 3, player.taken.specials})
      CHECK(taken == PlayerDay::Number() - first + 1);
    CHECK(player.taken.energy >= player.Hours() * pointsAnHour);
  }
}
