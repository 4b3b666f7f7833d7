#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// What a wallet can hold. Hero shards are 10000 + the hero's id, gear shards 20000, smith scrolls 30000 and awakening
/// stones 60000 + the gear type; 10000, 20000 and 30000 themselves stand for a random one until they are paid out.
ENUM(CurrencyType, Coin = 1, Gem, Wood, Soul, DefenderTicket, Stamina, TowerTicket, GoldRushTicket, SoulRushTicket,
     PvpTicket, Star = 1000, LeaguePoint = 1001, AdventurePoint = 1003, RandomShard = 10000, ShardArthur, ShardLunar,
     ShardAriel, ShardIceBear = 10010, ShardBladeDancer, ShardGunMaster, ShardTelsa, ShardGear = 20000, ShardGearWeapon,
     ShardGearHelmet, ShardGearArmor, ShardGearBoot, ScrollSmith = 30000, ScrollSmithWeapon, ScrollSmithHelmet,
     ScrollSmithArmor, ScrollSmithBoot, NormalGradeKey = 40001, HideGradeKey, ChestGearRandom = 50000, ChestGearWeapon,
     ChestGearArmor, ChestGearHelmet, ChestGearBoots, ChestGearCommon = 50011, ChestGearRare, ChestGearEpic,
     ChestGearLegendary, ChestGearWeaponCommon = 50101, ChestGearWeaponRare, ChestGearWeaponEpic,
     ChestGearWeaponLegendary, ChestGearHelmetCommon = 50201, ChestGearHelmetRare, ChestGearHelmetEpic,
     ChestGearHelmetLegendary, ChestGearArmorCommon = 50301, ChestGearArmorRare, ChestGearArmorEpic,
     ChestGearArmorLegendary, ChestGearBootCommon = 50401, ChestGearBootRare, ChestGearBootEpic, ChestGearBootLegendary,
     AwakeningStone = 60000, AwakeningStoneWeapon, AwakeningStoneHelmet, AwakeningStoneArmor, AwakeningStoneBoot)

}  // namespace Varnholt
