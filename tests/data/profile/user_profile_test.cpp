/*
 * Follows a player's profile from its defaults through copying, campaign progress, worn gear,
 * gacha counts, defence rounds and idle rewards. Tests that touch progress get their profile from
 * a `TestCampaign`, whose numbers are the stages of each chapter, because indices run through all
 * chapters. Changes are made through the profile's own methods, which also set the etag when
 * something really changed.
 */
#include "game/data/profile/user_profile.h"

#include "engine/data/json.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/defence/defender_data.h"
#include "tests/data/filled.h"
#include "tests/data/tables/test_campaign.h"

using namespace Varnholt;
using Qov::ProfileSyncTag;

TEST_CASE("a new profile is that of somebody who has just arrived") {
  const Value profile = ParseJson(ToJson(VnUserProfile()));
  for (const auto& [name, value] : profile.Entries()) {
    INFO(name);
    const bool countsFromOne = name == "CastleLevel" || name == "DefenderRound" || name == "DefenderTowerLevel" ||
                               name == "CurrentTowerBossRound" || name == "CurrentTowerBossLevel";
    // The bool is compared as a number: the five names above must hold 1, and every other number
    // at the top level 0.
    if (value.IsNumber()) CHECK(value.Integer() == countsFromOne);
    if (value.IsList()) CHECK(value.Size() == 0);
  }
  for (const char* name : {"NickName", "Star", "TimeGetStamina", "Team", "Etag"}) {
    INFO(name);
    // `Find` comes first so that a key that was left out can't pass for one written as null.
    REQUIRE(profile.Find(name));
    CHECK(profile[name].IsNull());
  }
  // The loop above sees only the top level, so defaults inside nested records are named one by
  // one.
  CHECK(profile["DailyRewardProfile"]["dayInit"].Integer() == -1);
  CHECK(profile["DailyRewardProfile"]["DateClaimDailyReward"].Integer() == -1);
  CHECK(profile["CarnivalQuest"]["dayInit"].Integer() == -1);
  CHECK(profile["TrainingHeroData"]["slot3"]["timeStartTraining"].Text() == "0001-01-01T00:00:00");
}

TEST_CASE("a baseline stays as it was while the profile changes in every part") {
  VnUserProfile profile = Filled<VnUserProfile>();
  const VnUserProfile baseline = profile.Clone();
  CHECK(Equal(profile, baseline));
  int count = 1000;
  // Filling again, counting from 1000, has to give each field a value other than the first filling
  // did; the loop below fails for a field that stayed the same.
  Fill(TypeOf<VnUserProfile>(), &profile, count);
  for (const Field& field : TypeOf<VnUserProfile>().fields) {
    INFO(field.name);
    CHECK(!Equal(*field.type, field.In(&profile), field.In(&baseline)));
  }
  // If `Clone` shared a nested list or record with the profile, the second filling would show up
  // here. It relies on `Filled` giving the same values at each call.
  CHECK(Equal(baseline, Filled<VnUserProfile>()));
}

TEST_CASE("a walk through the campaign") {
  TestLoop loop;
  TestCampaign campaign{5, 5, 3};
  VnUserProfile& profile = campaign.Profile();
  // The completed stage is the one before the highest, so at the very first stage there is none
  // and the index is -1.
  CHECK(profile.CompleteRpgIndex().index == -1);

  profile.UpdateCurrentRpg(1, 4);
  CHECK(profile.HighestRpgIndex().ToString() == "1.4");
  CHECK(profile.TouchedRpgIndex().ToString() == "1.4");
  profile.UpdateRpg(2, 0);
  CHECK(profile.HighestRpgIndex().ToString() == "2.0");
  // Chapters 0 and 1 have five stages each, so 2.0 is 5 + 5 + 0 = 10, and the stage before it is
  // 1.4 with index 9.
  CHECK(profile.HighestRpgIndex().index == 10);
  CHECK(profile.CompleteRpgIndex().ToString() == "1.4");
  CHECK(profile.adventureMedal == 10);
  // The text counts chapters from one but shows the level as stored.
  CHECK(profile.GetCurrentRpgString() == "3-0");

  profile.UpdateCurrentRpg(0, 2);  // an old stage again
  CHECK(profile.currentRpgLevel == 0);
  CHECK(profile.HighestRpgIndex().index == 10);
  // `UpdateRpg` raised the highest stage to 10 but not the touched one, which still stands at 1.4.
  // Going back to 0.2 lowers neither.
  CHECK(profile.TouchedRpgIndex().index == 9);
  profile.UpdateMaxPlayerRound(0, 2);
  // A lower round after a higher one is ignored.
  profile.UpdateMaxPlayerRound(0, 1);
  CHECK(profile.MaxClaimRpgIndex().ToString() == "0.2");
  profile.UpdateRpg(1, 0);  // goes on at the highest stage, wherever it was
  CHECK(profile.currentRpgLevel == 2);

  CHECK(CacheGameConfigs::Get().OldAdvRpgIndex().ToString() == "1.3");  // where this run's progress began
  // Unlike the updates, `SetRpg` may move the highest stage back, from 10 to 3. The medals already
  // earned stay.
  profile.SetRpg(0, 3);
  CHECK(profile.HighestRpgIndex().index == 3);
  CHECK(profile.adventureMedal == 10);
}

