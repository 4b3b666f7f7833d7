/*
 * Works out what a segment pays and draws the winning one by weight. Amounts of currency come from
 * the AFK controller, everything else counts as one.
 */
#include "game/battle/wheel/lucky_wheel_reward_config.h"

#include "engine/random/random.h"
#include "game/data/currency_type.h"
#include "game/home/expedition/afk_collect_controller.h"

namespace Varnholt {

std::optional<CurrencyType> LuckyWheelReward::Currency() const {
  if (type == LuckyWheelRewardType::COIN) return CurrencyType::Coin;
  if (type == LuckyWheelRewardType::SOUL) return CurrencyType::Soul;
  return {};
}

int LuckyWheelReward::Amount() const {
  const auto currency = Currency();
  if (!currency) return 1;
  // Without the controller a currency segment pays and shows 0.
  return AfkCollectController::instance ? AfkCollectController::instance->GetPeriodTimeRewardAmount(*currency) : 0;
}

std::string LuckyWheelReward::AmountText() const { return (Currency() ? "" : "x") + std::to_string(Amount()); }

int LuckyWheelRewardConfig::GetRandomRewardIndex(bool canPaySkill) const {
  auto weightOf = [&](const LuckyWheelReward& reward) {
    // A skill that can't be paid weighs nothing, in the total and in the walk below alike; the two
    // must agree.
    return canPaySkill || reward.type != LuckyWheelRewardType::SKILL ? reward.weight : 0;
  };
  int total = 0;
  for (const LuckyWheelReward& reward : rewards) total += weightOf(reward);
  if (total <= 0) return 0;
  int left = engineRandom.Below(total);
  // Needs no end condition, as the draw is below the total. With weights 5, 3 and 2, a draw of 6
  // leaves 1, then -2: index 1 wins.
  for (int index = 0;; ++index)
    if ((left -= weightOf(rewards[size_t(index)])) < 0) return index;
}

int LuckyWheelRewardConfig::GetSkillRewardIndex() const {
  const auto skill = std::ranges::find(rewards, LuckyWheelRewardType::SKILL, &LuckyWheelReward::type);
  // 0 also stands for "no skill segment".
  return skill == rewards.end() ? 0 : int(skill - rewards.begin());
}

}  // namespace Varnholt
