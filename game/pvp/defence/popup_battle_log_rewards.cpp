/*
 * Groups raids whose defence rewards are still unpaid into claims, offers them in a popup and pays
 * them when it closes. Show keeps the claims next to the summed list on display, as the sum alone
 * no longer tells which raid earned what. Close starts one Claim per group, which runs on without
 * the popup: it asks the backend under an unchanged id, takes the notes back once that agrees and
 * then adds the currency. A static counter of claims under way tells others when the raids can be
 * loaded again.
 */
#include "game/pvp/defence/popup_battle_log_rewards.h"

#include "engine/base/log.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/battle_records.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/rewards/item_reward_show_ui.h"

namespace Varnholt {

constexpr int triesToClaim = 3;  // each asks several times by itself
constexpr int pauseBetweenTries = 2000;

static std::string NoteOf(const Guid& match) { return "defence " + TextForm<Guid>::ToText(match); }

std::vector<DefenceClaim> DefenceClaim::Of(const std::vector<PlayerDefenseBattleResponse>& raids) {
  const Qov::UnpaidClaims::Notes noted = Qov::UnpaidClaims::OfKind("defence ");
  // One new id for this whole call, so that all raids without a note end up in one claim.
  const std::string fresh = std::string(Qov::SetBattleClaimedCommand::noted) + TextForm<Guid>::ToText(Guid::New());
  std::vector<DefenceClaim> claims;
  for (const PlayerDefenseBattleResponse& raid : raids) {
    if (!PopupBattleLogRewards::IsUnpaid(raid)) continue;
    // A noted raid keeps the id it was claimed under before, so that asking again isn't a new
    // claim. With raids A, B and C, of which only B is noted, A and C share the fresh id and B
    // gets a claim of its own.
    const std::string id = noted.Get(NoteOf(raid.matchId), fresh);
    auto claim = std::ranges::find(claims, id, &DefenceClaim::id);
    if (claim == claims.end()) claim = claims.insert(claim, {id});
    claim->raids.push_back({raid.matchId, raid.defenderRewards});
  }
  return claims;
}

Qov::UnpaidClaims::Notes DefenceClaim::Notes() const {
  Qov::UnpaidClaims::Notes notes;
  for (const Raid& raid : raids) notes[NoteOf(raid.match)] = id;
  return notes;
}

std::vector<GameResource> DefenceClaim::Rewards() const {
  std::vector<GameResource> all;
  for (const Raid& raid : raids)
    for (const GameResource& reward : raid.rewards) MergeReward(all, reward);
  return all;
}

void PopupBattleLogRewards::OnStart() {
  BasePopup::OnStart();
  x2Button->clicked.Add(this, &PopupBattleLogRewards::OnX2ButtonClicked);
}

void PopupBattleLogRewards::Show(std::vector<GameResource> listRewards, int timesHeld, bool isX2,
                                 std::vector<DefenceClaim> offered) {
  _listRewards = std::move(listRewards);
  _offered = std::move(offered);
  _timesHeld = timesHeld;
  isClaimed = false;
  node->SetActive(true);
  CoreAnalytic::SafeLogEvent(false, EventName::base_defend_popup_appear);
  noteText->SetText(Localized("DEFENCE_HELD_TIMES", {timesHeld}));
  if (isX2) x2Button->node->SetActive(false);
  for (Node* old : rewardContent->Children()) Destroy(old);
  for (const GameResource& reward : _listRewards) {
    ItemRewardShowUI* cell = Copy(itemPrefab, rewardContent.Get());
    cell->SetData(reward, GetRewardBackgroundSprite(CurrencyType(reward.id)));
    cell->SetVisual(true);
  }
}

bool PopupBattleLogRewards::IsUnpaid(const PlayerDefenseBattleResponse& raid) {
  // The note counts too: the backend may have marked the raid as received while its answer got
  // lost, and then the currency was never added here.
  return !raid.isReceivedRewards || Qov::UnpaidClaims::IsNoted(NoteOf(raid.matchId));
}

// ---- twice as much

void PopupBattleLogRewards::OnX2ButtonClicked() {
  // Blocks a second request while a video is asked for; OnDoubleReward unlocks it however that
  // ends.
  x2Button->SetInteractable(false);
  AdsManager::Instance()->ShowRewardAds(VideoReward::X2Rewards, {this, &PopupBattleLogRewards::OnDoubleReward},
                                        "defending_rewards");
}

void PopupBattleLogRewards::OnDoubleReward(bool completed) {
  x2Button->SetInteractable(true);
  // The popup may have been closed in the meantime. Its claims then run with copies of their own,
  // which doubling here wouldn't reach.
  if (!completed || isClaimed) return;
  // Both lists have to be doubled: this one is displayed, the one in the claims is paid. 50 coins
  // become 100 in each.
  for (GameResource& reward : _listRewards) reward = reward * 2;
  for (DefenceClaim& claim : _offered)
    for (DefenceClaim::Raid& raid : claim.raids)
      for (GameResource& reward : raid.rewards) reward = reward * 2;
  node->SetActive(false);
  // Show takes the lists by value, so the members are moved out before it assigns them anew. It
  // also resets isClaimed, which lets the Close below pay the doubled amounts.
  Show(std::move(_listRewards), _timesHeld, true, std::move(_offered));
  Close();
}

// ---- the pay

void PopupBattleLogRewards::Close() {
  // Only the first Close after a Show pays; a repeated one merely closes.
  if (!std::exchange(isClaimed, true))
    for (const DefenceClaim& claim : _offered) Claim(claim);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_base_defend_popup_close);
  BasePopup::Close();
}

