/*
 * Puts numbers far beyond play back to a usable value, in place, across the profile.
 * ForgetNonsense goes through progress, heroes, gear, relics and places, while the small helpers
 * judge one number or record at a time. A negative number within the limit passes that test, so
 * some values that start at 1 are raised in a second step.
 */
#include "game/data/profile/profile_nonsense.h"

#include "game/data/profile/user_profile.h"

namespace Varnholt {

constexpr double beyondAnyPlay = 10'000;  // far above every table, so that newer ones lose nothing

template <class T>
static void ForgetIfNonsense(T& number, T otherwise = {}) {
  // Written as a negated less-than so that NaN, for which it is false, is replaced too. 9999
  // stays; 10000 and -10000 go.
  if (!(std::abs(double(number)) < beyondAnyPlay)) number = otherwise;
}

// Each axis is judged alone: (NaN, 4) becomes (0, 4).
static void ForgetIfNonsense(SerializedVector2& place) {
  ForgetIfNonsense(place.x);
  ForgetIfNonsense(place.y);
}

template <class HeroOrGear>
static void ForgetNonsenseRanks(HeroOrGear& one) {
  ForgetIfNonsense(one.level, 1);
  // A level of 0 or -5 is within the limit and would otherwise stay.
  one.level = std::max(one.level, 1);
  ForgetIfNonsense(one.rarity);
  ForgetIfNonsense(one.LB);
  ForgetIfNonsense(one.awakening);
}

static bool IsMergeTier(GearMergeRarity tier) {
  // An enum can hold a number that has no name, so the value is looked up among the named ones.
  return tier != GearMergeRarity::None && std::ranges::any_of(TypeOf<GearMergeRarity>().names, [&](const auto& named) {
           return named.second == int64_t(tier);
         });
}

void ForgetNonsense(VnUserProfile& profile) {
  using Profile = VnUserProfile;
  // Built once; its defaults replace the progress that is dropped.
  static const Profile fresh;
  for (int Profile::* progress :
       {&Profile::castleLevel, &Profile::rpgLevel, &Profile::rpgRound, &Profile::currentRpgLevel,
        &Profile::currentRpgRound, &Profile::maxClaimRewardRpgLevel, &Profile::maxClaimRewardRpgRound,
        &Profile::currentTowerBossLevel, &Profile::currentTowerBossRound, &Profile::defenderTowerLevel,
        &Profile::defenderRound, &Profile::coinTowerLevel, &Profile::soulTowerLevel, &Profile::relicRoll})
    ForgetIfNonsense(profile.*progress, fresh.*progress);
  // Runs after the loop above, so that a default put in there ends at 1 or more as well.
  for (int Profile::* fromOne : {&Profile::currentTowerBossLevel, &Profile::currentTowerBossRound,
                                 &Profile::defenderTowerLevel, &Profile::defenderRound})
    profile.*fromOne = std::max(profile.*fromOne, 1);
  for (PlayerHeroViewModel& hero : profile.heroes) {
    ForgetNonsenseRanks(hero);
    ForgetIfNonsense(hero.star, 1);
  }
  for (PlayerGearViewModel& gear : profile.gears) {
    ForgetNonsenseRanks(gear);
    if (!IsMergeTier(gear.mergeRarity)) gear.mergeRarity = GearMergeRarity::Common;
  }
  for (PlayerRelicDto& relic : profile.relics) ForgetIfNonsense(relic.level, 1);
  ForgetIfNonsense(profile.carnivalQuest.countingDay);
  for (BuildingPlacementViewModel& building : profile.buildings) ForgetIfNonsense(building.position);
  for (MapModuleViewModel& module : profile.moduleDatas) ForgetIfNonsense(module.position);
  for (auto* places : {&profile.bridgePositions, &profile.treePositions})
    for (SerializedVector2& place : *places) ForgetIfNonsense(place);
}

}  // namespace Varnholt
