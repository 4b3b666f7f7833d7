/// Answers of the backend that are asked for often and change rarely, each with a time until which it is good.
#pragma once
#include <any>

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/core/names.h"

namespace Varnholt::CacheHelper {

constexpr const char* CacheAdventureListClaimed = "CacheAdventureListClaimed";
constexpr const char* CacheLeagueSeason = "CacheLeagueSeason";
constexpr const char* CacheLeaguePlayer = "CacheLeaguePlayer";
constexpr const char* CacheBattlePassSeason = "CacheBattlePassSeason";
constexpr const char* CacheBattlePassPlayer = "CacheBattlePassPlayer";
constexpr const char* CacheDefenseBattleLog = "CacheDefenseBattleLog";
constexpr const char* CacheLeaderboardAttackPower = "CacheLeaderboardAttackPower";

void Store(const std::string& key, std::any value, const DateTime& expired, const std::string& json);
/// None when there is none, or it is too old.
const std::any* FindFresh(const std::string& key);

template <class T>
void SetDataAsync(const std::string& key, const T& value, const DateTime& expired) {
  Store(key, value, expired, ToJson(value));
}
template <class T>
void SetDataAsync(const std::string& key, const T& value, TimeSpan sliding) {
  SetDataAsync(key, value, DateTime::UtcNow() + sliding);
}
void RemoveDataAsync(const std::string& key);
void Clear();

/// Optionals and pointers may hold nothing, which is never kept.
template <class T>
bool HoldsSomething(const T& value) {
  if constexpr (std::is_constructible_v<bool, T> && !std::is_arithmetic_v<T>)
    return bool(value);
  else
    return true;
}

/// What is kept under the key while it is fresh; else what `fetch` gives, which is kept for as long as `sliding` says:
///
///   auto season = co_await CacheHelper::TryToGetAsync(key, [] { return service.GetSeason(); },
///   TimeSpan::FromMinutes(1));
template <class Fetch>
auto TryToGetAsync(std::string key, Fetch fetch, TimeSpan sliding) -> std::invoke_result_t<Fetch> {
  using T = decltype(fetch().await_resume());
  if (const std::any* fresh = FindFresh(key)) co_return std::any_cast<const T&>(*fresh);
  Log("Refresh cache " + key);
  T value = co_await fetch();
  if (HoldsSomething(value)) SetDataAsync(key, value, sliding);
  co_return value;
}

template <class Fetch>
auto TryToGet(const std::string& key, Fetch fetch, TimeSpan sliding) -> std::invoke_result_t<Fetch> {
  using T = std::invoke_result_t<Fetch>;
  if (const std::any* fresh = FindFresh(key)) return std::any_cast<const T&>(*fresh);
  Log("Refresh cache " + key);
  T value = fetch();
  if (HoldsSomething(value)) SetDataAsync(key, value, sliding);
  return value;
}

}  // namespace Varnholt::CacheHelper
