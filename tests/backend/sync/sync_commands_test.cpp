/*
 * Checks what the commands that bring a profile to the backend carry: whole parts by name, and
 * lists as differences from a baseline. A SyncedPlayer starts with baselines equal to its profile;
 * a test changes the profile, and Body() builds a command against the baseline of one tag and
 * reads back its JSON. Tell() stands for a change that was sent without an answer, Confirm() for
 * one that is known to have arrived. Both take the profile as it is at the call, so changes have
 * to come first. Small helpers turn the bodies into short text to compare.
 */
#include "game/backend/sync/sync_commands.h"

#include "engine/data/json.h"
#include "tests/data/filled.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

/// Members that are those of the profile are named; others are shown with what they hold.
std::string Members(const Value& sent, const VnUserProfile& profile) {
  // Values are compared as written JSON. One that is shown is thus missing in the profile under
  // that name or differs there, such as RpgDatas, which holds just one entry of the profile's
  // datas.
  const Value document = ParseJson(ToJson(profile));
  std::string text;
  for (const auto& [name, value] : sent.Entries())
    text += " " + name + (WriteJson(document[name]) == WriteJson(value) ? "" : "=" + WriteJson(value));
  return text;
}

struct SyncedPlayer {
  SyncedPlayer() {
    // Has to come before the baselines are taken, or these entries would already count as changes.
    // The first one travels with the Rpg part and is left out of the Data part, which the tests
    // below rely on.
    profile.datas = {{"rpg_player_data", "run"}, {"a", "1"}, {"b", "2"}};
    baselines = Baselines(profile);
  }
  template <class Command>
  Value Body(ProfileSyncTag tag = ProfileSyncTag::None) {
    return ParseJson(ToJson(CommandFor<Command>(profile, baselines[tag])));
  }
  void Tell(ProfileSyncTag tag) { baselines.Tell(tag, profile); }
  // Telling gives the state a number, and confirming that number makes the state the one that
  // later differences start from.
  void Confirm(ProfileSyncTag tag) { baselines[tag].Confirm(baselines.Tell(tag, profile).number); }

  Baselines baselines;
  TestLoop loop;
  VnUserProfile profile = Filled<VnUserProfile>();
};

/// "+1" was inserted, "*1" updated, "-1" deleted.
std::string Changes(const Value& list, const std::string& key) {
  std::string text;
  // The order is fixed, so an expected text names inserts first, then updates, then deletes:
  // "+9000*1-2" if 1 was changed and 2 removed.
  for (auto [sign, name] : {std::pair("+", "InsertValues"), {"*", "UpdateValues"}, {"-", "DeleteValues"}})
    for (const Value& record : list[name].Items()) text += sign + std::to_string(record[key].Integer());
  return text;
}

}  // namespace

TEST_CASE("whole parts carry the profile's values under their names") {
  SyncedPlayer player;
  auto sent = [&]<class Command>(Command) { return Members(player.Body<Command>(), player.profile); };
  CHECK(sent(SyncBaseProfileCommand()) ==
        " Etag AvatarId ThemeId TitleId=1 FrameId=1 CountryId=1 NickName DayOpenApp PurchaseProfile TimeGetStamina");
  CHECK(sent(SyncPlayerAssetCommand()) == " Etag Currencies ThemeIds Chests GachaBoxes Gains");
  CHECK(sent(SyncPlayerMapCommand()) ==
        " Etag ModuleDatas BridgePositions TreePositions MapType CastleLevel Buildings");
  CHECK(sent(SyncPlayerHeroesCommand()) == " Etag Heroes Team Gears GearUses AttackPower=0");
  CHECK(sent(SyncAdventureLogCommand()) == " Etag AdventureMedal ClaimedAdventureProgressionLevels");
  CHECK(sent(SyncRpgCommand()) ==
        " Etag RpgLevel RpgRound CurrentRpgLevel CurrentRpgRound MaxClaimRewardRpgLevel MaxClaimRewardRpgRound "
        "DefenderRound DefenderTowerLevel CoinTowerLevel SoulTowerLevel CurrentTowerBossRound CurrentTowerBossLevel "
        "RpgDatas={\"rpg_player_data\":\"run\"}");
  CHECK(sent(SyncDataCommand()) == " Etag Datas={\"a\":\"1\",\"b\":\"2\"}");
  CHECK(sent(SyncDailyCommand()) == " Etag DailyRewardProfile");
  CHECK(sent(SyncCarnivalCommand()) == " Etag CarnivalQuest");
  player.profile.datas.Clear();
  CHECK(player.Body<SyncRpgCommand>()["RpgDatas"].Size() == 0);
}

