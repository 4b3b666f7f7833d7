/// Answers of the backend that are asked for often and change rarely, each with a time until which it is good.
#pragma once
#include <any>

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/core/names.h"

namespace Qov {
struct LeaderboardResponse;
}
namespace Varnholt {
struct BattlePassParticipantDto;
struct BattlePassSeasonDto;
struct LeagueSeasonViewModel;
struct PlayerDefenseBattleResponse;
struct PlayerLeagueResponse;
}  // namespace Varnholt

namespace Varnholt::CacheHelper {

/// Names an entry, and says what it holds.
template <class T>
struct Key {
  const char* name;
};

constexpr Key<std::vector<int>> CacheAdventureListClaimed{"CacheAdventureListClaimed"};
constexpr Key<LeagueSeasonViewModel> CacheLeagueSeason{"CacheLeagueSeason"};
constexpr Key<PlayerLeagueResponse> CacheLeaguePlayer{"CacheLeaguePlayer"};
constexpr Key<BattlePassSeasonDto> CacheBattlePassSeason{"CacheBattlePassSeason"};
constexpr Key<BattlePassParticipantDto> CacheBattlePassPlayer{"CacheBattlePassPlayer"};
constexpr Key<std::vector<PlayerDefenseBattleResponse>> CacheDefenseBattleLog{"CacheDefenseBattleLog"};
constexpr Key<Qov::LeaderboardResponse> CacheLeaderboardAttackPower{"CacheLeaderboardAttackPower"};

// What the templates below stand on.
void Store(const std::string& name, std::any value, const DateTime& expired, const std::string& json);
/// None when there is none, or it is too old.
const std::any* FindFresh(const std::string& name);
void Remove(const std::string& name);
/// Grows whenever the entry is set, removed or cleared: what was asked for before that is out of date.
int Edition(const std::string& name);
void BeginEdition(const std::string& name);

template <class T>
void SetDataAsync(Key<T> key, const T& value, const DateTime& expired) {
  BeginEdition(key.name);
  Store(key.name, value, expired, ToJson(value));
}
template <class T>
void SetDataAsync(Key<T> key, const T& value, TimeSpan sliding) {
  SetDataAsync(key, value, DateTime::UtcNow() + sliding);
}
/// That there is none is an answer too, and good for as long.
template <class T>
void SetDataAsync(Key<T> key, const std::optional<std::type_identity_t<T>>& value, TimeSpan sliding) {
  if (value) return SetDataAsync(key, *value, sliding);
  BeginEdition(key.name);
  Store(key.name, {}, DateTime::UtcNow() + sliding, "null");
}
template <class T>
void RemoveDataAsync(Key<T> key) {
  Remove(key.name);
}
void Clear();

template <class T>
void KeepFetched(Key<T> key, const std::optional<std::type_identity_t<T>>& value, TimeSpan sliding) {
  if (value) Store(key.name, *value, DateTime::UtcNow() + sliding, ToJson(*value));
}

template <class Answer, class T>
Answer Read(const std::any& kept) {
  return kept.has_value() ? Answer(std::any_cast<const T&>(kept)) : Answer();
}

/// What is kept under the key while it is fresh; else what `fetch` gives, which is kept for as long as `sliding` says.
/// It gives a `T`, or an optional one: none is never kept.
///
///   auto season = co_await CacheHelper::TryToGetAsync(key, [] { return service.GetSeason(); },
///   TimeSpan::FromMinutes(1));
template <class T, class Fetch>
auto TryToGetAsync(Key<T> key, Fetch fetch, TimeSpan sliding) -> std::invoke_result_t<Fetch> {
  using Answer = decltype(fetch().await_resume());
  if (const std::any* fresh = FindFresh(key.name)) co_return Read<Answer, T>(*fresh);
  Log(std::string("Refresh cache ") + key.name);
  const int edition = Edition(key.name);
  auto value = co_await fetch();
  if (Edition(key.name) == edition) KeepFetched(key, value, sliding);
  co_return value;
}

template <class T, class Fetch>
auto TryToGet(Key<T> key, Fetch fetch, TimeSpan sliding) -> std::invoke_result_t<Fetch> {
  if (const std::any* fresh = FindFresh(key.name)) return Read<decltype(fetch()), T>(*fresh);
  Log(std::string("Refresh cache ") + key.name);
  auto value = fetch();
  KeepFetched(key, value, sliding);
  return value;
}

}  // namespace Varnholt::CacheHelper
