#include "game/pve/defence/defender_data.h"

#include "engine/data/json.h"
#include "engine/files/files.h"
#include "game/data/profile/profile_records.h"

namespace Varnholt {

static void AddItems(Value& row, const std::string& kind, const std::vector<GameResource>& items) {
  for (size_t i = 0; i < items.size(); ++i) {
    const std::string name = kind + std::to_string(i + 1);
    const std::string category = EnumToText(TypeOf<ItemCategory>(), int64_t(items[i].itemCategory));
    row.Set(name, category + "_" + std::to_string(items[i].id));
    row.Set(name + "Amount", items[i].amount);
  }
}

static void WriteRows(const char* file, Value::List rows) {
  Files::Write(Files::Persistent() + "/" + file, WriteJson(std::move(rows), true));
}

void DefenderData::Parse(const std::vector<GameTowerDefenderRoundDto>& dtos) {
  defenderRoundDatas.clear();
  for (const GameTowerDefenderRoundDto& row : dtos)
    defenderRoundDatas.push_back({row.round, row.name, row.mapName, row.timeAutoNextRound, row.timeWarning,
                                  row.isSaveRound, row.winRewards, row.loseRewards});
}

void DefenderData::Dumps() const {
  Value::List rows;
  for (const DefenderRoundData& round : defenderRoundDatas) {
    Value& row = rows.emplace_back(Value::Table{{"Round", round.round},
                                                {"Name", round.name},
                                                {"MapName", round.mapName},
                                                {"TimeAutoNextRound", round.timeAutoNextRound},
                                                {"TimeWarning", round.timeWarning},
                                                {"IsSaveRound", round.isSaveRound}});
    AddItems(row, "WinItem", round.winRewards);
    AddItems(row, "LoseItem", round.loseRewards);
  }
  WriteRows("DefenderData.json", std::move(rows));
}

void DataDefenderTower::Parse(const std::vector<GameTowerDefenderUpgradeConfigDto>& dtos) {
  auto price = [](CurrencyType currency, int amount) { return GameResource{.id = int(currency), .amount = amount}; };
  dataTowerLevel.clear();
  for (const GameTowerDefenderUpgradeConfigDto& row : dtos)
    dataTowerLevel.push_back(
        {row.level, row.hp, {price(CurrencyType::Coin, row.gold), price(CurrencyType::Wood, row.wood)}});
}

void DataDefenderTower::Dumps() const {
  Value::List rows;
  for (const DefenderTowerLevel& level : dataTowerLevel)
    AddItems(rows.emplace_back(Value::Table{{"Level", level.level}, {"Hp", level.hp}}), "Item", level.resourceUpdate);
  WriteRows("DefenderTower.json", std::move(rows));
}

}  // namespace Varnholt
