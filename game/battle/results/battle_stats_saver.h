#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// What each hero did in a run through the campaign, in whole points.
struct BattleStatsData {
  Map<int, int> HeroDmgDealt, HeroKillCount, HeroDmgTaken;
  FIELDS(BattleStatsData, HeroDmgDealt, HeroKillCount, HeroDmgTaken)
};

/// Keeps it between stages, in a file of this device.
namespace BattleStatsSaver {
void Save(const BattleStatsData& data);
/// Empty when there is none, or a damaged one.
BattleStatsData Load();
}  // namespace BattleStatsSaver

}  // namespace Varnholt
