/*
 * Decides whether a hero can gain a level, is due a limit break or is finished. The members of
 * HeroData take the limits and the step as arguments, while the HeroDataExtensions functions fetch
 * what they need from the config cache and the remote values. Both rest on the same helpers, whose
 * rule is that the limit breaks must number at least level / step before the level may rise.
 */
#include "game/data/heroes/hero_data.h"

#include "engine/base/log.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

namespace {

using Cap = GameRarityLimitUpgradeConfigModel;

int Step() { return Qov::RemoteConfigSDK::Values().heroLimitBreakStep; }
// A step of 0 means that no level asks for a limit break, and it avoids dividing by zero. With
// step 10, level 25 counts 2 steps.
int StepsIn(int level, int step) { return step == 0 ? 0 : level / step; }
bool IsOnStep(int level, int step) { return level == StepsIn(level, step) * step; }

const Cap& CapOf(const HeroData& hero) { return CacheGameConfigs::Get().GetHeroRarityLimitUpgradeConfig(hero.rarity); }

bool HasAllLimitBreaks(const HeroData& hero, const Cap& cap) { return int(hero.limitBreak) >= cap.limitBreak; }
bool IsLevelAllowed(const HeroData& hero, int level, int step) { return int(hero.limitBreak) >= StepsIn(level, step); }

void LogLimits(const HeroData& hero, const Cap& cap) {
  Log("CurrentLevel: " + std::to_string(hero.level) +
      ", currentLimitBreak: " + EnumToText(TypeOf<GameLimitBreak>(), int64_t(hero.limitBreak)) +
      ", maxLevel: " + std::to_string(cap.maxLevel) + ", maxLimitBReak: " + std::to_string(cap.limitBreak));
}

}  // namespace

bool HeroData::IsLevelUpable(const Cap& cap, int step) const {
  return level < cap.maxLevel && IsLevelAllowed(*this, level, step);
}

// With step 10 and no limit broken, level 10 qualifies but level 12 does not, though neither may
// level up.
bool HeroData::IsLimitBreakable(const Cap& cap, int step) const {
  return !HasAllLimitBreaks(*this, cap) && !IsLevelAllowed(*this, level, step) && IsOnStep(level, step);
}

UpgradeBtnType HeroData::ShouldShowUpgradeType(const Cap& cap, int step) const {
  LogLimits(*this, cap);
  if (HasAllLimitBreaks(*this, cap)) return level >= cap.maxLevel ? UpgradeBtnType::LevelMax : UpgradeBtnType::LevelUp;
  return IsLimitBreakable(cap, step) ? UpgradeBtnType::LimitBreak : UpgradeBtnType::LevelUp;
}

bool HeroDataExtensions::IsLevelUpable(const HeroData& hero) { return hero.IsLevelUpable(CapOf(hero), Step()); }

// Tests the level he would arrive at: with step 10 and one limit break, 12 + 5 = 17 passes since
// 17 / 10 = 1, but 12 + 8 = 20 needs a second one.
bool HeroDataExtensions::IsLevelUpable(const HeroData& hero, int addedLevel) {
  const int level = hero.level + addedLevel;
  return level <= CapOf(hero).maxLevel && IsLevelAllowed(hero, level, Step());
}

bool HeroDataExtensions::IsLimitBreakable(const HeroData& hero) {
  return !HasAllLimitBreaks(hero, CapOf(hero)) && !IsLevelAllowed(hero, hero.level, Step());
}

std::optional<GameLimitBreak> HeroDataExtensions::NextLimitBreak(const HeroData& hero) {
  if (HasAllLimitBreaks(hero, CapOf(hero))) return {};
  return GameLimitBreak(int(hero.limitBreak) + 1);
}

bool HeroDataExtensions::IsLevelMax(const HeroData& hero) {
  const Cap& cap = CapOf(hero);
  return hero.level == cap.maxLevel && int(hero.limitBreak) == cap.limitBreak;
}

// LevelMax needs both the top level and all limit breaks; anything short of that is LevelUp.
UpgradeBtnType HeroDataExtensions::ShouldShowUpgradeType(const HeroData& hero) {
  const Cap& cap = CapOf(hero);
  LogLimits(hero, cap);
  return hero.level >= cap.maxLevel && HasAllLimitBreaks(hero, cap) ? UpgradeBtnType::LevelMax
                                                                    : UpgradeBtnType::LevelUp;
}

}  // namespace Varnholt