TEST_CASE("a touched stage that can't be read is the highest one, and the next stage replaces it") {
  ExpectError("TouchedRpgLevel can't be read");
  TestLoop loop;
  TestCampaign campaign{5, 5, 3};
  VnUserProfile& profile = campaign.Profile();
  profile.rpgLevel = 1;
  // JSON cut off in the middle. Reading falls back to the highest stage, 1.0 here, and reports the
  // error expected above.
  profile.datas["TouchedRpgLevel"] = "{\"chapter\":";
  CHECK(profile.TouchedRpgIndex().ToString() == "1.0");
  profile.UpdateTouchedRpg(1, 1);
  CHECK(profile.TouchedRpgIndex().ToString() == "1.1");
}

TEST_CASE("only what changes a run asks to be saved") {
  TestLoop loop;
  TestCampaign campaign{5, 5, 3};
  VnUserProfile& profile = campaign.Profile();
  // Clears the etag, makes the change and tells whether the change set it again.
  auto marks = [&](auto&& change) {
    profile.etag = {};
    change();
    return profile.etag.has_value();
  };
  CHECK(marks([&] { profile.UpdateCurrentRpg(0, 2); }));
  // The level is already 2 from the call before, so nothing changes and nothing is marked.
  CHECK(!marks([&] { profile.UpdateCurrentRpg(2); }));
  CHECK(marks([&] { profile.UpdateCurrentRpg(1); }));
  // The level comes first and the round second.
  CHECK(marks([&] { profile.UpdateCurrentTower(3, 2); }));
  CHECK(profile.currentTowerBossLevel == 3);
  CHECK(campaign.app.SyncTags().Contains(ProfileSyncTag::Rpg));
}

TEST_CASE("a gear is worn by one hero at a time") {
  VnUserProfile profile;
  // The heroes are made before references to them are taken; resizing later could leave those
  // dangling.
  profile.heroes.resize(2);
  PlayerHeroViewModel &arthur = profile.heroes[0], &lunar = profile.heroes[1];
  arthur.heroId = 1, lunar.heroId = 2;
  profile.HandleGearOwnerChanged(7, 1, GearType::Weapon);
  profile.HandleGearOwnerChanged(8, 1, GearType::Boot);
  arthur.mountGearId = 9;
  CHECK(profile.GetCharacterGears() == std::vector<CharacterGear>{{1, 7}, {1, 8}, {1, 9}});
  // Giving gear 7 to Lunar also takes it off Arthur.
  profile.HandleGearOwnerChanged(7, 2, GearType::Weapon);
  CHECK(profile.GetCharacterGears() == std::vector<CharacterGear>{{1, 8}, {1, 9}, {2, 7}});
  // Hero 99 doesn't exist, so 7 leaves Lunar and ends up with no one. `All` names no slot, and
  // there the call leaves 8 where it was.
  profile.HandleGearOwnerChanged(7, 99, GearType::Weapon);  // nobody's
  profile.HandleGearOwnerChanged(8, 2, GearType::All);      // no slot
  CHECK(profile.GetCharacterGears() == std::vector<CharacterGear>{{1, 8}, {1, 9}});
}

TEST_CASE("opened gacha boxes are counted by box") {
  VnUserProfile profile;
  profile.SetOpenGachaCount(4, 2);
  // The count replaces the earlier one: 2 and then 3 gives 3, not 5, in the same record.
  profile.SetOpenGachaCount(4, 3);
  profile.SetOpenGachaCount(5, 1);
  REQUIRE(profile.gachaBoxes.size() == 2);
  CHECK(profile.gachaBoxes[0].openCount == 3);
}

TEST_CASE("the defence round shown is one that exists") {
  TestLoop loop;
  TestCampaign campaign{5};
  // Rounds count from one, so with 20 entries round 20 is the last and 21 is brought back to it.
  ServiceContainer::instance->defenderData->defenderRoundDatas.resize(20);
  campaign.Profile().defenderRound = 7;
  CHECK(campaign.Profile().ClampDefenderRound() == 7);
  campaign.Profile().defenderRound = 21;
  CHECK(campaign.Profile().ClampDefenderRound() == 20);
}

TEST_CASE("idle rewards are collected in the player's time and kept in UTC") {
  PlayerDailyReward daily;
  CHECK(!daily.LocalLatestReceiveAfkCollect());
  const DateTime now = DateTime::Now();
  daily.SetLocalLatestReceiveAfkCollect(now);
  daily.SetLocalLatestUseAdsToAfkCollect(now);
  // The stored field is in UTC, and the `Local` methods convert on the way in and out. Code that
  // writes the field directly has to convert by itself.
  CHECK(daily.latestReceiveAfkCollect == now.ToUtc());
  CHECK(daily.latestReceiveAfkCollect->GetKind() == DateTime::Kind::Utc);
  CHECK(daily.LocalLatestUseAdsToAfkCollect() == now);
}
