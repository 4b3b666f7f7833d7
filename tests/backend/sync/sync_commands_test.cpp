#include "game/backend/sync/sync_commands.h"

#include "engine/data/json.h"
#include "tests/data/filled.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

template <class Command>
Value BodyOf(const VnUserProfile& profile) {
  return ParseJson(ToJson(Command(profile)));
}

/// Members that are those of the profile are named; others are shown with what they hold.
std::string Members(const Value& sent, const VnUserProfile& profile) {
  const Value document = ParseJson(ToJson(profile));
  std::string text;
  for (const auto& [name, value] : sent.Entries())
    text += " " + name + (WriteJson(document[name]) == WriteJson(value) ? "" : "=" + WriteJson(value));
  return text;
}

struct SyncedPlayer {
  SyncedPlayer() {
    profile.datas = {{"rpg_player_data", "run"}, {"a", "1"}, {"b", "2"}};
    SetLastStates(profile);
  }
  TestLoop loop;
  VnUserProfile profile = Filled<VnUserProfile>();
};

/// "+1" was inserted, "*1" updated, "-1" deleted.
std::string Changes(const Value& list, const std::string& key) {
  std::string text;
  for (auto [sign, name] : {std::pair("+", "InsertValues"), {"*", "UpdateValues"}, {"-", "DeleteValues"}})
    for (const Value& record : list[name].Items()) text += sign + std::to_string(record[key].Integer());
  return text;
}

}  // namespace

TEST_CASE("whole parts carry the profile's values under their names") {
  SyncedPlayer player;
  auto sent = [&]<class Command>(Command) { return Members(BodyOf<Command>(player.profile), player.profile); };
  CHECK(sent(SyncBaseProfileCommand()) ==
        " Etag AvatarId ThemeId TitleId=1 FrameId=1 CountryId=1 NickName DayOpenApp PurchaseProfile TimeGetStamina");
  CHECK(sent(SyncPlayerAssetCommand()) == " Etag Currencies ThemeIds Chests GachaBoxes");
  CHECK(sent(SyncPlayerMapCommand()) ==
        " Etag ModuleDatas BridgePositions TreePositions MapType CastleLevel Buildings");
  CHECK(sent(SyncPlayerHeroesCommand()) == " Etag Heroes Team Gears AttackPower=0");
  CHECK(sent(SyncAdventureLogCommand()) == " Etag AdventureMedal ClaimedAdventureProgressionLevels");
  CHECK(sent(SyncRpgCommand()) ==
        " Etag RpgLevel RpgRound CurrentRpgLevel CurrentRpgRound MaxClaimRewardRpgLevel MaxClaimRewardRpgRound "
        "DefenderRound DefenderTowerLevel CoinTowerLevel SoulTowerLevel CurrentTowerBossRound CurrentTowerBossLevel "
        "RpgDatas={\"rpg_player_data\":\"run\"}");
  CHECK(sent(SyncDataCommand()) == " Etag Datas={\"a\":\"1\",\"b\":\"2\"}");
  CHECK(sent(SyncDailyCommand()) == " Etag DailyRewardProfile");
  CHECK(sent(SyncCarnivalCommand()) == " Etag CarnivalQuest");
  player.profile.datas.Clear();
  CHECK(BodyOf<SyncRpgCommand>(player.profile)["RpgDatas"].Size() == 0);
}

TEST_CASE("differences are taken from what the backend confirmed last") {
  SyncedPlayer player;
  VnUserProfile& profile = player.profile;
  const int first = profile.currencies[0].currencyId, second = profile.currencies[1].currencyId;
  auto changes = [&] { return Changes(BodyOf<SyncDiffPlayerAssetCommand>(profile)["Currencies"], "CurrencyId"); };
  CHECK(changes() == "");
  profile.currencies[0].amount++;
  profile.currencies.erase(profile.currencies.begin() + 1);
  profile.currencies.push_back({{}, 9000, 1});
  const std::string changed = "+9000*" + std::to_string(first) + "-" + std::to_string(second);
  CHECK(changes() == changed);

  SyncDiffPlayerAssetCommand command(profile);
  profile.currencies.back().amount = 2;  // while it is under way
  CHECK(command.OnCompleteSync());
  CHECK(changes() == "*9000");
  CHECK(Changes(BodyOf<SyncPlayerHeroesV2Command>(profile)["Heroes"], "HeroId") == "");
}

