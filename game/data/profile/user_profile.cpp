/*
 * Moves the player's progress in campaign and towers, tracks who wears which gear, and turns the
 * profile into a document. Progress is held as pairs of level and round, and becomes an `RpgIndex`
 * through the campaign data where stages have to be counted. `HandeUpdateRpgLevel` only raises the
 * highest place, while `SetRpg` writes whatever it gets. Changes of progress are marked at
 * `QovApp` by tag; the gear and gacha methods mark nothing themselves.
 */
#include "game/data/profile/user_profile.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/defence/defender_data.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr const char* touchedKey = "TouchedRpgLevel";

void MarkRpg() { QovApp::Instance().MarkProfileChange(ProfileSyncTag::Rpg, true); }

template <class T>
Value JsonOf(const T& record) {
  return ToValue(TypeOf<T>(), &record);
}

void ReportChapter(int level) {
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty("current_chapter", level);
}

}  // namespace

// ---- the campaign

RpgIndex VnUserProfile::HighestRpgIndex() const { return RpgIndex::LoadIndex(rpgLevel, rpgRound); }
// The highest stage is the one not yet beaten, so the last completed one lies just before it:
// index 7 asks for 6, and index 0 for -1.
RpgIndex VnUserProfile::CompleteRpgIndex() const { return RpgIndex::LoadIndex(HighestRpgIndex().index - 1); }
RpgIndex VnUserProfile::MaxClaimRpgIndex() const {
  return RpgIndex::LoadIndex(maxClaimRewardRpgLevel, maxClaimRewardRpgRound);
}
// The default is worked out before the lookup, so this needs the campaign data even when a touched
// place is stored.
RpgIndex VnUserProfile::TouchedRpgIndex() const { return GetSerialize(touchedKey, HighestRpgIndex()); }

void VnUserProfile::RaiseAdventureMedal() {
  // Indices start at 0, so the index of the highest stage is also the number of stages behind it.
  // The medal never falls here, even after `SetRpg` has gone back.
  const int completed = HighestRpgIndex().index;
  if (completed <= adventureMedal) return;
  adventureMedal = completed;
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::AdventureLog, false);
}

void VnUserProfile::HandeUpdateRpgLevel(int level, int round) {
  CacheGameConfigs& cache = CacheGameConfigs::Get();
  // Comes before the comparison, so that even a call without progress can fill it.
  if (!cache.oldAdvRpgLevel) cache.oldAdvRpgLevel = level, cache.oldAdvRpgRound = round;
  // The level weighs more than the round: (3, 1) is beyond (2, 9). An equal place returns too,
  // without marking, which is why callers that change other fields mark for themselves.
  if (std::pair(level, round) <= std::pair(rpgLevel, rpgRound)) return;
  // Has to be asked before `rpgLevel` is overwritten below.
  if (level > rpgLevel) {
    ReportChapter(level);
    PlayerPrefsData::SetFirstTimePlayingChapter(true);
  }
  rpgLevel = level, rpgRound = round;
  RaiseAdventureMedal();
  MarkRpg();
}

void VnUserProfile::UpdateRpg(int level, int round) {
  HandeUpdateRpgLevel(level, round);
  // Takes the highest place, not the arguments: with (3, 2) reached, a call with (2, 5) puts the
  // player at (3, 2).
  currentRpgLevel = rpgLevel, currentRpgRound = rpgRound;
  MarkRpg();
}

void VnUserProfile::SetRpg(int level, int round) {
  rpgLevel = currentRpgLevel = level;
  rpgRound = currentRpgRound = round;
  RaiseAdventureMedal();
  ReportChapter(level);
  EventDispatcher::PostEvent(EventID::AddQuestPoint, nullptr, level);
  MarkRpg();
}

void VnUserProfile::UpdateCurrentRpg(int level, int round) {
  currentRpgLevel = level, currentRpgRound = round;
  // Must come before the highest place rises. With nothing stored, the touched place falls back to
  // the highest one, which would then already equal this place, and `SetSerialize` wouldn't be
  // called.
  UpdateTouchedRpg(level, round);
  HandeUpdateRpgLevel(level, round);
  MarkRpg();
}

void VnUserProfile::UpdateCurrentRpg(int round) {
  if (round != currentRpgRound) MarkRpg();
  currentRpgRound = round;
  HandeUpdateRpgLevel(currentRpgLevel, round);
}

void VnUserProfile::UpdateTouchedRpg(int level, int round) {
  RpgIndex position = RpgIndex::LoadIndex(level, round);
  if (TouchedRpgIndex().index < position.index) QovApp::Instance().SetSerialize(touchedKey, position, false);
}

