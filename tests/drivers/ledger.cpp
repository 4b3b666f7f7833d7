/*
 * Checks that what a player gained was paid for. Holdings::OfPlayer takes a snapshot, and a
 * Transaction goes from one snapshot to the next, replaying the differences at the prices of the
 * game's tables on a copy of the old wallet. The outcome has to match the new wallet, stamina
 * aside. The two steps do this between points that a script chooses; a Ledger does it after each
 * frame, with every snapshot becoming the base for the next.
 */
#include "tests/drivers/ledger.h"

#include <set>

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/buildings/building_data_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/popup_stamina.h"
#include "game/gear/blacksmith/gear_scrap_data.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

const CacheGameConfigs& Tables() { return CacheGameConfigs::Get(); }

// The model has to be in the table, since the result of the search is used unchecked.
const GearModel& ModelOf(const Holdings::Gear& gear) {
  return *std::ranges::find(Tables().gearConfigs.gears, gear.model, &GearModel::id);
}

/// Goes from one state of things to the next, and finds out what the wallet must have had to do with it.
class Transaction {
public:
  Transaction(const Holdings& before, const Holdings& after) : before(before), after(after), wallet(before.wallet) {}

  /// Ends with what doesn't add up; nothing when all does.
  std::string Objection() {
    // Has to come first, as it works out the expected amounts and also notes objections of its
    // own.
    Wallet();
    // Stamina is left out because nothing here works out how it moves. With 500 coins before, a
    // level for 120 and 400 coins now, the objection says 400 instead of 380.
    for (const auto& [currency, amount] : after.wallet)
      if (wallet[currency] != amount && currency != int(CurrencyType::Stamina))
        Object(EnumToText(TypeOf<CurrencyType>(), currency) + " went from " +
               std::to_string(before.wallet.at(currency)) + " to " + std::to_string(amount) + " instead of " +
               std::to_string(wallet[currency]));
    return objection;
  }

  // Gear is raised before UseUp, because Raise fills `risen`, by which UseUp tells merging from
  // scrapping. The amounts are added to the member, so this may run only once for each
  // Transaction; a second run would charge everything twice.
  const std::map<int, int64_t>& Wallet() {
    for (const auto& [id, hero] : after.heroes) Raise(id, hero);
    // `at` relies on both snapshots having the same slots, as OfPlayer notes every slot whether
    // open or not. The same holds for the channels below.
    for (const auto& [slot, isOpen] : after.trainingSlots)
      if (isOpen && !before.trainingSlots.at(slot))
        Pay(TrainingHeroManager::Instance()->GetSlotDataTraining(slot)->resourceUnlock);
    for (const auto& [id, gear] : after.gear) Raise(id, gear);
    UseUp();
    Build();
    for (const auto& [channel, isFollowed] : after.followed)
      if (isFollowed && !before.followed.at(channel))
        Move(CurrencyType::Gem, Qov::RemoteConfigSDK::Values().gemGetSocial);
    // The price depends on how many were bought before on that day. Going from 2 to 4 costs the
    // prices for 2 and 3; on another day the count starts at 0 again.
    for (int next = after.dayOfRefills == before.dayOfRefills ? before.refills : 0; next < after.refills; ++next)
      Move(CurrencyType::Gem, -PopupStamina::GetCurrentGemCost(next));
    return wallet;
  }

private:
  void Object(const std::string& text) { objection += "\n  " + text; }
  void Move(CurrencyType type, int64_t amount) { wallet[int(type)] += amount; }
  void Pay(const GameResource& price) { Move(CurrencyType(price.id), -price.amount); }

  void Raise(int id, const Holdings::Hero& hero) {
    if (!before.heroes.contains(id)) return Object("hero " + std::to_string(id) + " comes from nowhere");
    const Holdings::Hero& old = before.heroes.at(id);
    if (hero.isStoryRead && !old.isStoryRead) Move(CurrencyType::Gem, Qov::RemoteConfigSDK::Values().storyClaimedGem);
    // Each stage is paid by its own row: from 1 to 3 that is rows 2 and 3. The shards are those of
    // this very hero, so their currency comes from his id.
    for (int next = old.limitBreaks + 1; next <= hero.limitBreaks; ++next) {
      const auto& price = Tables().GetHeroUpgradeLimitBreakConfig(GameLimitBreak(next));
      Move(CurrencyType(FragmentIdGenerator::GetFragmentId(id)), -price.heroShard);
      Move(CurrencyType::Coin, -price.gold), Move(CurrencyType::Soul, -price.soul);
    }
    // Levels that arrive as a hero leaves training cost no coins or souls here. While he is still
    // in training, or was never in it, they are charged.
    const bool hasLearnt = old.isTraining && !hero.isTraining;
    for (int next = old.level + 1; next <= hero.level && !hasLearnt; ++next) {
      const auto& price = Tables().GetUpgradeLevelConfig(next);
      Move(CurrencyType::Coin, -price.gold), Move(CurrencyType::Soul, -price.soul);
    }
    // The loops above do nothing when a number falls, so a loss needs its own objection.
    if (hero.level < old.level || hero.limitBreaks < old.limitBreaks)
      Object("hero " + std::to_string(id) + " has lost what he had reached");
  }

