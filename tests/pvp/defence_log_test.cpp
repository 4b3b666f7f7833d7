#include "game/pvp/defence/item_ui_defense_battle_log.h"

using namespace Varnholt;

TEST_CASE("how long ago a raid was is told in its two largest units") {
  const DateTime now(2026, 3, 4, 5, 6, 7);
  const std::pair<double, const char*> cases[] = {
      {0, "0s"},        {45, "45s"},   {180, "3m"},        {205, "3m25s"},  {7500, "2h5m"},
      {7200 + 9, "2h"}, {86400, "1d"}, {86400 + 59, "1d"}, {97200, "1d3h"}, {-1, "--:--"},
  };
  for (const auto& [seconds, text] : cases)
    CHECK(ItemUIDefenseBattleLog::GetDiffTime(now - TimeSpan::FromSeconds(seconds), now) == text);
}
