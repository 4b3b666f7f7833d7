/*
 * Picks the hero's pack to offer next from the list in the remote values and keeps the memory for
 * it in the device's preferences. Three things are kept: the day's count, a history of recent
 * choices and the heroes who have had their turn in this cycle. FindCharacterPackToShow narrows
 * the candidates with them step by step and writes the choice back, so every call that has two or
 * more candidates moves the turns on. The list is parsed anew on each request, so changed remote
 * values count at once.
 */
#include "game/home/offers/character_pack_controller.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/progression/adventure/adventure_log_manager.h"

namespace Varnholt {

using ShowData = CharacterPackController::CharacterPackShowData;

// Renaming a key drops what devices have kept under it.
constexpr const char* showingCountKey = "CharacterPackShowingCount";
constexpr const char* historyKey = "CharacterPackShowing_CircularBuffer";
constexpr const char* cycleKey = "CharacterPackShowing_HashSet";

// ---- the day's count

int CharacterPackController::CharacterPackShowingCount() const { return Preferences::GetInt(showingCountKey); }
void CharacterPackController::SetCharacterPackShowingCount(int count) { Preferences::SetInt(showingCountKey, count); }

// Has to run before dayOpenApp is set to today; otherwise yesterday's count would pass for
// today's.
void CharacterPackController::SetupCharacterPack(int today) {
  if (today == Qov::QovApp::Instance().profile->dayOpenApp) return Log("reopen app in day");
  BeginDay();
}

void CharacterPackController::OnStart() {
  // Covers a day that changes while the game is running.
  EventDispatcher::RegisterListener(EventID::NewDay, this, &CharacterPackController::BeginDay);
}

// ---- what is kept

/// A fresh one when nothing was kept, or it can't be read any more.
template <class T>
static T Kept(const char* key) {
  try {
    return FromJson<T>(Preferences::GetText(key));
  } catch (const DataError&) {
    return {};
  }
}

CircularBuffer<int> CharacterPackController::GetCircularBufferCharacter() const {
  const auto kept = Kept<CircularBuffer<int>>(historyKey);
  // Text that parses can still describe a buffer that doesn't hold together; the history then
  // starts empty.
  return kept.IsSound() ? kept : CircularBuffer<int>();
}
void CharacterPackController::SetCircularBufferCharacter(const CircularBuffer<int>& heroes) {
  Preferences::SetText(historyKey, ToJson(heroes));
}
std::vector<int> CharacterPackController::GetRoundShowings() const { return Kept<std::vector<int>>(cycleKey); }
void CharacterPackController::SetRoundShowings(const std::vector<int>& heroes) {
  Preferences::SetText(cycleKey, ToJson(heroes));
}

// ---- whose turn it is

std::vector<CharacterPack> CharacterPackController::OfferedPacks() {
  const std::string& text = Qov::RemoteConfigSDK::Values().dataShowCharacterPack;
  if (text.empty()) return {};
  try {
    std::vector<CharacterPack> packs;
    const Value table = ParseJson(text);
    FromValue(TypeOf<std::vector<CharacterPack>>(), &packs, table["dataShowPack"]);
    // Drops the heroes for whom LevelWithHero returns something, before candidates or lookups see
    // them.
    std::erase_if(packs,
                  [](const CharacterPack& pack) { return AdventureLogManager::LevelWithHero(pack.characterId); });
    return packs;
  } catch (const DataError&) {
    LogError("the heroes' packs of the remote values can't be read", std::current_exception());
    return {};
  }
}

std::vector<ShowData> CharacterPackController::Candidates() const {
  std::vector<ShowData> candidates;
  for (const CharacterPack& pack : OfferedPacks()) {
    const bool isOwned = HeroCollectionManager::Instance()->IsUnlockedHero(pack.characterId);
    // A pack goes only when both the hero is owned and the pack is bought. An owned hero without
    // the purchase becomes an Upgrade, a missing hero an Unlock.
    if (isOwned && ShopDataManager::Instance()->IsPurchased(pack.packId)) continue;
    const CharacterPackType type = isOwned ? CharacterPackType::Upgrade : CharacterPackType::Unlock;
    candidates.push_back({pack.characterId, type, pack.packId});
  }
  return candidates;
}

std::optional<ShowData> CharacterPackController::FindCharacterPackToShow() {
  std::vector<ShowData> candidates = Candidates();
  if (candidates.empty()) return {};
  // With a single candidate there is no turn to take, so neither cycle nor history is written.
  if (candidates.size() == 1) return candidates[0];

  std::vector<int> cycle = GetRoundShowings();
  auto hadTheirTurn = [&](const ShowData& one) { return std::ranges::count(cycle, one.characterId) > 0; };
  // hadTheirTurn looks at cycle by reference, so after clearing it the next line removes nobody.
  // Without this step a finished cycle would leave no candidates, and min_element below would have
  // nothing to point to.
  if (std::ranges::all_of(candidates, hadTheirTurn)) cycle.clear();
  std::erase_if(candidates, hadTheirTurn);

  auto isNew = [](const ShowData& one) { return one.characterPackType == CharacterPackType::Unlock; };
  // Owned heroes go first. Say 10 and 12 are owned, 13 is not, and the cycle holds 10: 12 and 13
  // are left, 13 drops out here and 12 is chosen. Next time only 13 is left, and after that the
  // cycle starts over.
  if (!std::ranges::all_of(candidates, isNew)) std::erase_if(candidates, isNew);

  CircularBuffer<int> history = GetCircularBufferCharacter();
  for (ShowData& one : candidates) one.circularIndex = history.LastIndexOf(one.characterId);
  // The lowest place in the history wins, and ties are drawn at random: places 2, 0 and 0 leave
  // the last two.
  const int least = std::ranges::min_element(candidates, {}, &ShowData::circularIndex)->circularIndex;
  std::erase_if(candidates, [&](const ShowData& one) { return one.circularIndex > least; });

  const ShowData chosen = RandomHelper::SelectRandom(candidates);
  history.Push(chosen.characterId);
  SetCircularBufferCharacter(history);
  cycle.push_back(chosen.characterId);
  SetRoundShowings(cycle);
  return chosen;
}

std::optional<CharacterPack> CharacterPackController::GetCharacterPackToShow() {
  const std::optional<ShowData> chosen = FindCharacterPackToShow();
  return chosen ? GetCharacterPack(chosen->packId) : std::nullopt;
}

std::optional<CharacterPack> CharacterPackController::GetCharacterPack(const std::string& packId) const {
  const std::vector<CharacterPack> packs = OfferedPacks();
  // Searches all offered packs, bought ones included, and yields nothing for an id that is no
  // longer offered.
  const auto pack = std::ranges::find(packs, packId, &CharacterPack::packId);
  return pack == packs.end() ? std::nullopt : std::optional(*pack);
}

std::optional<CharacterPack> CharacterPackController::GetRandomCharacterPackToShow() const {
  const std::vector<CharacterPack> packs = OfferedPacks();
  return packs.empty() ? std::nullopt : std::optional(RandomHelper::SelectRandom(packs));
}

}  // namespace Varnholt
