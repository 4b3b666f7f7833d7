/*
 * Fills one entry of the defence log from a raid's record and starts the revenge for it. Setup
 * keeps the record, since the revenge and the state of its button are read from it later. While a
 * match is being made, the log's manager holds back the revenges of the whole log, not just this
 * one.
 */
#include "game/pvp/defence/item_ui_defense_battle_log.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/files/cache_helper.h"
#include "game/core/helpers/extensions.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/home/player/ui_player_info.h"
#include "game/pvp/defence/item_ui_hero_defense_battle_log.h"
#include "game/pvp/defence/ui_defense_battle_logs_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void ItemUIDefenseBattleLog::OnStart() { btnRevenge->clicked.Add(this, &ItemUIDefenseBattleLog::HandleClickRevenge); }

void ItemUIDefenseBattleLog::Setup(const PlayerDefenseBattleResponse& record) {
  _record = record;
  defenderInfo->LoadDataPlayer(record.attacker.value_or(PlayerProfileOverview()), record.attackPower);
  timeLabel->SetText(GetDiffTime(record.createdAt));
  // The raider's share turned round: a raid that got to 0.3 leaves the defender 0.7.
  txtResult->SetText(Extensions::ToPercentage(1 - record.completePercentage));
  for (const BattleHeroResultDto& hero : record.heroes) Copy(heroPrefab, heroRow.Get())->Show(hero);
  EnableRevenge();
  // The status is the raider's, so a LOSE there is a win for the base. Any other status gets the
  // look of a defeat.
  const ResultUIData& look = record.status == GameMatchStatus::LOSE ? winUIData : loseUIData;
  imgBackground->SetLook(look.backgroundSprite);
  imgResult->SetSprite(look.resultSprite);
  imgTower->SetSprite(look.towerSprite);
}

void ItemUIDefenseBattleLog::HandleClickRevenge() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_revenge_click);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserPropertyNumberAscending(EventName::revenge_count);
  UIDefenseBattleLogsManager* log = UIDefenseBattleLogsManager::Instance();
  // Before the search begins, so that no other entry can start a second one. The callback handed
  // over below opens them again.
  log->DisableAllRevenges();
  MatchMakingManager::Instance()->StartBattleWithUser(
      std::to_string(_record.attacker.value_or(PlayerProfileOverview()).id),
      {log, &UIDefenseBattleLogsManager::EnableAllRevenges}, _record.matchId);
  // The cached log still has this raid as not avenged.
  CacheHelper::RemoveDataAsync(CacheHelper::CacheDefenseBattleLog);
}

void ItemUIDefenseBattleLog::DisableRevenge() { btnRevenge->SetInteractable(false); }
void ItemUIDefenseBattleLog::EnableRevenge() {
  btnRevenge->SetInteractable(!_record.isRevenged && _record.revengeable);
}

std::string ItemUIDefenseBattleLog::GetDiffTime(const DateTime& from) {
  return GetDiffTime(from, WorldTimeAPI::GetCurrentUtcDateTime());
}

std::string ItemUIDefenseBattleLog::GetDiffTime(const DateTime& from, const DateTime& to) {
  // Can happen when the two times come from different clocks.
  if (to < from) return "--:--";
  const int64_t seconds = (to - from).ticks / TimeSpan::FromSeconds(1).ticks;
  // For 7505 seconds this gives 0 days, 2 hours, 5 minutes and 5 seconds.
  const std::pair<int64_t, const char*> units[] = {{seconds / 86400, "TIME_DAYS"},
                                                   {seconds / 3600 % 24, "TIME_HOURS"},
                                                   {seconds / 60 % 60, "TIME_MINUTES"},
                                                   {seconds % 60, "TIME_SECONDS"}};
  // Stops at the seconds at the latest, so a difference of 0 still yields a text.
  size_t first = 0;
  while (first < 3 && units[first].first == 0) ++first;
  std::string text;
  // Takes the largest unit and the one right after it: 7505 seconds show 2 hours and 5 minutes. A
  // second unit of 0 is left out, so 1 day and 5 minutes show as 1 day.
  for (size_t unit = first; unit < std::min(first + 2, std::size(units)); ++unit)
    if (units[unit].first != 0 || unit == first) text += Localized(units[unit].second, {units[unit].first});
  return text;
}

}  // namespace Varnholt
