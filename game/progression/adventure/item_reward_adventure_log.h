#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/game_resource.h"

namespace Engine {
class FlatFigure;
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

/// One of the things that a level of the adventure log pays, or a feature that it announces. Heroes stand there in
/// person.
class ItemRewardAdventureLog : public Component {
public:
  /// Without a reward it is the feature. `canClaim` is whether the level is passed.
  void SetData(const std::string& feature, const std::optional<GameResource>& rw, bool canClaim, bool hasClaim);
  /// As it is; while the player hasn't seen yet how far they have come, it shows as locked.
  void ShowTut();
  void ShowBlock();
  void ClaimedIt();

private:
  void ShowFeature();
  void ShowHero();
  void ShowReward();
  Task<> LoadIcon();
  void Show(bool isOpen, bool isClaimed);

  Ref<ImageView> iconRw;
  Ref<Panel> bgRw, heroCard;  // a hero's card covers everything else
  Ref<Label> txtAmountRw, txtHeroName;
  Ref<Node> tagNew, tagClaimed, tagLock;
  Ref<FlatFigure> imgHero;
  Color colorOfLocked;  // of a hero
  FIELDS(ItemRewardAdventureLog, iconRw, bgRw, heroCard, txtAmountRw, txtHeroName, tagNew, tagClaimed, tagLock, imgHero,
         colorOfLocked)

  bool canClaim = false, hasClaim = false;
  std::string cacheFt;
  std::optional<GameResource> cacheRw;
};

}  // namespace Varnholt
