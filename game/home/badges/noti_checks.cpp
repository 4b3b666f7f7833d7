// What each kind of red dot promises.
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/details/hero_dresser.h"
#include "game/hero_management/hero_readiness.h"
#include "game/home/badges/noti_button.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/pvp/data_league_manager.h"
#include "game/pvp/defence/popup_battle_log_rewards.h"
#include "game/pvp/league_helper.h"
#include "game/roguelike/relics/relic_card_canvas.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

// The checks below test this before they look at a feature's data, so a locked feature shows no
// dot.
bool IsOpen(std::string_view feature) { return ServiceContainer::instance->IsFeatureUnlock(feature); }
int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

HeroList Team() { return ServiceContainer::instance->heroCollectionDataManagementService->GetTeamDataNotNull(); }

}  // namespace

// ---- shop

bool NotiButton::CheckNoticeGaChaChest() {
  // Which offer is found does not matter here, just that there is one: a free silver chest, or an
  // obsidian one for a key or for gems.
  return GachaDraw::FirstAffordable({{ChestType::Silver, 1, ChestOpenType::Free},
                                     {ChestType::Obsidian, 1, ChestOpenType::Key},
                                     {ChestType::Obsidian, 1, ChestOpenType::Gem}})
      .has_value();
}

/// One of those that cost only a video, once a day.
static bool IsFreePackLeft() {
  const ShopDataManager& shop = *ShopDataManager::Instance();
  // The remote switch comes first: with the shop's videos turned off, packs that are left do not
  // count. Otherwise a single pack not sold out is enough.
  return Qov::RemoteConfigSDK::Values().enable_shop_ads &&
         std::ranges::any_of(shop.shopData->listPackGridAds, [&](const auto& pack) { return !shop.IsSoldOut(pack); });
}

bool NotiButton::CheckShop() { return CheckNoticeGaChaChest() || IsFreePackLeft(); }

// ---- heroes and gear

bool NotiButton::CheckHeroManagement() {
  // Looks through all heroes that the player has, not just the team as the gear checks do. One
  // hero who can break a limit, level up or is newly unlocked lights the dot.
  return std::ranges::any_of(HeroCollectionManager::Instance()->MyHeroes(), [](const std::shared_ptr<HeroData>& hero) {
    const HeroReadiness ready = HeroReadiness::Of(*hero);
    return ready.canBreakLimit || ready.canLevelUp || PlayerPrefsData::CheckNewHeroUnlocked(hero->id);
  });
}

bool NotiButton::CheckNoticeGear() {
  auto canDressBetter = [](const std::shared_ptr<HeroData>& hero) { return HeroDresser::IsBetterGearFree(hero->id); };
  // Includes the equipment check, so whenever the Equipment dot has a reason, this one has it too.
  // The search for better free gear runs only when that check finds nothing.
  return CheckNoticeEquipment() || std::ranges::any_of(Team(), canDressBetter);
}

bool NotiButton::CheckNoticeEquipment() {
  const GearManager& gears = *GearManager::Instance();
  // Fetched once, outside the search, and not again for each piece of gear.
  const HeroList team = Team();
  return std::ranges::any_of(gears.GetAllItemGear(), [&](const std::shared_ptr<GearData>& gear) {
    // The cheap tests come first: gear with owner -1 drops out, then gear of heroes outside the
    // team, and only the rest is checked for a rise in rarity.
    return gear->ownerId != -1 && std::ranges::find(team, gear->ownerId, &HeroData::id) != team.end() &&
           gears.CheckRarityUpAbleGear(gear->uniqueID).IsReady();
  });
}

bool NotiButton::CheckNotiBlackSmith() { return GearManager::Instance()->IsAnyAutoMerge(); }

// ---- progress

bool NotiButton::CheckNotiRelic() {
  const RelicDatabase& relics = *RelicDatabase::Instance();
  // The exact price is enough: at a price of 100, 100 coins will do, and a free roll needs none.
  const bool isAffordable = RelicCardCanvas::IsRollFree() || Held(CurrencyType::Coin) >= relics.GetRollPrice();
  // Being able to pay is not enough; with an empty list from GetUniqRelicCard there is no dot.
  return IsOpen("Relic") && isAffordable && !relics.relicCardDB->GetUniqRelicCard(false).empty();
}

