/// What the lucky wheel can pay.
#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

enum class CurrencyType : int;

ENUM(LuckyWheelRewardRarity, NONE, COMMON, RARE, EPIC, LEGENDARY, MYTHIC)
ENUM(LuckyWheelRewardType, COIN, SOUL, SHIELD, REGEN_ALL, REGEN_SINGLE, SKILL)

/// A segment of the wheel.
struct LuckyWheelReward {
  LuckyWheelRewardRarity rarity = LuckyWheelRewardRarity::NONE;  // colours the segment
  LuckyWheelRewardType type = LuckyWheelRewardType::COIN;
  float value = 0;  // of a hero's health that REGEN_SINGLE gives back
  int weight = 0;
  FIELDS(LuckyWheelReward, rarity, type, value, weight)

  /// None when it pays something else.
  std::optional<CurrencyType> Currency() const;
  /// As much as the squad earns in one period while the player is away; one of whatever is no currency.
  int Amount() const;
  std::string AmountText() const;
};

class LuckyWheelRewardConfig : public Asset {
public:
  std::vector<LuckyWheelReward> rewards;  // anticlockwise, the first one on top

  /// By weight; the first where nothing weighs anything.
  int GetRandomRewardIndex(bool canPaySkill) const;
  int GetSkillRewardIndex() const;
  FIELDS(LuckyWheelRewardConfig, rewards)
};

}  // namespace Varnholt
