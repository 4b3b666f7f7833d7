/*
 * Settles a battle once: it picks the winning or losing function for the mode from a table, pays
 * the outcome and keeps the result in paid. The profile is copied before an ending runs, because
 * endings move the player on and later steps need the old chapter and round. Local raids bypass
 * the table and draw on their own reward config. FetchRest later adds rewards that arrive late,
 * and GiveUpRun pays for an abandoned campaign run without going through Settle.
 */
#include "game/battle/results/battle_settlement.h"

#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/end_game_function.h"
#include "game/battle/results/late_pay.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/tutorial_game_reward_config.h"
#include "game/economy/chest_data_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/campaign_data.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/pve/stages/defender_game_state.h"
#include "game/pvp/match_making_manager.h"
#include "game/roguelike/roguelike_system.h"
#include "game/roguelike/star_system.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

constexpr float lostRaidShare = 0.2f;  // of what a won one would have paid

/// What a mode pays once it has moved the player on. The names are for reports.
struct Outcome {
  std::vector<GameResource> rewards;
  std::string location, event;
};

// Needs a profile. Settle asks IsForSomebody before it lets an ending run.
VnUserProfile& Player() { return *QovApp::Instance().profile; }

float BuildingDamageRatio() {
  const StarSystem* stars = BattleController::instance->Get<StarSystem>();
  // Without a StarSystem the ratio is 0, and the currency that local raids scale by it comes to 0
  // as well.
  return stars ? stars->GetPerHpBuilding() : 0;
}

/// Adds what can be had only once: two phones may win the same without knowing of each other.
void AddOnce(std::vector<GameResource>& rewards, const std::string& what, const std::vector<GameResource>& once) {
  // A named local that lives until the function ends, so the roll and the notes below happen
  // within its lifetime.
  const Qov::GainFor gain(what);
  const ProcessRewardResult rolled = ChestDataManager::RollListReward(once);
  for (const GameResource& reward : rolled.rewards)
    if (reward.itemCategory == ItemCategory::Currency) Qov::NamedGains::Note(Player(), what, reward.id, reward.amount);
  // What the roll lists as missing is added too, though only rolled currency has been noted above.
  for (const auto* list : {&rolled.rewards, &rolled.missing}) rewards.insert(rewards.end(), list->begin(), list->end());
}

// ---- campaign

/// Of a first win, what a later one would have brought may come from two phones.
void AddPay(std::vector<GameResource>& rewards, const DataRound& stage, std::vector<GameResource> pay) {
  // Splits the pay by what a repeated win would bring. If a first win gives 100 of a currency and
  // a later one 30, then 30 are added directly and the other 70 go through AddOnce. For a stage
  // won before, the pay is winRewards itself and nothing is left over. The list is a copy, so
  // lowering its amounts leaves the stage's table alone.
  for (GameResource& reward : pay)
    for (const GameResource& later : stage.winRewards) {
      const bool isSame = later.itemCategory == reward.itemCategory && later.id == reward.id;
      const int share = isSame ? std::min(later.amount, reward.amount) : 0;
      if (share == 0) continue;
      rewards.push_back(later);
      rewards.back().amount = share;
      reward.amount -= share;
    }
  std::erase_if(pay, [](const GameResource& reward) { return reward.amount == 0; });
  AddOnce(rewards, "first wins", pay);
}

/// Of the first `count` stages of the chapter. From now on they have been won before.
std::vector<GameResource> TakeRewardsOfStages(int count) {
  std::vector<GameResource> rewards;
  const std::vector<DataRound>& stages = PVEDataManager::GetCurrentRPGLevel().levelData.listRound;
  for (int round = 0; round < std::min(count, int(stages.size())); ++round)
    AddPay(rewards, stages[size_t(round)], BattleSettlement::PayOfStage(round));
  // This must follow the loop, since PayOfStage asks whether a stage was won before; raised
  // earlier, first wins would be paid as repeats. A count of 3 marks round 2 as reached, and a
  // count of 0 marks nothing.
  if (count > 0) Player().UpdateMaxPlayerRound(Player().currentRpgLevel, count - 1);
  return rewards;
}

