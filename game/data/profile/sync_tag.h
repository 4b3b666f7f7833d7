#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Qov {

/// Parts of the profile that are uploaded by themselves.
ENUM(ProfileSyncTag, None, Profile = 1, Assets = 2, Map = 4, Heroes = 8, AdventureLog = 32, Rpg = 64, Data = 128,
     Daily = 256, BattlePass = 512, Carnival = 1024, Relic = 2048, Traning = 4096)

/// Among the small values of a profile, the battle under way: it goes with `Rpg`, the others with `Data`.
constexpr const char* keyOfRun = "rpg_player_data";

}  // namespace Qov
