/*
 * Compares trophies with a level's amount; having exactly that amount is enough.
 */
#include "game/progression/battle_pass/battle_pass_data.h"

#include "game/progression/battle_pass/battle_pass_manager.h"

namespace Varnholt {

bool BattlePassMilestoneData::IsPass() const { return BattlePassManager::GetTrophy() >= amountTrophy; }

}  // namespace Varnholt
