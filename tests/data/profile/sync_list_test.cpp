/*
 * Pins down how two states of a player's records turn into inserts, updates and deletes. Which
 * fields count as identity and which as content is probed first, by reflection, because the diffs
 * tested afterwards are read in those terms. The larger daily and carnival syncs are then built
 * from a last and a current state, and a list that records its own edits is checked on its own.
 */
#include "game/data/profile/sync_list.h"

#include <doctest/doctest.h>

#include "engine/data/json.h"
#include "game/data/profile/carnival_quest.h"
#include "game/data/profile/daily_reward.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/training_records.h"
#include "tests/data/filled.h"

using namespace Varnholt;

namespace {

/// The fields of which a single change makes the answer no.
template <class T>
std::string Decisive(bool (T::*isSame)(const T&) const) {
  // Two default records differ in just one field at a time, and the field's name is kept when
  // `isSame` says no. The names come out in the order of `TypeOf<T>().fields`, so reordering a
  // type's fields changes the expected texts below, even if the comparison stays the same.
  std::string fields;
  int count = 0;
  for (const Field& field : TypeOf<T>().fields) {
    // Both are made anew for each field. Otherwise the first decisive field would keep the answer
    // at no for those after it.
    T before, after;
    Fill(*field.type, field.In(&after), count);
    if (!(after.*isSame)(before)) fields += (fields.empty() ? "" : " ") + field.name;
  }
  return fields;
}

template <class T>
std::string Ids(const SyncListDto<T>& changes, int T::* id) {
  // Inserts come first, then updates, then deletes, whatever order the edits were made in. The key
  // is a pointer to a member because the record types name theirs differently.
  std::string text;
  for (const T& record : changes.insertValues) text += "+" + std::to_string(record.*id);
  for (const T& record : changes.updateValues) text += "*" + std::to_string(record.*id);
  for (const T& record : changes.deleteValues) text += "-" + std::to_string(record.*id);
  return text;
}

}  // namespace

TEST_CASE("what makes two records the same thing, and what a sync must notice") {
  CHECK(Decisive(&PlayerCurrencyViewModel::IsSameEntity) == "currencyId");
  CHECK(Decisive(&PlayerCurrencyViewModel::Equals) == "currencyId amount");
  CHECK(Decisive(&PlayerChestBoxViewModel::IsSameEntity) == "chestId");
  CHECK(Decisive(&PlayerChestBoxViewModel::Equals) == "chestId amount");
  CHECK(Decisive(&PlayerGachaBoxViewModel::IsSameEntity) == "gachaBoxId");
  CHECK(Decisive(&PlayerGachaBoxViewModel::Equals) == "gachaBoxId openCount");
  CHECK(Decisive(&PlayerGearViewModel::IsSameEntity) == "id");
  CHECK(Decisive(&PlayerGearViewModel::Equals) == "id level mergeRarity rarity LB awakening");
  CHECK(Decisive(&PlayerHeroViewModel::IsSameEntity) == "heroId");
  CHECK(Decisive(&PlayerHeroViewModel::Equals) ==
        "star rarity LB awakening level heroId storyClaimed weaponGearId armorGearId helmetGearId bootGearId petGearId "
        "mountGearId");
  CHECK(Decisive(&PlayerRelicDto::IsSameEntity) == "relicId");
  CHECK(Decisive(&PlayerRelicDto::Equals) == "relicId level");
  CHECK(Decisive(&PlayerQuestItem::IsSameEntity) == "id");
  CHECK(Decisive(&PlayerQuestItem::Equals) == "id questId currentValue hasClaim diff");
  CHECK(Decisive(&PlayerQuestCarnivalItem::IsSameEntity) == "questCarnivalId");
  CHECK(Decisive(&PlayerQuestCarnivalItem::Equals) == "questCarnivalId hasClaim");
  CHECK(Decisive(&PlayerQuestCarnivalProgress::IsSameEntity) == "questCarnivalType");
  CHECK(Decisive(&PlayerQuestCarnivalProgress::Equals) == "questCarnivalType currentValue");
  CHECK(Decisive(&PlayerCarnivalPackBuyedDto::IsSameEntity) == "id");
  // Here the key isn't part of `Equals`: two packs with different ids and the same count are
  // equal. So `Equals` only tells something about records that `IsSameEntity` has already paired.
  CHECK(Decisive(&PlayerCarnivalPackBuyedDto::Equals) == "purchaseCount");
  CHECK(Decisive(&PlayerTrainingHeroDto::IsSameEntity) == "slotId");
  CHECK(Decisive(&PlayerTrainingHeroDto::Equals) == "slotId heroId startedAt unlocked");
}

TEST_CASE("a sync sends what was added, changed and removed") {
  const std::vector<PlayerCurrencyViewModel> last = {{{}, 1, 100}, {{}, 2, 5}, {{}, 3, 7}};
  std::vector<PlayerCurrencyViewModel> current = last;
  CHECK(SyncListDto(last, current).IsEmpty());
  current[1].amount = 6;
  CHECK(Ids(SyncListDto(last, current), &PlayerCurrencyViewModel::currencyId) == "*2");
  current.erase(current.begin());
  current.push_back({{}, 4, 1});
  // `current` now holds 2 with amount 6, 3 with 7 and 4 with 1. Against `last`, 4 is new, 2 went
  // from 5 to 6 and 1 is gone; 3 is unchanged and must not appear.
  CHECK(Ids(SyncListDto(last, current), &PlayerCurrencyViewModel::currencyId) == "+4*2-1");
}

