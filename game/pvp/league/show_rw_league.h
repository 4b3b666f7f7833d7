#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"
#include "game/data/game_resource.h"
#include "game/data/profile/league_records.h"

#include <deque>

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;

/// What a rank has paid. Somebody who has risen into another tier is celebrated. Whatever is to be shown while it is
/// open waits.
class ShowRwLeague : public Component {
public:
  void ShowListReward(GameLeagueRank rank, std::vector<GameResource> list, Callback<> acClose);
  void ShowPromotionListReward(GameLeagueRank rank, std::vector<GameResource> list, Callback<> acClose);
  void Close();

  void OnStart() override;

private:
  struct Showing {
    GameLeagueRank rank;
    std::vector<GameResource> list;
    Callback<> actionOnClose;
    bool isPromotion;
  };
  void Show(Showing next);
  void ShowFirst();

  Ref<Node> bg, content, promotion;  // the last shows only with a promotion
  Ref<Button> btnClose;
  Ref<ItemRewardShowUI> itemReward;
  Ref<Node> parentListRw;
  Ref<ImageView> iconLeague;
  Ref<Label> txtTitle;
  Ref<Rectangle> rewardContainer;
  Vec2 promotionAnchor{0}, normalAnchor{0};  // where it stands then
  FIELDS(ShowRwLeague, bg, content, promotion, btnClose, itemReward, parentListRw, iconLeague, txtTitle,
         rewardContainer, promotionAnchor, normalAnchor)

  std::deque<Showing> showings;  // the first one is open
  Tween scaling;
};

}  // namespace Varnholt
