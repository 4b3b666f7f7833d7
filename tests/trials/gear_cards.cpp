/*
 * Puts one piece of gear and some currency into the managers at start, then opens the set, evolve
 * and limit break popups on that same piece. OnStart has to run before the Show methods, since
 * they dereference gear or pass it on.
 */
#include "tests/trials/gear_cards.h"

#include "game/data/profile/profile_records.h"
#include "game/economy/currency_manager.h"
#include "game/gear/blacksmith/popup_gear_evolve.h"
#include "game/gear/blacksmith/popup_gear_limit_break.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/popup_info_gear_set.h"

namespace Varnholt {

constexpr int frostSpear = 81;

void GearCards::OnStart() {
  PlayerGearViewModel owned;
  owned.id = 1, owned.gearId = frostSpear, owned.level = 12, owned.mergeRarity = GearMergeRarity::Common;
  GearManager::Instance()->AddGear(owned, "", "");
  // Fetched back by the id given above, so the popups work on the manager's data instead of the
  // local record.
  gear = GearManager::Instance()->GetGearData(1);
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, 100000, "", "");
  CurrencyManager::Instance()->AddCurrency(CurrencyType::ShardGearWeapon, 100, "", "");
}

void GearCards::ShowSet() { popupInfoGearSet->Show(*gear, gear->ownerId); }
void GearCards::ShowEvolve() { popupGearEvolve->ShowDataEvolve(gear, nullptr); }

void GearCards::ShowLimitBreak() {
  popupGearLimitBreak->SetAtkStat(int(gear->CurrentAtk()), int(gear->NextLevelAtk()));
  popupGearLimitBreak->SetBuff(true, gear->epicBuff.typeGearBuff, gear->epicBuff.epicBuff);
  popupGearLimitBreak->Show(20, 40, nullptr);
}

}  // namespace Varnholt