/// Goes on without the popup. A claim whose answer was lost is made again.
Task<> PopupBattleLogRewards::Claim(DefenceClaim claim) {
  Qov::QovApp& app = Qov::QovApp::Instance();
  // The account can change during any wait, and the rewards must not land in another player's
  // wallet.
  const std::string player = app.id;
  const Qov::UnpaidClaims::Notes notes = claim.Notes();
  std::vector<Guid> matches;
  for (const DefenceClaim::Raid& raid : claim.raids) matches.push_back(raid.match);
  // Raised before the first wait and lowered after the loop, ahead of every return, so that
  // IsClaiming covers all tries and can't stay true after a failure.
  ++*claims;
  bool isGranted = false;
  for (int tries = 1; !isGranted && app.id == player; ++tries) {
    isGranted = co_await app.battleService.SetClaimDefenseRewardAsync(matches, claim.id, notes);
    // Leaves before the pause, so three failed tries have two pauses between them.
    if (isGranted || tries == triesToClaim) break;
    co_await Delay(pauseBetweenTries);
  }
  --*claims;
  if (!isGranted || app.id != player) co_return Log("Could not receive rewards");
  // Without its note a raid is unpaid only if the backend still says so.
  for (const auto& [note, id] : notes) Qov::UnpaidClaims::Take(note);
  ReceiveRewards(claim);
}

/// Each raid by its own name: another phone may have claimed it together with others.
void PopupBattleLogRewards::ReceiveRewards(const DefenceClaim& claim) {
  const std::vector<GameResource> rewards = claim.Rewards();
  EventDispatcher::PostEvent(EventID::LoadNotify);
  Qov::ServerLogIngression::EnqueueLog("Receive", "ClaimDefenderRewards", "Currency",
                                       {{"Rewards", ParseJson(ToJson(rewards))}});
  for (const DefenceClaim::Raid& raid : claim.raids) {
    // Has to live through the loop below, so that each gain is booked under the name of its own
    // raid.
    const Qov::GainFor defence(NoteOf(raid.match));
    for (const GameResource& reward : raid.rewards) AddCurrency(reward);
  }
  std::vector<GameResource>& flying = CacheGameConfigs::Get().listBattleResource;
  flying.insert(flying.end(), rewards.begin(), rewards.end());
}

void PopupBattleLogRewards::AddCurrency(const GameResource& resource) {
  ChestDataManager::Instance()->HandleReward(resource, "defend", "defend_reward");
}

Ref<PanelLook> PopupBattleLogRewards::GetRewardBackgroundSprite(CurrencyType type) const {
  const Ref<PanelLook>* look = dictSprites.Find(type);
  // Coin must have an entry in the map, as the fallback is dereferenced without a check.
  return look ? *look : *dictSprites.Find(CurrencyType::Coin);
}

}  // namespace Varnholt
