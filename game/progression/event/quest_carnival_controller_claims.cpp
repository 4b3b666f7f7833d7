/// What the event pays and sells.
#include "engine/ui/rectangle.h"
#include "game/core/analytics/core_analytic.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_claim.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/reached_milestones.h"

namespace Varnholt {

namespace {

constexpr const char *questPopup = "07days_quest_popup", *packPopup = "07days_welfare_popup";
// One name for the claim of all milestones together, so while a batch is being paid, no second one
// can start.
constexpr const char* milestonesName = "event_milestones";

// Both the claim and the check for a claim under way take their name from here; they must agree,
// or a quest in payment would look free. Id 12 gives "event_quest_12".
std::string QuestName(int id) { return "event_quest_" + std::to_string(id); }

// Points into the player's own list, so a change made through it is what gets saved. Null while
// nobody plays or when the player has no such quest; don't keep it past a change of the list.
PlayerQuestCarnivalItem* FindCarnivalQuest(int id) {
  PlayerCarnivalQuest* event = QuestCarnivalController::Quest7DayCarnival();
  if (!event) return nullptr;
  auto quest = std::ranges::find(event->listPlayerQuestItem, id, &PlayerQuestCarnivalItem::questCarnivalId);
  return quest == event->listPlayerQuestItem.end() ? nullptr : &*quest;
}

/// False when another device was faster.
bool MarkQuest(int id, int score) {
  PlayerQuestCarnivalItem* quest = FindCarnivalQuest(id);
  // Sets the mark and reads the old one in a single step, so a second call for the same quest adds
  // no points.
  if (!quest || std::exchange(quest->hasClaim, true)) return false;
  int& points = QuestCarnivalController::Quest7DayCarnival()->totalQuestXp;
  // Added up in 64 bits, so that the sum can't overflow an int before Holdable sees it.
  points = Holdable(int64_t(points) + score);
  QuestCarnivalController::SaveCarnivalQuest(true);
  return true;
}

// All or none: every index is checked before the first mark is set. With {0, 1, 2} and 1 already
// claimed, 0 and 2 stay unmarked and nothing is saved. Somebody must be playing, and the indices
// must not be negative.
bool MarkMilestones(const std::vector<int>& indices) {
  std::vector<bool>& claimed = QuestCarnivalController::Quest7DayCarnival()->listGiftClaim;
  if (std::ranges::any_of(indices, [&](int index) { return index >= std::ssize(claimed) || claimed[index]; }))
    return false;
  for (int index : indices) claimed[index] = true;
  QuestCarnivalController::SaveCarnivalQuest(true);
  return true;
}

}  // namespace

/// False when nothing was paid.
Task<bool> QuestCarnivalController::Claim(RewardClaim claim, Callback<> onClaimed, Ref<Rectangle> objClaim) {
  // No value means that nothing was paid. An empty list is still a payment: the answer is true,
  // but there is nothing to show, so onClaimed is not handed on.
  const std::optional<std::vector<GameResource>> rewards = co_await PayClaim(std::move(claim));
  if (rewards && !rewards->empty()) ShowClaimed(*rewards, objClaim, onClaimed);
  co_return rewards.has_value();
}

// ---- quests

bool QuestCarnivalController::IsLockedDay(int day) {
  const PlayerCarnivalQuest* event = Quest7DayCarnival();
  // With countingDay 3, day 3 is open and day 4 is locked. While nobody plays, all days are.
  return !event || event->countingDay < day;
}

bool QuestCarnivalController::CheckHasClaimDaiLyQuestCarnival(int id) {
  const PlayerQuestCarnivalItem* quest = FindCarnivalQuest(id);
  // A quest that is being paid has no mark yet; without the second test it could be claimed again
  // in the meantime.
  return quest && (quest->hasClaim || IsBeingClaimed(QuestName(id)));
}

bool QuestCarnivalController::CheckCanClaimDailyQuestCarnival(int id) const {
  const PlayerCarnivalQuest* event = Quest7DayCarnival();
  return event && CheckCanClaimDailyQuestCarnival(id, event->countingDay);
}

bool QuestCarnivalController::CheckCanClaimDailyQuestCarnival(int id, int day) const {
  const QuestDayCarnivalItem* quest = questDataDefault->Find(id);
  // The day is an upper limit, not a match: for day 3 a quest of day 2 passes and one of day 4
  // doesn't. The counter has to reach valueGet, so 5 of 5 is enough. An id that the tables or the
  // player don't have is refused first, which keeps the later tests from reading through null.
  return quest && FindCarnivalQuest(id) && day >= quest->day && !CheckHasClaimDaiLyQuestCarnival(id) &&
         GetCurrentValue(quest->carnivalQuestType) >= quest->valueGet;
}

bool QuestCarnivalController::HasQuestCarnivalCanClaimInDay(int day) const {
  return std::ranges::any_of(questDataDefault->QuestItems(), [&](const QuestDayCarnivalItem& quest) {
    return CheckCanClaimDailyQuestCarnival(quest.id, day);
  });
}

Task<> QuestCarnivalController::ClaimDailyQuestCarnival(PlayerQuestCarnivalItem ques, Callback<> onClaimed,
                                                        Ref<Rectangle> objClaim) {
  const int id = ques.questCarnivalId;
  if (!CheckCanClaimDailyQuestCarnival(id)) co_return;
  // Find can't give null here, since the check above has already found this id in the tables.
  const QuestDayCarnivalItem& quest = *questDataDefault->Find(id);
  // Takes id and score by value, so marking needs nothing from the table entry while the payment
  // is under way.
  auto take = [id, score = quest.score] { return MarkQuest(id, score); };
  const std::string report = "day_quest_" + std::to_string(quest.day);
  // Claim got its own copy of onClaimed for the moment when the rewards have been seen; the call
  // below is the earlier one, for the mark.
  if (co_await Claim({QuestName(id), quest.resources, questPopup, report, take, QuestName(id)}, onClaimed, objClaim))
    onClaimed();
}

// ---- milestones

bool QuestCarnivalController::CheckHasClaimDaiLyQuestCarnivalPoint(int indexQuest) {
  const PlayerCarnivalQuest* event = Quest7DayCarnival();
  return event && indexQuest >= 0 && indexQuest < std::ssize(event->listGiftClaim) && event->listGiftClaim[indexQuest];
}

bool QuestCarnivalController::CheckCanClaimDailyQuestCarnivalPoint(int index) const {
  const PlayerCarnivalQuest* event = Quest7DayCarnival();
  const std::vector<Quest7DayCarnivalPoint>& points = dataQuestPointDefault->listQuestPoint;
  // The tables and the player's marks may differ in length, so the shorter one sets the limit:
  // with 8 milestones and 5 marks, index 5 is refused.
  return event && index >= 0 && index < std::min(std::ssize(points), std::ssize(event->listGiftClaim)) &&
         event->totalQuestXp >= points[index].questScoreRequest && !event->listGiftClaim[index] &&
         !IsBeingClaimed(milestonesName);
}

void QuestCarnivalController::ClaimDailyQuestCarnivalPoints(
    const Callback<int>& onClaimed, const std::function<Ref<Rectangle>(int index)>& onGetObjClaim) {
  const ReachedMilestones reached = FindReached(dataQuestPointDefault->listQuestPoint,
                                                [this](int i) { return CheckCanClaimDailyQuestCarnivalPoint(i); });
  const std::vector<int>& paying = reached.paying;
  // Logged before the empty case returns, so a tap that finds nothing to pay is reported too.
  CoreAnalytic::SafeLogEvent(false, EventName::days_quest_milestone_rewards_claim,
                             {{EventParam::chest_no, reached.count}});
  if (paying.empty()) return;
  // Holds copies of the callback and the indices, because it runs after this method has returned.
  auto seen = [onClaimed, paying] {
    for (int index : paying) onClaimed(index);
  };
  // There is one payment for the whole batch, so it flies from one place, that of the last index.
  // Taking the last one needs the return on empty above.
  const Ref<Rectangle> from = onGetObjClaim ? onGetObjClaim(paying.back()) : nullptr;
  // Not awaited: the method returns while the payment may still be going on.
  Claim({milestonesName, reached.rewards, questPopup, "day_quest_point_", [paying] { return MarkMilestones(paying); },
         milestonesName},
        {this, seen}, from);
}

// ---- packs

const PackInDayCarnivalData* QuestCarnivalController::GetPackDataByID(int id) const {
  // Ids are searched through all days and the first match wins, so they must differ between days
  // too. The result points into packDataDefault.
  for (const auto& [day, packs] : packDataDefault->listPackCarnival) {
    const auto pack = std::ranges::find(packs, id, &PackInDayCarnivalData::id);
    if (pack != packs.end()) return &*pack;
  }
  return nullptr;
}

int QuestCarnivalController::GetTimeBuyPackCarnival(int id) {
  const PlayerCarnivalQuest* event = Quest7DayCarnival();
  if (!event) return 0;
  // A pack without a record has not been bought yet and counts as 0.
  const auto pack = std::ranges::find(event->listPackBuyed, id, &PlayerCarnivalPackBuyedDto::id);
  return pack == event->listPackBuyed.end() ? 0 : pack->purchaseCount;
}

bool QuestCarnivalController::CheckCanBuyPackCarnival(int id) const {
  const PackInDayCarnivalData* pack = GetPackDataByID(id);
  return pack && GetTimeBuyPackCarnival(id) < pack->limitTimeBuy;
}

/// The price and the count go together.
bool QuestCarnivalController::TakePrice(const PackInDayCarnivalData& pack) const {
  // The order matters: a pack at its limit is refused before the currency is touched, and the
  // purchase is counted only once the price has been taken. With a limit of 3, a count of 2 lets
  // one more through.
  if (!CheckCanBuyPackCarnival(pack.id) ||
      !CurrencyManager::Instance()->RemoveCurrency(pack.currencyType, pack.price, packPopup,
                                                   "welfare_" + std::to_string(pack.id)))
    return false;
  Quest7DayCarnival()->IncreasePurchasePack(pack.id);
  SaveCarnivalQuest(true);
  return true;
}

Task<> QuestCarnivalController::BuyPackCarnival(PackInDayCarnivalData dt, Callback<> onClaimed,
                                                Ref<Rectangle> objClaim) {
  const std::string id = std::to_string(dt.id);
  auto take = [this, dt] { return TakePrice(dt); };
  // Carries the count from before this purchase, so each purchase of a pack has a name of its own:
  // "event_pack_7 0" for the first, "event_pack_7 1" for the second. A quest is paid once and does
  // without a number.
  const std::string gain = "event_pack_" + id + " " + std::to_string(GetTimeBuyPackCarnival(dt.id));
  const bool isBought = co_await Claim({"event_pack_" + id, dt.listResource, packPopup, "welfare_" + id, take, gain},
                                       onClaimed, objClaim);
  // After a purchase the callback is in the hands of Claim; calling it here as well would announce
  // the rewards before they were seen.
  if (!isBought) onClaimed();
}

// ---- what waits

bool QuestCarnivalController::HasRewardCanClaim() {
  // Exists comes first, so this can be asked before there is a controller.
  return Exists() && (Instance()->HasQuestCarnivalCanClaim() || Instance()->HasQuesCarnivalPointCanClaim());
}

bool QuestCarnivalController::HasQuestCarnivalCanClaim() const {
  const PlayerCarnivalQuest* event = Quest7DayCarnival();
  return event && HasQuestCarnivalCanClaimInDay(event->countingDay);
}

bool QuestCarnivalController::HasQuesCarnivalPointCanClaim() const {
  const std::vector<Quest7DayCarnivalPoint>& points = dataQuestPointDefault->listQuestPoint;
  // A milestone that asks for 0 points is reached from the start. It is skipped here, or it would
  // report a waiting reward to a player who has earned nothing.
  for (int i = 0; i < std::ssize(points); ++i)
    if (points[i].questScoreRequest >= 1 && CheckCanClaimDailyQuestCarnivalPoint(i)) return true;
  return false;
}

}  // namespace Varnholt
