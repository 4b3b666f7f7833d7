/*
 * Keeps the list of owned relics and turns it into one sum of bonuses, which other code reads
 * through RootData. Initialize takes the roll count and the levels from the profile. Roll draws a
 * card, or takes the one that was set as target, and hands it to UnlockRelic, which raises or adds
 * the entry and rebuilds the sum; SaveData then writes list and count back and asks the app to
 * sync. Prices, cards and the rebuild go through relicCardDB, so OnWake has to come before them.
 */
#include "game/roguelike/relics/relic_database.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/random/same_chance.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/profile/user_profile.h"
#include "game/roguelike/relics/relic_card_db.h"

namespace Varnholt {

void RelicDatabase::OnWake() {
  Singleton::OnWake();
  if (!relicCardDB) relicCardDB = NewAsset<RelicCardDB>();
}

const RelicRootData& RelicDatabase::RootData() {
  // Returned by reference, so the empty bonuses need a lifetime beyond this call.
  static const RelicRootData nothing;
  return Exists() ? Instance()->rootData : nothing;
}

void RelicDatabase::Initialize(const VnUserProfile& profile) {
  numRolled = profile.relicRoll;
  customTargetCard = nullptr;
  unlockedRelics.clear();
  for (const PlayerRelicDto& relic : profile.relics) unlockedRelics.push_back({relic.relicId, relic.level});
  RebuildRelicRootData();
}

void RelicDatabase::RebuildRelicRootData() {
  // Starts from zero each time, or the cards would count on top of their earlier visit. An id
  // without a card adds nothing but stays owned.
  rootData.Reset();
  for (const auto& [id, level] : unlockedRelics)
    if (const BaseRelicCard* card = GetCardConfig(id)) card->OnVisit(rootData, level);
}

const RelicUnlockedData* RelicDatabase::GetRelicData(int id) const {
  auto owned = std::ranges::find(unlockedRelics, id, &RelicUnlockedData::id);
  return owned == unlockedRelics.end() ? nullptr : &*owned;
}

int RelicDatabase::GetRelicUnlockedLevel(int id) const {
  const RelicUnlockedData* owned = GetRelicData(id);
  return owned ? owned->level : 0;
}

const BaseRelicCard* RelicDatabase::GetCardConfig(int id) const { return relicCardDB->GetCardConfig(id); }
int RelicDatabase::GetRollPrice() const { return relicCardDB->GetRollPrice(numRolled); }

/// The next one is the same on each phone of the player.
const RelicUnlockedData* RelicDatabase::Roll() {
  // The name holds numRolled, so this has to come before the count goes up.
  const SameChance chance(Qov::NamedGains::ChanceOf("relic " + std::to_string(numRolled)));
  const BaseRelicCard* card = customTargetCard ? customTargetCard.Get() : relicCardDB->DrawRelicCard();
  // Leaves before anything changes: the count stays, and with it the price of the next roll.
  if (!card) return nullptr;
  customTargetCard = nullptr;
  ++numRolled;
  UnlockRelic(card->id);
  SaveData();
  return GetRelicData(card->id);
}

void RelicDatabase::UnlockRelic(int id) {
  Log(Format("Unlocking relic: {0}", {id}));
  EventDispatcher::PostEvent(EventID::OpenRelic, this);
  if (auto owned = std::ranges::find(unlockedRelics, id, &RelicUnlockedData::id); owned != unlockedRelics.end()) {
    ++owned->level;
    Qov::ServerLogIngression::EnqueueLog("Update", "LevelUpRelic", "Hero", {{"RelicId", id}, {"level", owned->level}});
  } else {
    unlockedRelics.push_back({id, 1});
    Qov::ServerLogIngression::EnqueueLog("Update", "UnlockRelic", "Hero", {{"RelicId", id}});
  }
  RebuildRelicRootData();
}

void RelicDatabase::UnlockAllRelic() { relicCardDB->UnlockAllRelicCard(); }

void RelicDatabase::SaveData() const {
  Qov::QovApp& app = Qov::QovApp::Instance();
  if (!app.profile) return;
  app.profile->relicRoll = numRolled;
  std::vector<PlayerRelicDto>& saved = app.profile->relics;
  // Merges by id: known entries get the new level, missing ones are appended, and none is removed.
  for (const auto& [id, level] : unlockedRelics) {
    auto found = std::ranges::find(saved, id, &PlayerRelicDto::relicId);
    PlayerRelicDto& entry = found == saved.end() ? saved.emplace_back() : *found;
    entry.relicId = id;
    entry.level = level;
  }
  app.MarkProfileChange(Qov::ProfileSyncTag::Relic, true);
  app.SyncChangedData();
}

}  // namespace Varnholt