  void Raise(int id, const Holdings::Gear& gear) {
    if (!before.gear.contains(id)) return Object("gear " + std::to_string(id) + " comes from nowhere");
    const Holdings::Gear& old = before.gear.at(id);
    // Merged gear may take over the level of a part, so its levels aren't charged here; Merge
    // judges them.
    if (gear.merged != old.merged) return risen.push_back(id);
    if (gear.level < old.level) Object("gear " + std::to_string(id) + " has lost levels");
    const GearModel& model = ModelOf(gear);
    for (int next = old.level + 1; next <= gear.level; ++next) {
      const GearLevelData& price = *GearManager::Instance()->GetGearLevelData(model.initialRarity, next);
      // The scrolls follow each other in the enum in the order of the slots, so the slot is an
      // offset from the first. Both enums have to keep that order, and so do the shards in UseUp.
      Move(CurrencyType(int(CurrencyType::ScrollSmith) + int(model.slot)), -price.amountScrollSmith);
      Pay(price.resource);
    }
  }

  /// Whatever is gone was taken up by gear that rose, or else scrapped.
  void UseUp() {
    std::vector<Holdings::Gear> gone;
    for (const auto& [id, gear] : before.gear)
      if (!after.gear.contains(id)) gone.push_back(gear);
    // As soon as one piece has risen, everything gone counts as a part of merges. A piece scrapped
    // between the same two snapshots would therefore be objected to.
    if (!risen.empty()) return Merge(gone);
    for (const Holdings::Gear& gear : gone) {
      const GearModel& model = ModelOf(gear);
      // Shards and scrolls go by the rarity reached through merging, while the refund below goes
      // by level and initial rarity.
      const GearScrap& row = *GetAsset<GearScrapData>("gear_scrap").Find(gear.merged);
      Move(CurrencyType(int(CurrencyType::ShardGear) + int(model.slot)), row.shard);
      Move(CurrencyType(int(CurrencyType::ScrollSmith) + int(model.slot)), row.scrollSmith);
      const GearData cost{.level = gear.level,
                          .limitBreak = GameLimitBreak(gear.limitBreaks),
                          .gearType = model.slot,
                          .initialRarity = model.initialRarity};
      // What was spent on levels comes back, hence no minus sign.
      for (const GameResource& spent : GearManager::Instance()->GetCostUpgradeToLevel(cost))
        Move(CurrencyType(spent.id), spent.amount);
    }
  }

  void Build() {
    for (const auto& [id, kind] : before.buildings)
      if (!after.buildings.contains(id)) Object("building " + std::to_string(id) + " is gone");
    for (const auto& [id, kind] : after.buildings) {
      const BuildingDataEntry& entry = *ServiceContainer::instance->GetEntryById(kind);
      // Only an id that wasn't there before is paid for; a building that was kept costs nothing
      // again.
      if (!before.buildings.contains(id)) Move(entry.buyCostCurrencyType, -entry.buyCost);
    }
    // From level 3 to 5 the rows for 4 and 5 are paid.
    for (int next = before.castleLevel + 1; next <= after.castleLevel; ++next) {
      const auto& price = Tables().GetBuildingUpgradeLevelConfig(next);
      Move(CurrencyType::Coin, -price.gold), Move(CurrencyType::Wood, -price.wood);
    }
  }

  // Collects the rarities that vanished and those that the risen pieces needed by their formulas,
  // and compares the two. Multisets ignore the order but keep the number, so two pieces of a
  // rarity can't be replaced by one.
  void Merge(const std::vector<Holdings::Gear>& gone) {
    std::multiset<GearMergeRarity> taken, needed;
    int highest = 0;
    for (const Holdings::Gear& gear : gone) taken.insert(gear.merged), highest = std::max(highest, gear.level);
    for (int id : risen) {
      const Holdings::Gear &old = before.gear.at(id), &now = after.gear.at(id);
      const auto& formulars = GearManager::MergeFormulars();
      // Found by the rarity before, and it has to lead straight to the rarity now, so a piece may
      // rise by one formula at most between two snapshots.
      const auto formular = std::ranges::find(formulars, old.merged, &GameGearMergeFormular::base);
      if (formular == formulars.end() || formular->merge != now.merged)
        return Object("gear " + std::to_string(id) + " has risen by no merge there is");
      needed.insert(formular->slot1);
      // A formula takes one further piece or two.
      if (formular->slot2) needed.insert(*formular->slot2);
      // A piece of level 4 that took up levels 7 and 2 has to come out at 7.
      if (now.level != std::max(old.level, highest)) Object("merged gear hasn't the highest level of its parts");
    }
    if (taken != needed) Object("merges took up " + std::to_string(taken.size()) + " pieces that don't fit");
  }

