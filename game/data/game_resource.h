#pragma once
#include "game/data/currency_type.h"
#include "game/data/shared_types.h"

namespace Varnholt {

struct PlayerGearViewModel;

ENUM(ItemCategory, Currency, Character, Building, Gear, Theme, Frame, Title, Chest, Pack, Gacha)

/// The nearest amount that anybody can hold. Sums of amounts are made in 64 bits, and end here.
constexpr int Holdable(int64_t amount) { return int(std::clamp<int64_t>(amount, 0, std::numeric_limits<int>::max())); }

/// Anything that can be a reward or a price: a currency, a hero, a gear, a chest.
struct GameResource {
  ItemCategory itemCategory = ItemCategory::Currency;
  int id = 0;
  int amount = 0;
  std::optional<std::string> imageKey;
  std::shared_ptr<PlayerGearViewModel> gear;  // the owned item, once a gear reward has become one
  bool processed = false;                     // it has

  /// Cut off toward zero. Both stop at the largest amount.
  GameResource Multiply(float value) const;
  GameResource operator*(int factor) const;
  /// "Currency - 2: 50"
  std::string ToString() const;

  FIELDS(GameResource, itemCategory, id, amount, imageKey, gear, processed)
};

/// Of one kind there is one in the list.
void MergeReward(std::vector<GameResource>& rewards, const GameResource& reward);

struct GameResourceAnalyticData {
  std::string rarity, name;
};

/// Comes with the event UpdateCurrencyText.
struct CurrencyTextMsg {
  CurrencyType type{};
  int amount = 0;
};

}  // namespace Varnholt
