/// The profile of somebody who has played for a year.
#pragma once
#include "game/data/profile/user_profile.h"

namespace Varnholt {

// What is filled in here follows from the loop counters alone, without clock or chance, so two
// calls give the same values.
inline VnUserProfile BigProfile() {
  VnUserProfile profile;
  profile.nickName = "Brynhild of the Fjord";
  for (int i = 0; i < 1000; ++i) {
    PlayerGearViewModel& gear = profile.gears.emplace_back();
    // The last id is 1,700,036,963, which still fits a 32-bit int, and no two are equal.
    gear.id = 1'700'000'000 + i * 37;
    gear.gearId = 1 + i % 60;
    gear.level = 1 + i % 120;
    gear.iconName = "gear_weapon_" + std::to_string(gear.gearId);
    gear.mergeRarity = GearMergeRarity::Epic1;
    gear.rarity = GameRarity::Epic;
    gear.LB = GameLimitBreak(i % 12);
    gear.commonBuffId = 100 + i % 50, gear.rareBuffId = 200 + i % 50, gear.epicBuffId = 300 + i % 50;
    gear.gearSetId = i % 12;
  }
  for (int i = 1; i <= 40; ++i) {
    PlayerHeroViewModel& hero = profile.heroes.emplace_back();
    hero.heroId = i, hero.level = 60 + i, hero.star = 3;
    // Weapons are gears 1 to 40 and boots 41 to 80, so no piece is worn twice. The gears must be
    // filled in first.
    hero.weaponGearId = profile.gears[i].id, hero.bootGearId = profile.gears[i + 40].id;
    // Hero 1 gets the numbers 4 to 7, hero 2 gets 8 to 11, so none repeats between heroes.
    for (int skill = 0; skill < 4; ++skill) hero.skills.push_back({{}, i * 4 + skill, 5});
  }
  for (int i = 0; i < 200; ++i) {
    // A field of 20 by 10: i / 20 drops the rest, so building 45 stands at 5, 2.5 and no two share
    // a place.
    profile.buildings.push_back({{}, i, i % 30, {float(i % 20), i / 20 + 0.5f}, ModuleType(i % 3), true});
    profile.treePositions.emplace_back(i * 0.37f, i * 0.11f);
    profile.datas["feature_" + std::to_string(i)] = "{\"Day\":123,\"Value\":" + std::to_string(i) + "}";
  }
  for (int i = 1; i <= 60; ++i) {
    profile.currencies.push_back({{}, 10'000 + i, i * 1234});
    profile.chests.push_back({{}, i, i});
    profile.relics.push_back({{}, i, i % 9});
    profile.dailyRewardProfile.listPlayerQuestItem.push_back({i, i + 100, i * 3, i % 2 == 0, 2});
    profile.carnivalQuest.listPlayerQuestItem.push_back({i, i % 2 == 0});
  }
  return profile;
}

}  // namespace Varnholt