TEST_CASE("differences are taken from what the backend confirmed last") {
  SyncedPlayer player;
  VnUserProfile& profile = player.profile;
  const int first = profile.currencies[0].currencyId, second = profile.currencies[1].currencyId;
  auto changes = [&] {
    return Changes(player.Body<SyncDiffPlayerAssetCommand>(ProfileSyncTag::Assets)["Currencies"], "CurrencyId");
  };
  CHECK(changes() == "");
  profile.currencies[0].amount++;
  profile.currencies.erase(profile.currencies.begin() + 1);
  profile.currencies.push_back({{}, 9000, 1});
  const std::string changed = "+9000*" + std::to_string(first) + "-" + std::to_string(second);
  CHECK(changes() == changed);

  // From here on the backend is known to have 9000, so another amount is an update where it was an
  // insert before.
  player.Confirm(ProfileSyncTag::Assets);
  profile.currencies.back().amount = 2;
  CHECK(changes() == "*9000");
  CHECK(Changes(player.Body<SyncPlayerHeroesV2Command>(ProfileSyncTag::Heroes)["Heroes"], "HeroId") == "");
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
  // Of the four entries two are due: b went from 2 to 3 and c is new. a is as it was, and the run
  // belongs to another command although it changed.
  profile.datas = {{"rpg_player_data", "next run"}, {"a", "1"}, {"b", "3"}, {"c", "4"}};

  auto changed = [](const Value& list) {
    return list["UpdateValues"].Size() == 1 && list["InsertValues"].Size() + list["DeleteValues"].Size() == 0;
  };
  CHECK(changed(player.Body<SyncDiffPlayerAssetCommand>(ProfileSyncTag::Assets)["Chests"]));
  CHECK(changed(player.Body<SyncPlayerHeroesV2Command>(ProfileSyncTag::Heroes)["Heroes"]));
  CHECK(changed(player.Body<SyncPlayerHeroesV2Command>(ProfileSyncTag::Heroes)["Gears"]));
  CHECK(changed(player.Body<SyncRelicCommand>(ProfileSyncTag::Relic)["Relics"]));
  CHECK(changed(player.Body<SyncTraningCommand>(ProfileSyncTag::Traning)["TrainingHeroes"]));
  CHECK(changed(player.Body<SyncDailyV2Command>(ProfileSyncTag::Daily)["DailyRewardProfile"]["listPlayerQuestItem"]));
  CHECK(changed(player.Body<SyncCarnivalV2Command>(ProfileSyncTag::Carnival)["CarnivalQuest"]["listPackBuyed"]));
  CHECK(WriteJson(player.Body<SyncDiffDataCommand>(ProfileSyncTag::Data)["Datas"]) == R"({"b":"3","c":"4"})");

  // Confirming one tag must leave the others as they were: the relic is settled, the training
  // still has to go.
  player.Confirm(ProfileSyncTag::Relic);
  CHECK(!changed(player.Body<SyncRelicCommand>(ProfileSyncTag::Relic)["Relics"]));
  CHECK(changed(player.Body<SyncTraningCommand>(ProfileSyncTag::Traning)["TrainingHeroes"]));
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
  player.Tell(ProfileSyncTag::Heroes);
  player.Tell(ProfileSyncTag::Data);
  // The profile is back to what was confirmed, but the backend may have either state. So the gear
  // with the other level and the one that was removed go as updates, and 9000, which may have
  // arrived, as a delete. A plain comparison with the baseline would find nothing and leave the
  // backend with the wrong state.
  profile = before;
  auto changes = [&] { return Changes(player.Body<SyncPlayerHeroesV2Command>(ProfileSyncTag::Heroes)["Gears"], "Id"); };
  CHECK(changes() == "*" + kept + "*" + lost + "-9000");
  CHECK(WriteJson(player.Body<SyncDiffDataCommand>(ProfileSyncTag::Data)["Datas"]) == R"({"a":"1"})");

  player.Tell(ProfileSyncTag::Heroes);  // and again, until it is known
  CHECK(changes() == "*" + kept + "*" + lost + "-9000");
  player.Confirm(ProfileSyncTag::Heroes);
  CHECK(changes() == "");
}

TEST_CASE("a part holds whatever its command carries") {
  SyncedPlayer player;
  auto check = [&]<class Command>(Command, ProfileSyncTag tag) {
    // Replays the whole profile onto an empty one as if nothing had been sent, cuts out the part
    // of one tag and builds the command from it. It must equal the command built from the full
    // profile. A member that the command carries but the replay or the part leaves out shows up
    // here as a difference.
    VnUserProfile replayed;
    const Baselines empty(replayed);
    ReplayUnsent(replayed, player.profile, empty.Keep(player.profile).unsent);
    replayed.heroes = player.profile.heroes, replayed.gears = player.profile.gears;  // new ones come by the merge
    replayed.relics = player.profile.relics, replayed.traningHeroes = player.profile.traningHeroes;
    const Baseline nothing = Baselines(empty)[tag];
    VnUserProfile part = *PartOf(replayed, tag);
    // Set by hand, so that the etag can't be what makes the two differ.
    part.etag = player.profile.etag;
    CHECK(ToJson(CommandFor<Command>(part, nothing)) == ToJson(CommandFor<Command>(player.profile, nothing)));
  };
  check(SyncBaseProfileCommand(), ProfileSyncTag::Profile);
  check(SyncDiffPlayerAssetCommand(), ProfileSyncTag::Assets);
  check(SyncPlayerMapCommand(), ProfileSyncTag::Map);
  check(SyncPlayerHeroesV2Command(), ProfileSyncTag::Heroes);
  check(SyncAdventureLogCommand(), ProfileSyncTag::AdventureLog);
  check(SyncRpgCommand(), ProfileSyncTag::Rpg);
  check(SyncDiffDataCommand(), ProfileSyncTag::Data);
  check(SyncDailyV2Command(), ProfileSyncTag::Daily);
  check(SyncCarnivalV2Command(), ProfileSyncTag::Carnival);
  check(SyncRelicCommand(), ProfileSyncTag::Relic);
  check(SyncTraningCommand(), ProfileSyncTag::Traning);
}
