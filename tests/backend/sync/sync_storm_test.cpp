/// Thousands of changes while the network and the backend fail in every way they know: in the end both have the same.
#include <random>

#include "engine/files/device.h"
#include "engine/net/web_request.h"
#include "game/backend/backend_settings.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/sync_profile_worker.h"
#include "game/data/saves/core_data.h"
#include "tests/drivers/few_or_many.h"
#include "tests/server/test_backend.h"

using namespace Qov;

namespace {

/// In any order: a thing that left and came back stands at another place.
Value Sorted(const Value& value) {
  if (value.IsTable()) {
    Value::Table table = value.Entries();
    // Inner values come first: lists are ordered by their written text, and two equal items would
    // be written differently while their own entries still stood in another order.
    for (auto& [name, entry] : table) entry = Sorted(entry);
    std::ranges::sort(table, {}, &Value::Table::value_type::first);
    return table;
  }
  if (!value.IsList()) return value;
  Value::List list = value.Items();
  for (Value& item : list) item = Sorted(item);
  std::ranges::sort(list, {}, [](const Value& item) { return WriteJson(item); });
  return list;
}

/// Signed in at a backend of their own.
class Player : public Server::TestBackend {
public:
  Player() {
    // Each frame counts as 0.1 seconds of game time however fast it really runs, so waits of the
    // game pass quickly.
    Time::SetFixedFrame(0.1f);
    BackendSettings& settings = BackendSettings::Get();
    settings.scheme = "http";
    settings.rootUrl = backend.Address();
    settings.apiKey = "key of the game";
    NewNode("core")->Add<CoreData>()->globalData.hasSetName = true;
    NewNode("worker")->Add<SyncProfileWorker>();
    UserLoginCommand login;
    login.cloudPlayerId = "device 1";
    login.cloudTokenId = "local token";
    login.provider = "local";
    login.knownPlayer = 0;
    // The order matters: the address must be set before the login, and the session before the
    // profile and the battle pass are asked for. The app is told that the login is complete once
    // it has all of them.
    app.sessionId = Await(app.authService.Login(login))->sessionId;
    Await(app.profileService.GetProfile());
    app.extendPlayerProfile.battlePassParticipant = Progress();
    app.OnCompleteLogin();
  }
  // The settings are shared by the whole process, and the backend behind this address ends with
  // the player.
  ~Player() { BackendSettings::Get().rootUrl = ""; }

  /// Time flies, but the network gets what it needs.
  void Step() {
    loop.Frame();
    // Requests need real time, which frames without a pause would hardly leave them. The sleep is
    // skipped when none is under way.
    if (RequestsUnderWay() > 0) std::this_thread::sleep_for(std::chrono::microseconds(50));
  }
  template <class T>
  T Await(Task<T> task) {
    while (!task.IsDone()) Step();
    return task.await_resume();
  }
  void Settle() {
    // Wants about a hundred quiet frames in a row, since a single one may just lie between a
    // failed upload and the next try. Any upload or open tag starts the count anew. There is no
    // limit, so the backend must be up and the faults off.
    for (int quiet = 0; quiet < 100; ++quiet) {
      Step();
      if (app.UploadsUnderWay() > 0 || !app.SyncTags().IsEmpty()) quiet = 0;
    }
  }
  void CheckBothAreEqual() {
    // The battle pass is kept outside the profile and has its own request, so it's compared apart.
    CHECK(Equal(Progress(), *app.extendPlayerProfile.battlePassParticipant));
    const Value here = ParseJson(ToJson(*app.profile)), there = ParseJson(ToJson(Kept()));
    for (const auto& [name, value] : here.Entries()) {
      CAPTURE(name);
      if (name != "Etag") CHECK(WriteJson(Sorted(value)) == WriteJson(Sorted(there[name])));
    }
  }
  /// As the backend has it.
  VnUserProfile Kept() {
    return Await(app.httpClient.GetDataAsync<VnUserProfile>(QovHttpPathConst::GetProfileRoute)).data.value();
  }
  BattlePassParticipantDto Progress() { return Await(app.battlePassService.GetUserLeague()).data.value(); }

