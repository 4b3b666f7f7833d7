// What the blacksmith makes of gear.
#include "engine/base/log.h"
#include "engine/data/value.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/gear_uses.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/chest_data_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/gear_merging.h"

namespace Varnholt {

// Puts the comma before each id but the first: gear 7, 12 and 30 gives "7,12,30", and an empty
// list gives an empty string.
static std::string Ids(const GearList& gears) {
  std::string ids;
  for (const auto& gear : gears) ids += (ids.empty() ? "" : ",") + std::to_string(gear->uniqueID);
  return ids;
}

static PlayerGearUse UseOf(const GearData& gear) {
  return {.id = gear.uniqueID, .gearId = gear.id, .level = gear.level, .tier = gear.mergeRarity, .LB = gear.limitBreak};
}

// Writes one note per ingredient, so a merge that uses up two pieces leaves two notes with the
// same before and after. It has to run while `main` still holds its old tier and level, since the
// rise is read as the difference between `main` and `risen`.
static void NoteMerge(const GearData& main, const GearData& risen, const GearList& used) {
  for (const auto& gear : used) {
    PlayerGearUse use = UseOf(*gear);
    use.into = main.uniqueID;
    use.before = main.mergeRarity, use.after = risen.mergeRarity;
    use.levelBefore = main.level, use.levelAfter = risen.level;
    Qov::GearUses::Note(*Qov::QovApp::Instance().profile, use);
  }
}

static void NoteScrap(const GearData& gear, const std::vector<GameResource>& returns) {
  PlayerGearUse use = UseOf(gear);
  // Entries of the same id add up, so 5 and 3 of one resource are noted as 8. Zero and negative
  // amounts are skipped, just as in the payout of `ScrapGears`.
  for (const GameResource& part : returns)
    if (part.amount > 0) use.pay[part.id] += part.amount;
  Qov::GearUses::Note(*Qov::QovApp::Instance().profile, use);
}

static void ReportMerge(const GearData& risen, const GearList& used) {
  CoreAnalytic::SafeLogEvent(
      false, EventName::merge_result,
      {{EventParam::rarity_after_merge, GameRarityExtensions::ToDisplayName(risen.GearRarity())},
       {EventParam::merge_rarity, GameRarityExtensions::ToDisplayName(risen.mergeRarity)},
       {EventParam::ranking_after_merge, GameLimitBreakConfig::ToRarityRanking(risen.mergeRarity)}});
  Qov::ServerLogIngression::EnqueueLog(
      "Merge", "GearMerge", "Gear",
      {{"UpgradeGearId", risen.uniqueID}, {"Rarity", int(risen.mergeRarity)}, {"RemovedGearIds", Ids(used)}});
}

MergeGearResult GearManager::MergeGear(const std::shared_ptr<GearData>& baseGear,
                                       const std::shared_ptr<GearData>& slot1Gear,
                                       const std::shared_ptr<GearData>& slot2Gear, bool markSave) {
  // The arguments only serve to name the pieces: from here on the inventory's own objects count,
  // so a stale copy on a screen can't bring in an old level or tier. Only `slot2Gear` may be null.
  const std::shared_ptr<GearData> main = GetGearData(baseGear->uniqueID);
  GearList used{GetGearData(slot1Gear->uniqueID)};
  if (slot2Gear) used.push_back(GetGearData(slot2Gear->uniqueID));
  if (!main || std::ranges::find(used, nullptr) != used.end()) {
    Log("Gear that was to be merged is gone");
    return {};
  }
  if (const char* objection = GearMerging::Objection(*main, *used[0], used.size() > 1 ? used[1].get() : nullptr)) {
    LogError(objection);
    return {};
  }

  // The rise is tried on a copy, so the player's piece is unchanged if the profile refuses the
  // update. The formula can be dereferenced because `Objection` has already turned down gear
  // without one.
  const auto risen = std::make_shared<GearData>(*main);
  risen->mergeRarity = GearMerging::FormularFor(*main)->merge;
  // The highest level wins and levels don't add up: a main piece of level 5 with ingredients of 12
  // and 3 ends at 12.
  for (const auto& gear : used) risen->level = std::max(risen->level, gear->level);
  if (!Qov::QovApp::Instance().inventoryService.UpdateGearLocal({risen}, used, markSave)) {
    Log("Couldn't merge gear !");
    return {};
  }
  NoteMerge(*main, *risen, used);
  // The values are written into the existing object rather than replacing it by `risen`, so
  // whoever shares the pointer sees the new tier.
  main->level = risen->level;
  main->mergeRarity = risen->mergeRarity;
  // `used` still holds the pieces after they leave the inventory, which lets the report below read
  // their ids.
  for (const auto& gear : used) Drop(*gear);
  ReportMerge(*main, used);
  EventDispatcher::PostEvent(EventID::ChangeGear, this, GearType::All);
  EventDispatcher::PostEvent(EventID::UpdateGear, this, main->gearType);
  return {true, main};
}

bool GearManager::IsMergeable(int uniqueId) const {
  const std::shared_ptr<GearData> main = GetGearData(uniqueId);
  // The whole inventory can be passed, the piece itself included, because the search skips the
  // unique id of the main piece.
  return main && GearMerging::FindMerge(main, gearData);
}

bool GearManager::IsAnyAutoMerge() const {
  GearList bestFirst = gearData;  // what a piece takes up has to come after it, as in the blacksmith's list
  // Sorts a copy, so the inventory stays oldest first, and pieces of equal tier keep that order
  // among themselves.
  std::ranges::stable_sort(bestFirst, std::greater(), &GearData::mergeRarity);
  return !GearMerging::FindAutoMerges(bestFirst, 1).empty();
}

const std::vector<GameGearMergeFormular>& GearManager::MergeFormulars() {
  return CacheGameConfigs::Get().gearConfigs.mergeFomulars;
}

bool GearManager::ScrapGears(const GearList& gears, const ReturnsOf& returnsOf) {
  const std::string ids = Ids(gears);
  std::vector<std::vector<GameResource>> returns;
  for (const auto& gear : gears) returns.push_back(returnsOf(*gear));  // as long as the player has it
  if (!RemoveListGear(gears, "ScrapGear", "ScrapGear")) return false;
  std::vector<GameResource> resources;
  // `returns` was filled in the order of `gears`, so the same index pairs a piece with what it
  // brings. The sum over the pieces is handed out in one go below.
  for (size_t i = 0; i < gears.size(); ++i) {
    NoteScrap(*gears[i], returns[i]);
    for (const GameResource& part : returns[i])
      if (part.amount > 0) MergeReward(resources, part);
  }
  ChestDataManager::Instance()->HandleRewards(resources, "ScrapGear", "ScrapGear");
  Qov::ServerLogIngression::EnqueueLog("Update", "GearLimitBreak", "Hero", {{"GearIds", ids}});
  EventDispatcher::PostEvent(EventID::ChangeGear, this, GearType::All);
  return true;
}

}  // namespace Varnholt
