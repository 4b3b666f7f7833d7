#pragma once
#include "game/core/singleton.h"
#include "game/data/currency_type.h"

namespace Varnholt {

class ItemRewardBattle;

/// A tile for everything in the wallet that has no counter of its own, as it is when the tab opens. A tap tells what it
/// is good for.
class MaterialTabUI : public FastSingleton<MaterialTabUI> {
public:
  /// Never shown: random ones, and what other screens count.
  static constexpr CurrencyType ignoreCurrencies[] = {
      CurrencyType::Star,        CurrencyType::LeaguePoint,     CurrencyType::AdventurePoint,
      CurrencyType::RandomShard, CurrencyType::ChestGearRandom, CurrencyType::ShardGear,
      CurrencyType::ScrollSmith, CurrencyType::AwakeningStone,  CurrencyType::Stamina};

  void ReloadContent();

  void OnEnable() override { ReloadContent(); }

private:
  void AddTile(CurrencyType type, int amount);

  Ref<ItemRewardBattle> itemPrefab;
  Ref<Node> content;
  FIELDS(MaterialTabUI, itemPrefab, content)
};

}  // namespace Varnholt