  QovApp& app = QovApp::Instance();
};

/// What a player does, by chance.
class Doings {
public:
  explicit Doings(QovApp& app) : app(app) {}

  void DoSomething() {
    struct Doing {
      ProfileSyncTag tag;
      void (Doings::*change)(VnUserProfile&);
    };
    // Each change stands with the tag of the part it touches. With a wrong tag the change might
    // not be uploaded, and the comparison at the end would fail.
    static constexpr Doing doings[] = {
        {ProfileSyncTag::Profile, &Doings::ChangeName},      {ProfileSyncTag::Assets, &Doings::ChangeWallet},
        {ProfileSyncTag::Assets, &Doings::ChangeChests},     {ProfileSyncTag::Map, &Doings::Build},
        {ProfileSyncTag::Heroes, &Doings::ChangeHeroes},     {ProfileSyncTag::Heroes, &Doings::ChangeGears},
        {ProfileSyncTag::AdventureLog, &Doings::Claim},      {ProfileSyncTag::Rpg, &Doings::Fight},
        {ProfileSyncTag::Data, &Doings::ChangeSmallValues},  {ProfileSyncTag::Daily, &Doings::ChangeQuests},
        {ProfileSyncTag::Carnival, &Doings::ChangeCarnival}, {ProfileSyncTag::Relic, &Doings::ChangeRelics},
        {ProfileSyncTag::Traning, &Doings::Train},           {ProfileSyncTag::BattlePass, &Doings::WinTrophies}};
    const Doing& doing = doings[Any(std::size(doings))];
    (this->*doing.change)(*app.profile);
    app.MarkProfileChange(doing.tag, Any(2));
  }
  int Any(size_t count) { return int(random() % count); }

private:
  template <class T>
  void ChangeList(std::vector<T>& list, int T::* id, int T::* amount, bool mayLose = true) {
    // Just twelve ids, so that the same things are changed, lost and added again and again.
    // Amounts move by -2 to 2 and stay at 0 or above: 1 - 2 becomes 1.
    const int wanted = 1 + Any(12);
    auto one = std::ranges::find(list, wanted, id);
    if (one == list.end())
      list.emplace_back().*id = wanted;
    else if (mayLose && Any(4) == 0)
      list.erase(one);
    else
      *one.*amount = std::abs(*one.*amount + Any(5) - 2);  // often back to what it was
  }

  /// Of what no device ever takes back.
  template <class T>
  void Count(std::vector<T>& list, int T::* id, int T::* amount) {
    const int wanted = 1 + Any(12);
    auto one = std::ranges::find(list, wanted, id);
    // Inserting may move the list, so the iterator is replaced by the one that emplace returns
    // before it is used again.
    if (one == list.end()) one = list.emplace(one), *one.*id = wanted;
    *one.*amount += Any(3);
  }