void VnUserProfile::UpdateMaxPlayerRound(int level, int round) {
  // `auto` copies the pair, since `std::max` returns a reference to a temporary that is gone after
  // this line.
  auto furthest = std::max(std::pair(level, round), std::pair(maxClaimRewardRpgLevel, maxClaimRewardRpgRound));
  std::tie(maxClaimRewardRpgLevel, maxClaimRewardRpgRound) = furthest;
  UpdateTouchedRpg(maxClaimRewardRpgLevel, maxClaimRewardRpgRound);
}

int VnUserProfile::ClampDefenderRound() const {
  // Bounded only from above, and the count itself is allowed: with 10 rounds, 12 gives 10.
  return std::min(defenderRound, int(ServiceContainer::instance->defenderData->defenderRoundDatas.size()));
}

std::string VnUserProfile::GetCurrentRpgString() const {
  // Only the level is shifted by one: level 1, round 4 gives "2-4".
  return std::to_string(currentRpgLevel + 1) + "-" + std::to_string(currentRpgRound);
}

// ---- towers

void VnUserProfile::UpdateCurrentTower(int level, int round) {
  Log("Update _currentBossTowerLevel: " + std::to_string(level));
  currentTowerBossLevel = level;
  UpdateCurrentTower(round);
}

void VnUserProfile::UpdateCurrentTower(int round) {
  Log("Update _currentTowerBossRound: " + std::to_string(round));
  currentTowerBossRound = round;
  MarkRpg();
}

// ---- what the player owns

std::vector<CharacterGear> VnUserProfile::GetCharacterGears() const {
  std::vector<CharacterGear> worn;
  for (const PlayerHeroViewModel& hero : heroes)
    for (int64_t gear : hero.GetGears()) worn.push_back({hero.heroId, gear});
  return worn;
}

void VnUserProfile::HandleGearOwnerChanged(int64_t gearId, int ownerId, GearType slot) {
  // Taken off every hero first, so that no two wear the same piece in this slot. If no hero has
  // `ownerId`, it ends up worn by nobody.
  for (PlayerHeroViewModel& hero : heroes) hero.UnequipGear(gearId, slot);
  auto owner = std::find_if(heroes.begin(), heroes.end(), [&](auto& hero) { return hero.heroId == ownerId; });
  if (owner != heroes.end()) owner->EquipGear(gearId, slot);
}

void VnUserProfile::SetOpenGachaCount(int gachaBoxId, int openCount) {
  auto box =
      std::find_if(gachaBoxes.begin(), gachaBoxes.end(), [&](auto& box) { return box.gachaBoxId == gachaBoxId; });
  // `insert` may move the list's storage, so `box` has to take the iterator that it returns. The
  // empty braces stand for the base record.
  if (box == gachaBoxes.end()) box = gachaBoxes.insert(box, {{}, gachaBoxId, 0});
  box->openCount = openCount;
}

// ---- as a document

Value VnUserProfile::Document() const {
  Value document = JsonOf(*this);
  // Without the container the places can't be looked up, so the document then goes without them.
  if (ServiceContainer::Instantiated()) {
    document.Set("ClampDefenderRound", ClampDefenderRound());
    document.Set("CompleteRpgIndex", JsonOf(CompleteRpgIndex()));
    document.Set("MaxClaimRpgIndex", JsonOf(MaxClaimRpgIndex()));
    document.Set("HighestRpgIndex", JsonOf(HighestRpgIndex()));
    // Never kept from here: a save may come before the campaign is loaded.
    document.Set("TouchedRpgIndex", JsonOf(datas.Contains(touchedKey) ? TouchedRpgIndex() : HighestRpgIndex()));
  }
  Value& daily = document.Set("DailyRewardProfile");
  daily.Set("LocalLatestReceiveAfkCollect", JsonOf(dailyRewardProfile.LocalLatestReceiveAfkCollect()));
  daily.Set("LocalLatestUseAdsToAfkCollect", JsonOf(dailyRewardProfile.LocalLatestUseAdsToAfkCollect()));
  return document;
}

// ---- small values

bool VnUserProfile::ReadData(const std::string& key, const Type& type, void* value, const void* defaultValue) const {
  const std::string* text = datas.Find(key);
  if (!text) {
    // Even a read stores the default, so the next one finds the key. `value` isn't touched, and
    // false tells the caller so.
    datas[key] = WriteJson(ToValue(type, defaultValue));
    return false;
  }
  try {
    FromValue(type, value, ParseJson(*text));
    return true;
  } catch (const DataError& error) {
    LogError("the profile's " + key + " can't be read: " + error.what());
    // The unreadable text stays in `datas`; unlike a missing key, it isn't replaced by the
    // default.
    return false;
  }
}

}  // namespace Varnholt