bool NotiButton::CheckNotiBase() {
  const int next = QovApp::Instance().profile->castleLevel + 1;
  // When no building is configured for the next level, the castle cannot rise further. Leaving
  // here also means that a price is asked only for a level that exists.
  if (!IsOpen("Base") || !ServiceContainer::instance->GetBuildingConfigByIdAndLevel(castleId, next)) return false;
  const BuildingUpgradeLevelConfigModel& price = CacheGameConfigs::Get().GetBuildingUpgradeLevelConfig(next);
  return Held(CurrencyType::Coin) > price.gold && Held(CurrencyType::Wood) > price.wood;
}

bool NotiButton::CheckQuestAndDaily() {
  // The same two functions stand behind the Quest and DailyRewards kinds, so this dot agrees with
  // those two.
  return QuestController::HasRewardCanClaim() || DailyRewardManager::HasRewardCanClaim();
}

bool NotiButton::CheckBattlePass() { return IsOpen("BattlePass") && BattlePassManager::IsAnyUnclaimedRewards(); }
bool NotiButton::CheckCarnivalQuest() { return QuestCarnivalController::HasRewardCanClaim(); }

bool NotiButton::CheckAfkCollect() {
  // Either is enough: a quick collect by video still left, or rewards already gathered.
  const AfkCollectController& expedition = *AfkCollectController::instance;
  return expedition.GetQuickCollectByAdsSlot() > 0 || !expedition.GetCurrentTimeCollectRewards().empty();
}

Task<bool> NotiButton::CheckAdventureLog() {
  const std::vector<int> claimed = co_await AdventureLogManager::GetListClaimedAsync();
  // Taken after the wait, so no reference into the table is held while the task is suspended.
  const std::vector<AdventureLogLevelData>& levels =
      ServiceContainer::instance->adventureLogData->adventureLogLevelData;
  co_return std::ranges::any_of(levels, [&](const AdventureLogLevelData& level) {
    // A level counts once it is passed and missing from the claimed list: with levels 1 to 3
    // passed and 1 and 2 claimed, level 3 lights the dot. The two tests use different keys,
    // UnlockIndex for passing and level for claiming.
    return AdventureLogManager::HasPassLevel(level.UnlockIndex()) && std::ranges::count(claimed, level.level) == 0;
  });
}

// ---- other players

/// Also the first rank of the next tier pays.
Task<bool> NotiButton::CheckLeague() {
  // Leaves before the request, so a locked league or a player who is not logged in costs no call.
  if (!IsOpen("League") || !QovApp::Instance().isLoggedIn) co_return false;
  DataLeagueManager& league = *DataLeagueManager::Instance();
  // The standing and the rank are read from the manager afterwards, so its data has to be there
  // first.
  co_await league.GetDataAsync();
  const CurrentLeagueParticipantViewModel standing = league.GetCurrentPlayerTableLeague();
  const GameLeagueTier tier = LeagueHelper::GetTier(league.GetPlayerInfoRankTable(standing.star).rank);
  // Legend is taken by itself, with its own last rank as the limit, because the other branch steps
  // to the tier one number higher. That step relies on the tiers being numbered in rising order.
  const GameLeagueRank last = tier == GameLeagueTier::Legend
                                  ? LeagueHelper::GetTierRank(tier).back()
                                  : LeagueHelper::GetTierRank(GameLeagueTier(int(tier) + 1)).front();
  co_return std::ranges::any_of(standing.participantRanks, [&](const ParticipantRankViewModel& reached) {
    // Ranks are compared by their order. If the next tier starts at the rank with number 4, an
    // unclaimed rank 4 still counts and 5 does not.
    return !reached.IsReceived() && reached.rank <= last;
  });
}

Task<bool> NotiButton::CheckBattleLog() {
  // Asks the backend anew at each look; with no raids in the answer there is no dot.
  const std::vector<PlayerDefenseBattleResponse> raids =
      co_await QovApp::Instance().battleService.GetLatestDefensePvpRecords();
  co_return std::ranges::any_of(raids, [](const PlayerDefenseBattleResponse& raid) {
    auto pays = [](const GameResource& reward) { return reward.amount > 0; };
    // Being unpaid is not enough: a raid whose rewards are all zero, or that lists none, has
    // nothing to collect and lights no dot.
    return PopupBattleLogRewards::IsUnpaid(raid) && std::ranges::any_of(raid.defenderRewards, pays);
  });
}

}  // namespace Varnholt
