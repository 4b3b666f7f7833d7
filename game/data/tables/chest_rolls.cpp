/*
 * Opens a set of chests into one merged list of rewards. Open adds the main drops of all chests
 * before it draws any extras, so the kinds they brought already count towards the limit. One
 * source, picks, decides how many extras come and which; the other, random, decides chances and
 * amounts, so changing the order of calls changes what a given sequence yields.
 */
#include "game/data/tables/chest_rolls.h"

#include "game/core/helpers/random_helper.h"

namespace Varnholt::ChestRolls {

namespace {

constexpr int certainDrop = 100;  // percent

// Category and id make the kind; amounts are ignored.
bool HoldsSame(const std::vector<GameResource>& items, const GameResource& like) {
  return std::ranges::any_of(
      items, [&](const GameResource& item) { return item.itemCategory == like.itemCategory && item.id == like.id; });
}

void AddDrop(std::vector<GameResource>& items, const ItemDropRate& drop, RandomSource& random) {
  const int amount = random.Int(drop.minAmount, drop.maxAmount + 1);
  MergeReward(items, {.itemCategory = drop.item.itemCategory, .id = drop.item.id, .amount = amount});
}

int CountOfExtras(const ChestItemDropRate& chest, RandomSource& picks) {
  std::vector<std::pair<int, float>> weights;
  for (float weight : chest.noBonusDropRates) weights.emplace_back(int(weights.size()) + 1, weight);
  // A chest without weights gives no extras and leaves picks untouched.
  if (weights.empty()) return 0;
  return RandomHelper::RandomElementByWeight(weights, [](auto one) { return one.second; }, picks).first;
}

}  // namespace

// A rate of 100 is decided without drawing a number. The limit plays no part here, so main drops
// alone may go beyond it.
void AddMainDrops(std::vector<GameResource>& items, const ChestItemDropRate& chest, RandomSource& random) {
  for (const ItemDropRate& drop : chest.mainDropItems)
    if (drop.dropRate == certainDrop || float(random.Int(0, certainDrop + 1)) < drop.dropRate)
      AddDrop(items, drop, random);
}

static void AddExtra(std::vector<GameResource>& items, const ChestItemDropRate& chest, int limit, RandomSource& random,
                     RandomSource& picks) {
  // A copy, since it is cut down once the limit is reached: with a limit of 3 and three kinds
  // held, a fourth can't be drawn, but more of the three can. A limit of -1 means none.
  std::vector<ItemDropRate> candidates = chest.avaiableBonusDropItems;
  if (limit != -1 && std::ssize(items) >= limit)
    std::erase_if(candidates, [&](const ItemDropRate& one) { return !HoldsSame(items, one.item); });
  if (candidates.empty()) return;
  AddDrop(items,
          RandomHelper::RandomElementByWeight(candidates, [](auto& one) { return one.dropRate; }, picks), random);
}

std::vector<GameResource> Open(const std::vector<ChestItemDropRate>& chests, int limit, RandomSource& random,
                               RandomSource& picks) {
  std::vector<GameResource> items;
  for (const ChestItemDropRate& chest : chests) AddMainDrops(items, chest, random);
  for (const ChestItemDropRate& chest : chests)
    for (int extras = CountOfExtras(chest, picks); extras > 0; --extras) AddExtra(items, chest, limit, random, picks);
  return items;
}

}  // namespace Varnholt::ChestRolls