TEST_CASE("every list that goes as a difference has its own baseline") {
  SyncedPlayer player;
  VnUserProfile& profile = player.profile;
  profile.chests[0].amount++;
  profile.heroes[0].level++;
  profile.gears[0].level++;
  profile.relics[0].level++;
  profile.traningHeroes[0].heroId = 99;
  profile.dailyRewardProfile.listPlayerQuestItem[0].currentValue++;
  profile.carnivalQuest.listPackBuyed[0].purchaseCount++;
  profile.datas = {{"rpg_player_data", "next run"}, {"a", "1"}, {"b", "3"}, {"c", "4"}};

  auto changed = [](const Value& list) {
    return list["UpdateValues"].Size() == 1 && list["InsertValues"].Size() + list["DeleteValues"].Size() == 0;
  };
  CHECK(changed(BodyOf<SyncDiffPlayerAssetCommand>(profile)["Chests"]));
  CHECK(changed(BodyOf<SyncPlayerHeroesV2Command>(profile)["Heroes"]));
  CHECK(changed(BodyOf<SyncPlayerHeroesV2Command>(profile)["Gears"]));
  CHECK(changed(BodyOf<SyncRelicCommand>(profile)["Relics"]));
  CHECK(changed(BodyOf<SyncTraningCommand>(profile)["TrainingHeroes"]));
  CHECK(changed(BodyOf<SyncDailyV2Command>(profile)["DailyRewardProfile"]["listPlayerQuestItem"]));
  CHECK(changed(BodyOf<SyncCarnivalV2Command>(profile)["CarnivalQuest"]["listPackBuyed"]));
  CHECK(WriteJson(BodyOf<SyncDiffDataCommand>(profile)["Datas"]) == R"({"b":"3","c":"4"})");

  SyncRelicCommand(profile).OnCompleteSync();
  CHECK(!changed(BodyOf<SyncRelicCommand>(profile)["Relics"]));
  CHECK(changed(BodyOf<SyncTraningCommand>(profile)["TrainingHeroes"]));
}

TEST_CASE("what may have arrived is told again, even when it changed back") {
  SyncedPlayer player;
  VnUserProfile& profile = player.profile;
  const VnUserProfile before = profile;
  const std::string kept = std::to_string(profile.gears[0].id), lost = std::to_string(profile.gears[1].id);
  profile.gears[0].level++;
  profile.gears.erase(profile.gears.begin() + 1);
  profile.gears.emplace_back().id = 9000;
  profile.datas["a"] = "5";
  SyncPlayerHeroesV2Command(profile).OnFailedSync();
  SyncDiffDataCommand(profile).OnFailedSync();
  profile = before;
  SyncPlayerHeroesV2Command again(profile);
  CHECK(Changes(ParseJson(ToJson(again))["Gears"], "Id") == "*" + kept + "*" + lost + "-9000");
  CHECK(WriteJson(BodyOf<SyncDiffDataCommand>(profile)["Datas"]) == R"({"a":"1"})");

  again.OnFailedSync();  // and again, until it is known
  SyncPlayerHeroesV2Command third(profile);
  CHECK(Changes(ParseJson(ToJson(third))["Gears"], "Id") == "*" + kept + "*" + lost + "-9000");
  CHECK(third.OnCompleteSync());
  CHECK(Changes(BodyOf<SyncPlayerHeroesV2Command>(profile)["Gears"], "Id") == "");
}

TEST_CASE("an answer says nothing about a profile that came meanwhile") {
  SyncedPlayer player;
  player.profile.relics[0].level++;
  SyncRelicCommand command(player.profile);
  SetLastStates(VnUserProfile());
  CHECK(!command.OnCompleteSync());
  CHECK(SyncRelicCommand::lastState->get()->relics.empty());
}

TEST_CASE("without the backend's profile there are no differences, but all small values") {
  TestLoop loop;
  CHECK_THROWS(SyncRelicCommand(VnUserProfile()));
  VnUserProfile profile;
  profile.datas["a"] = "1";
  CHECK(SyncDiffDataCommand(profile).datas.Size() == 1);
}