TEST_CASE("the daily sync carries all values, and of the quests only changes") {
  const auto last = Filled<PlayerDailyReward>();
  PlayerDailyReward current = last;
  // Flipping works whatever value `Filled` gave, so the quest surely differs from the one in
  // `last`.
  current.listPlayerQuestItem[0].hasClaim ^= true;
  // `Reset` has to leave the quest's id alone: the test counts this as the second update, while a
  // changed id would show up as a delete and an insert.
  current.listPlayerQuestItem[1].Reset();
  current.listPlayerQuestItem.push_back({99, 1});
  current.passTutAdvBase = 5, current.passTutAdv = 6;
  const SyncDiffPlayerDailyReward sync(last, current, {});
  CHECK(sync.listPlayerQuestItem.insertValues.size() == 1);
  CHECK(sync.listPlayerQuestItem.updateValues.size() == 2);
  CHECK(sync.listPlayerQuestItem.deleteValues.empty());
  for (const Field& field : TypeOf<PlayerDailyReward>().fields) {
    INFO(field.name);
    const Field* sent = TypeOf<SyncDiffPlayerDailyReward>().FindField(field.name);
    // A field added to the daily reward but forgotten in the sync ends the test here, before
    // `sent` is dereferenced.
    REQUIRE(sent);
    CHECK(sent->jsonName == field.jsonName);
    // The quest list is left out because the sync holds a diff there, not the list itself.
    if (field.name != "listPlayerQuestItem") CHECK(Equal(*field.type, field.In(&current), sent->In(&sync)));
  }
}

TEST_CASE("the sync of the seven-day event") {
  PlayerCarnivalQuest last;
  last.IncreasePurchasePack(3);
  last.listPlayerQuestItem = {{1, false}, {2, false}};
  PlayerCarnivalQuest current = last;
  current.IncreasePurchasePack(3);
  current.IncreasePurchasePack(4);
  current.listPlayerQuestItem[1].hasClaim = true;
  current.listPlayerQuestProgress.push_back({DayCarnivalQuestType::Login, 1});
  current.listGiftClaim = {true};
  current.countingDay = 2;
  const SyncDiffPlayerCarnivalQuest sync(last, current, {});
  // Pack 3 was bought once before the baseline and once after, so it is an update with count 2.
  // Pack 4 has no earlier record and is an insert.
  CHECK(Ids(sync.listPackBuyed, &PlayerCarnivalPackBuyedDto::id) == "+4*3");
  CHECK(sync.listPackBuyed.updateValues[0].purchaseCount == 2);
  CHECK(Ids(sync.listPlayerQuestItem, &PlayerQuestCarnivalItem::questCarnivalId) == "*2");
  CHECK(sync.listPlayerQuestProgress.insertValues.size() == 1);
  CHECK(sync.listGiftClaim == std::vector{true});
  CHECK(sync.countingDay == 2);
  // Nothing set this one, so it carries its default.
  CHECK(sync.dayInit == -1);
}

TEST_CASE("a list remembers what was done to it") {
  SyncList<int> list({1, 2, 3});
  list.Add(4);
  list.Insert(0, 5);
  list.Set(1, 6);
  // `Remove` takes a value, not a place. The list is 5, 6, 2, 3, 4 by now; after 3 has gone, four
  // items are left, and a second call finds no 3 although place 3 exists.
  CHECK(list.Remove(3));
  CHECK(!list.Remove(3));
  CHECK(std::vector(list.begin(), list.end()) == std::vector{5, 6, 2, 4});
  // Inserts are noted in the order of the calls, 4 before 5, although 5 stands at the front of the
  // list.
  CHECK(list.GetSyncDto().insertItems == std::vector{4, 5});
  CHECK(list.GetSyncDto().updateItems == std::vector{6});
  list.Clear();
  CHECK(list.Count() == 0);
  // The removal of 3 is still remembered, and `Clear` adds the four remaining items in list order.
  // It also drops the noted inserts, so nothing is both added and removed.
  CHECK(list.GetSyncDto().removeItems == std::vector{3, 5, 6, 2, 4});
  CHECK(list.GetSyncDto().insertItems.empty());
}

TEST_CASE("rows go to a sheet under the names that its reader knows") {
  const SyncToSheetBaseDto<Value> rows{
      {}, "cards", "GameCards!A2:F3", {Value::List{"1", "Fire"}, Value::List{"2", "Ice"}}};
  // Comparing the whole text also fixes the order of the keys and rules out extra ones.
  CHECK(ToJson(rows) == R"({"GSheetId":"cards","Range":"GameCards!A2:F3","Values":[["1","Fire"],["2","Ice"]]})");
}
