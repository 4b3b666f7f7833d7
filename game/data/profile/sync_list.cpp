/*
 * Makes the compiler build the sync templates in full for the types listed. Members are compiled
 * even if nobody calls them, so a record whose `IsSameEntity` or `Equals` is missing or doesn't
 * return bool fails here.
 */
#include "game/data/profile/sync_list.h"

#include "game/data/profile/carnival_quest.h"
#include "game/data/profile/daily_reward.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/training_records.h"

namespace Varnholt {

// Everything that is synced by its differences.
template struct SyncListDto<PlayerCurrencyViewModel>;
template struct SyncListDto<PlayerChestBoxViewModel>;
template struct SyncListDto<PlayerGachaBoxViewModel>;
template struct SyncListDto<PlayerGearViewModel>;
template struct SyncListDto<PlayerGain>;
template struct SyncListDto<PlayerGearUse>;
template struct SyncListDto<PlayerHeroViewModel>;
template struct SyncListDto<PlayerRelicDto>;
template struct SyncListDto<PlayerTrainingHeroDto>;
template struct SyncListDto<PlayerQuestItem>;
template struct SyncListDto<PlayerQuestCarnivalItem>;
template struct SyncListDto<PlayerQuestCarnivalProgress>;
template struct SyncListDto<PlayerCarnivalPackBuyedDto>;

// This template sets no condition on its rows, so they need neither of the two comparisons.
template struct SyncToSheetBaseDto<Value>;

}  // namespace Varnholt