  void ChangeName(VnUserProfile& profile) {
    profile.nickName = "Hero " + std::to_string(Any(100));
    profile.avatarId = Any(10);
    profile.purchaseProfile.Merge({{}, std::nullopt, {Any(10)}});
  }
  void ChangeWallet(VnUserProfile& profile) {
    ChangeList(profile.currencies, &PlayerCurrencyViewModel::currencyId, &PlayerCurrencyViewModel::amount);
    profile.themeIds.resize(6 + Any(3), Any(9));  // the first six are everybody's
  }
  void ChangeChests(VnUserProfile& profile) {
    ChangeList(profile.chests, &PlayerChestBoxViewModel::chestId, &PlayerChestBoxViewModel::amount);
  }
  void Build(VnUserProfile& profile) {
    profile.buildings.resize(Any(10));
    for (auto& building : profile.buildings) building.position.x = float(Any(10));
    profile.castleLevel = Any(10);
  }
  void ChangeHeroes(VnUserProfile& profile) {
    // Heroes aren't lost, and the call adds one if it doesn't find the one it wants. So the list
    // has at least one afterwards, and the remainder in the next line isn't taken by 0.
    ChangeList(profile.heroes, &PlayerHeroViewModel::heroId, &PlayerHeroViewModel::level, false);
    profile.team.emplace().slot1HeroId = profile.heroes[Any(profile.heroes.size())].heroId;
  }
  void ChangeGears(VnUserProfile& profile) {
    // Below five pieces one is added for certain, so the other branches have something to pick
    // from. The ids count up and don't come back once a piece is gone.
    if (profile.gears.size() < 5 || Any(2))
      profile.gears.emplace_back().id = ++lastGear;
    else if (Any(2))
      profile.gears.erase(profile.gears.begin() + Any(profile.gears.size()));
    else
      profile.gears[Any(profile.gears.size())].level = Any(4);
  }
  void Claim(VnUserProfile& profile) { profile.claimedAdventureProgressionLevels.push_back(++profile.adventureMedal); }
  void Fight(VnUserProfile& profile) {
    profile.currentRpgRound = Any(10);
    // Kept among the small values but sent with the Rpg part, hence that tag. The names in
    // ChangeSmallValues can't meet this one.
    profile.datas["rpg_player_data"] = std::to_string(Any(100));
  }
  void ChangeSmallValues(VnUserProfile& profile) {
    profile.datas["value " + std::to_string(Any(8))] = std::to_string(Any(3));
  }
  void ChangeQuests(VnUserProfile& profile) {
    Count(profile.dailyRewardProfile.listPlayerQuestItem, &PlayerQuestItem::id, &PlayerQuestItem::currentValue);
    profile.dailyRewardProfile.todayQuestXp += Any(100);
  }
  void ChangeCarnival(VnUserProfile& profile) {
    Count(profile.carnivalQuest.listPackBuyed, &PlayerCarnivalPackBuyedDto::id,
          &PlayerCarnivalPackBuyedDto::purchaseCount);
  }
  void ChangeRelics(VnUserProfile& profile) {
    ChangeList(profile.relics, &PlayerRelicDto::relicId, &PlayerRelicDto::level);
    ++profile.relicRoll;
  }
  void Train(VnUserProfile& profile) {
    profile.traningHeroes.resize(3);
    for (int slot = 1; PlayerTrainingHeroDto & one : profile.traningHeroes) one.slotId = slot++, one.heroId = Any(3);
  }

  void WinTrophies(VnUserProfile&) { app.extendPlayerProfile.battlePassParticipant->trophy += Any(5); }

  QovApp& app;
  std::mt19937 random{7};
  int lastGear = 0;
};

}  // namespace

TEST_CASE("storms of changes reach a backend that fails in every way") {
  Player player;
  Doings doings(player.app);
  // Player and doings last through all storms, so a later one starts from what the earlier ones
  // left, with other faults by its seed.
  for (int storm = 1; storm <= FewOrMany(2, 8); ++storm) {
    CAPTURE(storm);
    player.backend.SetFaults({.dropped = 0.1, .lost = 0.3, .cut = 0.1, .refused = 0.1, .seed = uint32_t(storm)});
    bool isDown = false;
    for (int change = 1; change <= 250; ++change) {
      doings.DoSomething();
      if (doings.Any(10) == 0) player.app.SyncChangedData();
      // Happens two or three times in a storm on average. Once down, the backend stays so for
      // about twenty changes, which pile up on the phone meanwhile.
      if (doings.Any(100) == 0) player.backend.Kill(), isDown = true;
      if (doings.Any(100) == 0) player.backend.PassTime(TimeSpan::FromHours(1));
      if (doings.Any(50) == 0) TellPause(true), TellPause(false);
      for (int steps = doings.Any(5); steps > 0; --steps) player.Step();
      if (isDown && doings.Any(20) == 0) player.backend.Start(), isDown = false;
    }
    // Must come before Settle(), which would otherwise wait for uploads that can't succeed.
    if (isDown) player.backend.Start();
    player.backend.SetFaults({});
    player.Settle();
    player.CheckBothAreEqual();
  }
}