/// The home screen asks for a rating after two of the chapters, once each.
void FlagRating(int level) {
  const int chapter = Qov::RemoteConfigSDK::Values().chapterShowRating;
  const std::string key = "ShowRatingPopup_Chapter_" + std::to_string(level + 1);
  // The level counts from 0: with chapterShowRating at 3, levels 2 and 4 pass, which are the third
  // and fifth chapters. The key for each chapter keeps a second win from asking again.
  if ((level + 1 != chapter && level != chapter + 1) || Preferences::GetInt(key) == 1) return;
  Preferences::SetInt(key, 1);
  Preferences::SetInt("ShowRatingPopup", 1);
}

Outcome WinChapter() {
  // The current round is won too, hence the 1: at round 9 a win pays stages 0 to 9, while a loss
  // pays 0 to 8.
  std::vector<GameResource> rewards = TakeRewardsOfStages(Player().currentRpgRound + 1);
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllRewards(rewards);
  // Comes before UpdateRpg, so that the chapter just won is looked at and not the next one.
  FlagRating(PVEDataManager::GetCurrentRPGLevel().level);
  Player().UpdateRpg(Player().currentRpgLevel + 1, 0);
  PVEDataManager::Instance()->ResetData();
  EventDispatcher::PostEvent(EventID::ClearChapter);
  return {std::move(rewards), "pve", "pve_win"};
}

Outcome LoseChapter() {
  // Fetched before the round is set back to 0, so that loseRewards are those of the stage that was
  // lost.
  const DataRound& lost = PVEDataManager::GetCurrentRPGRound();
  std::vector<GameResource> rewards = TakeRewardsOfStages(Player().currentRpgRound);
  rewards.insert(rewards.end(), lost.loseRewards.begin(), lost.loseRewards.end());
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectCurrencyRewards(rewards);
  Player().UpdateCurrentRpg(0);
  PVEDataManager::Instance()->ResetData();
  return {std::move(rewards), "pve", "pve_lose"};
}

// ---- raids

Outcome EndRaid(GameMatchStatus status) {
  const std::optional<MatchMakingResponse>& match = MatchMakingManager::Instance()->currentResponse;
  std::vector<ChestData> chests;
  if (const auto& system = RoguelikeSystem::instance)
    chests = status == GameMatchStatus::WIN ? system->AllChests() : system->listChestCollected;
  // The chests travel with the submitted result, and the outcome names no rewards of its own. A
  // win hands in all chests, a loss only the collected ones. Without a match nothing is submitted.
  if (match)
    EndGameFunction::SubmitPvpResult(match->matchId, status, 0, BuildingDamageRatio(),
                                     FindAll<BaseHeroController>(true),
                                     ChestDataManager::GetFlatListChest(chests, BattleMode::Pvp));
  return {};
}
Outcome WinRaid() { return EndRaid(GameMatchStatus::WIN); }
Outcome LoseRaid() { return EndRaid(GameMatchStatus::LOSE); }

bool IsCurrency(const GameResource& reward, CurrencyType type) {
  return reward.itemCategory == ItemCategory::Currency && reward.id == int(type);
}

Outcome WinLocalRaid(std::vector<GameResource> rewards) {
  CoreData::Instance()->globalData.CompleteLocalMap(false, true);
  std::erase_if(rewards, [](const GameResource& reward) { return reward.amount < 1; });
  // Logged before the scaling below, so the log holds the full amounts.
  Qov::ServerLogIngression::EnqueueLog("Receive", "ClaimFtueReward", "Currency",
                                       {{"Rewards", ParseJson(ToJson(rewards))}});
  // At a ratio of 0.5, 101 of a currency become 50, as fractions are cut off. League and adventure
  // points stay whole.
  for (GameResource& reward : rewards)
    if (reward.itemCategory == ItemCategory::Currency && !IsCurrency(reward, CurrencyType::LeaguePoint) &&
        !IsCurrency(reward, CurrencyType::AdventurePoint))
      reward.amount = int(BuildingDamageRatio() * float(reward.amount));
  return {std::move(rewards), "pvp", "pvp_win"};
}

Outcome LoseLocalRaid(std::vector<GameResource> rewards) {
  CoreData::Instance()->globalData.CompleteLocalMap(false, false);
  // A loss takes both kinds of points to 0 and cuts currency twice: 200 at a ratio of 0.5 give
  // 100, and the share of 0.2 leaves 20. Other items keep their amount.
  for (GameResource& reward : rewards) {
    if (reward.id == int(CurrencyType::LeaguePoint) || reward.id == int(CurrencyType::AdventurePoint))
      reward.amount = 0;
    else if (reward.itemCategory == ItemCategory::Currency)
      reward.amount = int(BuildingDamageRatio() * float(reward.amount) * lostRaidShare);
  }
  return {std::move(rewards), "pvp", "pvp_lose"};
}

