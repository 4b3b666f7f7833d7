/*
 * Multiplies and merges rewards while keeping their amounts within int.
 */
#include "game/data/game_resource.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

static GameResource WithAmount(GameResource resource, double amount) {
  constexpr double most = std::numeric_limits<int>::max();
  // Clamped before the cast, because casting a double beyond int's range is undefined.
  resource.amount = int(std::clamp(amount, -most, most));
  return resource;
}

GameResource GameResource::Multiply(float value) const { return WithAmount(*this, float(amount) * value); }
GameResource GameResource::operator*(int factor) const { return WithAmount(*this, double(amount) * factor); }

std::string GameResource::ToString() const {
  return EnumToText(TypeOf<ItemCategory>(), int64_t(itemCategory)) + " - " + std::to_string(id) + ": " +
         std::to_string(amount);
}

// Category and id alone decide what is the same; the entry already there keeps its imageKey and
// gear.
void MergeReward(std::vector<GameResource>& rewards, const GameResource& reward) {
  auto same = std::ranges::find_if(rewards, [&](const GameResource& other) {
    return other.itemCategory == reward.itemCategory && other.id == reward.id;
  });
  if (same == rewards.end()) return rewards.push_back(reward);
  // 2,000,000,000 + 500,000,000 ends at 2,147,483,647 instead of overflowing.
  same->amount = Holdable(int64_t(same->amount) + reward.amount);
}

}  // namespace Varnholt
