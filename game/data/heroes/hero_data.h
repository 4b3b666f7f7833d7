#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

struct GameRarityLimitUpgradeConfigModel;

/// A hero of the collection.
struct HeroData {
  int id = 0;  // -1 for none
  std::string name;
  int level = 0;
  GameLimitBreak limitBreak = GameLimitBreak::LB0;
  GameAwakening awakening = GameAwakening::None;
  GameRarity rarity = GameRarity::Common;
  int star = 0;

  HeroData() = default;
  HeroData(int id, std::string name, int level, GameRarity rarity, int star, GameLimitBreak limitBreak,
           GameAwakening awakening)
      : id(id),
        name(std::move(name)),
        level(level),
        limitBreak(limitBreak),
        awakening(awakening),
        rarity(rarity),
        star(star) {}

  // As HeroDataExtensions, with the limits of its rarity and the levels for each limit break given. A limit break is
  // due only exactly on such a step.
  bool IsLevelUpable(const GameRarityLimitUpgradeConfigModel& cap, int step) const;
  bool IsLimitBreakable(const GameRarityLimitUpgradeConfigModel& cap, int step) const;
  UpgradeBtnType ShouldShowUpgradeType(const GameRarityLimitUpgradeConfigModel& cap, int step) const;

  FIELDS(HeroData, id, name, level, limitBreak, awakening, rarity, star)
};
/// The same object for everybody who holds it; an upgrade puts a new one in its place.
using HeroList = std::vector<std::shared_ptr<HeroData>>;

/// What may be raised, by the tables and the remote values.
namespace HeroDataExtensions {
bool IsLevelUpable(const HeroData& hero);
bool IsLevelUpable(const HeroData& hero, int addedLevel);
/// At any level past a step.
bool IsLimitBreakable(const HeroData& hero);
/// None when his rarity allows no more.
std::optional<GameLimitBreak> NextLimitBreak(const HeroData& hero);
bool IsLevelMax(const HeroData& hero);
UpgradeBtnType ShouldShowUpgradeType(const HeroData& hero);
}  // namespace HeroDataExtensions

}  // namespace Varnholt