// ---- the other modes

Outcome WinDefence() {
  const DefenderGameState& run = *DefenderModeManager::Instance()->state;
  const int rounds = PVEDataManager::GetCountDefenderLevel();
  // Round 8 with 3 spawn groups becomes 11, or 10 if there are only 10 levels. The rewards below
  // are asked for with the raised round.
  Player().defenderRound = std::min(Player().defenderRound + int(run.spawnGroupManagers.size()), rounds);
  return {PVEDataManager::GetDefenderResources(run.currentStep, Player().defenderRound, true), "Defender",
          "Defender_win"};
}

/// The rounds that were cleared, and the one that was lost.
Outcome LoseDefence() {
  // The step counts from 0, so a loss at step 2 asks for three rounds.
  const int rounds = DefenderModeManager::Instance()->state->currentStep + 1;
  return {PVEDataManager::GetDefenderResources(rounds, Player().ClampDefenderRound(), false), "Defender",
          "Defender_lose"};
}

Outcome WinTower() {
  const TowerData& tower = *ServiceContainer::instance->bossTowerData;
  const int level = Player().currentTowerBossLevel, next = std::min(level + 1, int(tower.towerLevelData.size()));
  std::vector<GameResource> rewards = tower.GetRewards(level);
  // With 50 floors, a win at 49 moves on to 50 and goes through AddOnce, while a win at 50 stays
  // there and keeps its rewards as they are. The exchange empties the list before AddOnce fills it
  // again, so nothing is in it twice.
  if (next > level)
    AddOnce(rewards, "tower floors", std::exchange(rewards, {}));  // the last one is won again and again
  // Added after AddOnce, so that what was collected on the way is not treated as a gain to be had
  // only once.
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllRewards(rewards);
  QovApp::Instance().SetInt("TowerBoss", level);
  Player().UpdateCurrentTower(next, 1);
  return {std::move(rewards), "game_event", "lonely_tower_battle"};
}

Outcome WinRush() {
  const FarmModeManager& rush = *FarmModeManager::Instance();
  // A reference into the profile, so the next line writes the record itself. The maximum keeps a
  // lower level, played again, from reducing it.
  int& highest = rush.IsCoin() ? Player().coinTowerLevel : Player().soulTowerLevel;
  highest = std::max(highest, rush.Level());
  return {rush.Rewards(), "game_event", rush.IsCoin() ? "gold_rush_battle" : "soul_rush_battle"};
}

Outcome PayNothing() { return {}; }

// A mode without a row here gets no payment from Settle; its kills and a loss are still announced.
constexpr struct {
  BattleMode mode;
  Outcome (*win)();
  Outcome (*lose)();
} endings[] = {
    {BattleMode::Campaign, WinChapter, LoseChapter},  {BattleMode::Pvp, WinRaid, LoseRaid},
    {BattleMode::Defender, WinDefence, LoseDefence},  {BattleMode::Tower, WinTower, PayNothing},
    {BattleMode::FarmResources, WinRush, PayNothing},
};

}  // namespace

bool BattleSettlement::IsForSomebody() { return QovApp::Instance().profile && ChestDataManager::Exists(); }

bool BattleSettlement::IsLocalRaid() {
  return BattleController::IsMode(BattleMode::Pvp) && CoreData::Instance()->globalData.IsUseLocalData();
}

const std::vector<GameResource>& BattleSettlement::PayOfStage(int round) {
  static const std::vector<GameResource> nothing;
  const std::vector<DataRound>& stages = PVEDataManager::GetCurrentRPGLevel().levelData.listRound;
  // The cast turns a negative round into a huge number, so this one check covers both ends.
  if (size_t(round) >= stages.size()) return nothing;
  const bool wasWon = PVEDataManager::HasReceivedFirstWinRewards(Player().currentRpgLevel, round);
  return wasWon ? stages[round].winRewards : stages[round].firstWinRewards;
}

void BattleSettlement::CountKills(int kills) {
  // Takes the running total and posts only the growth: totals of 5 and then 8 post 5 and then 3. A
  // lower total posts nothing and does not lower the mark.
  if (kills > killsCounted) EventDispatcher::PostEvent(EventID::DefeatCreep, this, kills - killsCounted);
  killsCounted = std::max(kills, killsCounted);
}

