#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Who a hero is. Reading it pays gems, once for each hero that the player owns. Its own object stays active; `content`
/// is shown and hidden.
class ShowHeroStory : public FastSingleton<ShowHeroStory> {
public:
  void Show(int heroId);

  void OnStart() override;

private:
  void ShowPresent();
  Task<> LoadPicture();
  void ClaimReward();

  Ref<Button> btnClose, btnClaim;
  Ref<Node> content, present;  // the latter with its button
  Ref<Label> heroName, heroShortDes, heroDes, amountClaim;
  Ref<ImageView> iconHero;
  FIELDS(ShowHeroStory, btnClose, btnClaim, content, present, heroName, heroShortDes, heroDes, amountClaim, iconHero)

  int heroId = 0;
};

}  // namespace Varnholt