  // Only references, so both snapshots must outlive the Transaction.
  const Holdings &before, &after;
  std::map<int, int64_t> wallet;  // as it should be now
  std::vector<int> risen;
  std::string objection;
};

}  // namespace

// Each worn id has to be among the player's gear exactly once, so a duplicate is reported as well
// as a missing piece. The first find ends the search.
std::string WornByMistake() {
  const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  for (const PlayerHeroViewModel& hero : profile.heroes)
    for (int64_t worn : hero.GetGears())
      if (std::ranges::count(profile.gears, worn, &PlayerGearViewModel::id) != 1)
        return "hero " + std::to_string(hero.heroId) + " wears gear " + std::to_string(worn) + ", which is gone";
  return "";
}

Holdings Holdings::OfPlayer() {
  const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  const TrainingHeroManager& training = *TrainingHeroManager::Instance();
  Holdings all;
  // Notes every currency by name, even one the player has none of, so that all snapshots have the
  // same keys and can be compared entry by entry.
  for (const auto& [name, id] : TypeOf<CurrencyType>().names)
    all.wallet[int(id)] = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(id));
  for (const PlayerHeroViewModel& hero : profile.heroes)
    all.heroes[hero.heroId] = {hero.level, int(hero.LB), training.IsInTrainingHero(hero.heroId), hero.storyClaimed};
  for (const PlayerGearViewModel& gear : profile.gears)
    all.gear[gear.id] = {gear.gearId, gear.level, int(gear.LB), gear.mergeRarity};
  // Training slots are counted from 1, not from 0.
  for (int slot = 1; slot <= TrainingHeroManager::slotCount; ++slot)
    all.trainingSlots[slot] = training.IsSlotUnLocked(slot);
  for (const BuildingPlacementViewModel& building : profile.buildings) all.buildings[building.id] = building.buildingId;
  all.castleLevel = profile.castleLevel;
  using namespace ClaimRewardSocial;
  for (const char* channel : {hasClaimDiscord, hasClaimFacebook, hasClaimTiktok})
    all.followed[channel] = Qov::QovApp::Instance().GetBool(channel, false);
  const PopupStaminaData refills = profile.GetSerialize(PopupStamina::StaminaKey, PopupStaminaData());
  all.refills = refills.changeGemStamina, all.dayOfRefills = refills.dayResetStaminaChange;
  return all;
}

// The result is copied out before the temporary Transaction, which owns the wallet, is gone.
std::map<int, int64_t> Holdings::WalletAfter(const Holdings& next) const { return Transaction(*this, next).Wallet(); }

static void Balance(const Holdings& before, const Holdings& now) {
  // Without a change there is nothing to price, and worn gear isn't looked at either.
  if (now == before) return;
  if (const std::string objection = Transaction(before, now).Objection(); !objection.empty())
    throw Problem("the books don't balance:" + objection);
  if (const std::string mistake = WornByMistake(); !mistake.empty()) throw Problem(mistake);
}

// The notes stay with the testbed until the books are opened again. Balancing doesn't renew them,
// so a second balance still counts from the same opening.
static const StepForm openBooksStep("open the books", "notes all that heroes, gear and island have to do with",
                                    [](Testbed& game, const Step&) { game.Kept<Holdings>() = Holdings::OfPlayer(); });
static const StepForm balanceBooksStep("balance the books",
                                       "what has changed since they were opened is all paid, and all there",
                                       [](Testbed& game, const Step&) {
                                         Balance(game.Kept<Holdings>(), Holdings::OfPlayer());
                                       });

// Puts Check in as the hook and keeps the former one in the same move. The hook holds `this`, so a
// Ledger must stay at its place in memory while it lives.
Ledger::Ledger(Testbed& game, bool (*isOpen)())
    : game(game), isOpen(isOpen), othersAfterFrame(std::exchange(game.afterFrame, [this] { Check(); })) {}

// Restores the hook found at the beginning, so a hook set later has to be taken down before this
// one.
Ledger::~Ledger() { game.afterFrame = othersAfterFrame; }

void Ledger::Check() {
  std::optional<Holdings> now;
  if (isOpen()) now = Holdings::OfPlayer();
  if (now && before) Balance(*before, *now);
  // While the books are closed this becomes empty, so the first open frame only takes notes and
  // whatever happened in between isn't judged. If Balance throws, the old notes remain and the
  // other hook isn't called for that frame.
  before = std::move(now);
  if (othersAfterFrame) othersAfterFrame();
}

}  // namespace Varnholt
