/*
 * Copies the configuration rows of the crystal defence, its rounds and its upgrade levels, into
 * the tables that the game reads. Both parsers empty their table first, so parsing again replaces
 * the rows instead of doubling them.
 */
#include "game/pve/defender_data.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

void DefenderData::Parse(const std::vector<GameTowerDefenderRoundDto>& dtos) {
  defenderRoundDatas.clear();
  for (const GameTowerDefenderRoundDto& row : dtos)
    defenderRoundDatas.push_back({row.round, row.name, row.mapName, row.timeAutoNextRound, row.timeWarning,
                                  row.isSaveRound, row.winRewards, row.loseRewards});
}

void DataDefenderTower::Parse(const std::vector<GameTowerDefenderUpgradeConfigDto>& dtos) {
  // Order matters to whoever reads a price by position: a row with gold 100 and wood 20 gives Coin
  // 100, then Wood 20. An amount of 0 still gets its entry.
  auto price = [](CurrencyType currency, int amount) { return GameResource{.id = int(currency), .amount = amount}; };
  dataTowerLevel.clear();
  for (const GameTowerDefenderUpgradeConfigDto& row : dtos)
    dataTowerLevel.push_back(
        {row.level, row.hp, {price(CurrencyType::Coin, row.gold), price(CurrencyType::Wood, row.wood)}});
}

}  // namespace Varnholt
