/*
 * Shows one level of the log with its rewards and lets the player claim it. SetData works out
 * whether the level is reached and claimed, builds the tiles from that and sets the button;
 * ShowTut and ShowBlock later change the look. A tap leads through ClaimReward to the manager, and
 * the tiles are marked afterwards. SetInSight hides the costly parts while the item is out of
 * view.
 */
#include "game/progression/adventure/item_level_adventure_log_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/economy/reward_claim.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/progression/adventure/item_reward_adventure_log.h"
#include "game/progression/adventure/ui_adventure_log_manager.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

/// What opens a level; for one that is open from the start, the first stage.
static RpgIndex PlaceOf(const AdventureLogLevelData& level) {
  return RpgIndex::LoadIndex(std::max(level.UnlockIndex().index, 0));
}

void ItemLevelAdventureLogUI::OnStart() {
  Get<Button>()->clicked.Add(this, [this] { ClaimReward(); });
}

// Meant to run once for an item: a second call would add the tiles again and, on an even level,
// mirror the sides back.
void ItemLevelAdventureLogUI::SetData(const std::vector<int>& claimed, const AdventureLogLevelData& data) {
  cacheData = data;
  const RpgIndex place = PlaceOf(data);
  hasClaim = std::ranges::count(claimed, data.level) > 0;
  // Asks with the plain index, not with `place`: the lower bound in PlaceOf would demand the first
  // stage even of a level that is open from the start. Both flags must be set before FillRewards,
  // which passes them to the tiles.
  canClaim = AdventureLogManager::HasPassLevel(data.UnlockIndex());
  node->SetActive(true);
  node->name = "Level " + std::to_string(data.level);
  txtMedal->SetText(Localized("STAGE", {place.ToString()}));
  txtPlace->SetText(ServiceContainer::instance->campaignData->levelData[place.chapter].ShownName());
  // Even levels are mirrored: a side at (120, 40) moves to (-120, 40).
  if (data.level % 2 == 0)
    for (const Ref<Rectangle>& side : {page, island}) side->SetAnchoredPosition(side->AnchoredPosition() * Vec2(-1, 1));
  FillRewards();
  ShowButton(canClaim);
}

/// A hero stands out most, then a feature.
void ItemLevelAdventureLogUI::FillRewards() {
  const std::vector<GameResource>& rewards = cacheData.listReward;
  const auto hero = std::ranges::find(rewards, ItemCategory::Character, &GameResource::itemCategory);
  const bool hasHero = hero != rewards.end(), hasFeature = !cacheData.featureEnables.empty();
  if (hasHero || hasFeature) pagePanel->SetLook(pageOfGreatPrize);
  // Null when there is a feature but no hero, so that the first feature gets the large tile
  // instead. With gold, a hero and a feature, the hero is large and the other two are small.
  const GameResource* largest = hasHero ? &*hero : hasFeature || rewards.empty() ? nullptr : &rewards.front();
  // Compares addresses, not contents, so of two equal rewards only one becomes large.
  for (const GameResource& reward : rewards) AddReward("", reward, &reward == largest);
  for (const std::string& feature : cacheData.featureEnables)
    AddReward(feature, std::nullopt, !hasHero && feature == cacheData.featureEnables.front());
  // Measured once the small tiles are in: a column that wants 250 in a room of 200 shrinks to 0.8,
  // while a shorter one keeps its size.
  const float room = AreaOf(*besideLargest->Parent()).Height();
  besideLargest->SetLocalScale(std::min(room / besideLargest->Get<Column>()->WantedSize(Axis::Vertical), 1.0f));
  besideLargest->Parent()->SetActive(!besideLargest->Children().empty());
}

void ItemLevelAdventureLogUI::AddReward(const std::string& feature, const std::optional<GameResource>& reward,
                                        bool isLargest) {
  ItemRewardAdventureLog* tile =
      isLargest ? Copy(itemReward, parentListRw.Get()) : Copy(smallReward, besideLargest.Get());
  tile->SetData(feature, reward, canClaim, hasClaim);
  itemsInited.push_back(tile);
}

// `isOpen` governs only the colours and the calls to claim; whether a tap counts depends on the
// two flags alone.
void ItemLevelAdventureLogUI::ShowButton(bool isOpen) {
  const bool isWaiting = canClaim && !hasClaim;
  Get<Button>()->SetInteractable(isWaiting);
  for (const Ref<Node>& call : callsForClaim) call->SetActive(isWaiting && isOpen);
  for (const Ref<Panel>& panel : {pagePanel, ribbon}) panel->SetGrey(!isOpen);
}

void ItemLevelAdventureLogUI::ShowTut() {
  ShowButton(canClaim);
  for (const auto& tile : itemsInited) tile->ShowTut();
}

void ItemLevelAdventureLogUI::ShowBlock() {
  // A level that is reached but not yet claimed stays grey and without its calls here, until
  // ShowTut shows it as open.
  ShowButton(canClaim && hasClaim);
  for (const auto& tile : itemsInited) tile->ShowBlock();
}

Task<> ItemLevelAdventureLogUI::ClaimReward() {
  if (!canClaim || hasClaim) co_return;
  const auto paid = co_await AdventureLogManager::PayReward(cacheData);
  // The item may have been destroyed while the payment was under way.
  if (!IsAlive()) co_return;
  // Asked anew, because a missing payment can mean either a failure, after which the level stays
  // claimable, or an earlier claim, after which the tiles are only marked.
  hasClaim = AdventureLogManager::HasClaimed(cacheData.level);
  ShowButton(canClaim);
  auto showClaimed = [this] {
    for (const auto& tile : itemsInited) tile->ClaimedIt();
  };
  if (paid)
    ShowClaimed(*paid, &AreaOf(*parentListRw), {this, showClaimed}, cacheData.featureEnables);
  else if (hasClaim)
    showClaimed();
}

void ItemLevelAdventureLogUI::SetInSight(bool isInSight) {
  for (const Ref<Rectangle>& side : {page, island}) side->node->SetActive(isInSight);
  // Drawn when first seen and afterwards only switched on and off; an item that was never in sight
  // has no picture to hide.
  if (isInSight && !picture)
    picture = UIAdventureLogManager::instance->DrawIsland(PlaceOf(cacheData).chapter, island->node->Position());
  if (picture) picture->SetActive(isInSight);
}

}  // namespace Varnholt
