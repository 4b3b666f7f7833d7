#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/pvp/league_helper.h"

namespace Engine {
class ClipPlayer;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;

/// A rank on the way through a tier: a chest that opens once it is reached, or the badge of a tier at either end.
class ItemUiRewardLeaguePoint : public Component {
public:
  void SetData(GameLeagueRank rank, GameLeagueTier tier, int star, bool hasClaim, float posX,
               std::vector<GameResource> rewards, bool isClaimable);
  void Hide() { node->SetActive(false); }

  /// A tap.
  void CheckAndClaim();
  void Claim();
  Task<> ClaimAsync();
  void ShowRewardInfo();

  void OnStart() override;

private:
  void ShowClaimed(bool hasClaim);
  void LoadListReward();
  void HideRewardInfo();

  Ref<Label> txtStar;
  Ref<Node> boxClaimed, boxNotClaim;
  Ref<ImageView> iconRank;
  bool isRank = false;
  Ref<Node> info, parentListRw;  // what it pays, for a moment
  Ref<ItemRewardShowUI> itemReward;
  Ref<ClipPlayer> _anim;
  FIELDS(ItemUiRewardLeaguePoint, txtStar, boxClaimed, boxNotClaim, iconRank, isRank, info, parentListRw, itemReward,
         _anim)
  METHODS(ItemUiRewardLeaguePoint, HideRewardInfo)

  bool _isClaimable = false, _isHasClaim = false, _isClaiming = false;
  std::vector<GameResource> _rewards;
  GameLeagueRank _rank = GameLeagueRank::Unranked;
};

}  // namespace Varnholt
