#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BattlePassRewardUI;
struct BattlePassMilestoneData;

/// A level on the ladder of the battle pass, between its two rewards.
class BattlePassMilestoneUI : public Component {
public:
  void SetData(const BattlePassMilestoneData& data);
  void UpdateUIs(const BattlePassMilestoneData& data);
  /// Where the way up from the level below passes into this one.
  Vec3 LinePos() const;
  const Ref<BattlePassRewardUI>& FreeReward() const { return freeRewardUI; }

private:
  Ref<BattlePassRewardUI> freeRewardUI, premiumRewardUI;
  Ref<Panel> imgMilestone;
  Ref<PanelLook> claimSprite, notClaimSprite;
  Ref<Label> txtLevel;
  Ref<ImageView> imgChain;
  Ref<Sprite> chainSprite, anchorSprite;  // the anchor is below the first level
  Ref<Node> line, reached;
  FIELDS(BattlePassMilestoneUI, freeRewardUI, premiumRewardUI, imgMilestone, claimSprite, notClaimSprite, txtLevel,
         imgChain, chainSprite, anchorSprite, line, reached)
};

}  // namespace Varnholt