void BattleSettlement::Settle(GameMatchStatus status) {
  // Stands before the guard below, so a repeated call still reports kills made since the first
  // one, but pays nothing again.
  CountKills(BattleController::instance->KillCount());
  if (std::exchange(isSettled, true)) return;
  isWon = status == GameMatchStatus::WIN;
  if (!isWon) EventDispatcher::PostEvent(EventID::LoseGame, this);
  const BattleMode mode = BattleController::instance->battleMode;
  const auto ending = std::ranges::find(endings, mode, [](const auto& one) { return one.mode; });
  if (!IsForSomebody() || ending == std::end(endings)) return;

  before = std::make_shared<const VnUserProfile>(Player());
  battle = TextForm<Guid>::ToText(Guid::New());
  Outcome outcome;
  if (IsLocalRaid()) {
    if (ftueRewardConfig) outcome = (isWon ? WinLocalRaid : LoseLocalRaid)(ftueRewardConfig->GetCompleteReward(false));
  } else {
    // A raid with a match is paid under the id of that match, other battles under the fresh one.
    // FetchRest asks with the same id.
    if (const auto& match = MatchMakingManager::Instance()->currentResponse; mode == BattleMode::Pvp && match)
      battle = TextForm<Guid>::ToText(match->matchId);
    outcome = (isWon ? ending->win : ending->lose)();
  }
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  paid = LatePay::Pay(battle, outcome.rewards, outcome.location, outcome.event);
  if (IsLocalRaid()) paid = outcome.rewards;  // it names also what comes to nothing
  CacheGameConfigs::Get().listBattleResource = paid;
  if (mode != BattleMode::Campaign) return;
  // Looks at the copy, because WinChapter has already moved the player on; level 0 is the first
  // chapter.
  if (isWon && before->currentRpgLevel == 0) FreeSecondHero();
  EndGameFunction::SubmitPveResult(before->currentRpgLevel, before->currentRpgRound, status, 0, 0,
                                   FindAll<BaseHeroController>(true), {}, paid);
}

/// Whoever has won that chapter before knows her.
void BattleSettlement::FreeSecondHero() {
  const int hero = Qov::RemoteConfigSDK::Values().freeSecondHeroId;
  // Read before AddHero, since the last line still has to know whether she is new. A new hero sets
  // freedHero, and so does an owned one while the old rpgLevel was 0; otherwise it stays as it
  // was.
  const bool isOwned = HeroCollectionManager::Instance()->IsUnlockedHero(hero);
  if (!isOwned) HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, hero, 1}});
  if (!isOwned || before->rpgLevel == 0) freedHero = hero;
}

std::vector<GameResource> BattleSettlement::GiveUpRun() {
  // A copy, since LoseChapter resets the run while its loot and kills are still needed below.
  const PVEPlayerData run = PVEDataManager::CurrentData();
  Outcome outcome = LoseChapter();
  outcome.rewards.push_back({ItemCategory::Currency, int(CurrencyType::Coin), run.loot.gold});
  outcome.rewards.push_back({ItemCategory::Currency, int(CurrencyType::Soul), run.loot.soul});
  // Settle posts these two events for a fought battle; LoseChapter does not, so they are posted
  // here.
  EventDispatcher::PostEvent(EventID::DefeatCreep, nullptr, run.KillCount);
  EventDispatcher::PostEvent(EventID::LoseGame);
  return LatePay::Pay(TextForm<Guid>::ToText(Guid::New()), outcome.rewards, outcome.location, outcome.event);
}

Task<bool> BattleSettlement::FetchRest() {
  // The id is set only once Settle gets as far as paying, so without one there is nothing to wait
  // for.
  if (battle.empty()) co_return true;
  const LatePay::Paid late = co_await LatePay::Fetch(battle, true);
  // If this object has gone during the wait, its members stay untouched, but the caller still gets
  // the answer.
  if (!IsAlive()) co_return late.isAll;
  paid.insert(paid.end(), late.rewards.begin(), late.rewards.end());
  // Set again, since the list that Settle stored lacks the late rewards.
  CacheGameConfigs::Get().listBattleResource = paid;
  co_return late.isAll;
}

}  // namespace Varnholt
