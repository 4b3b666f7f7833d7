#pragma once
#include "engine/scenes/component.h"
#include "game/progression/event/carnival_catalogue.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;

/// A pack that the seven-day event sells for what is in the wallet, a few times to each player.
class ItemUICarnivalWelfare : public Component {
public:
  void SetData(const PackInDayCarnivalData& data);
  void Buy();

  void OnStart() override;

private:
  void ShowState();
  void OnBought();
  void GoToShop();
  Task<> ShowCurrency();

  Ref<Label> txtProgress, txtDescription;
  Ref<Button> btnBuy;
  Ref<Node> claimed;  // sold out
  Ref<ItemRewardShowUI> itemRewardShowUI;
  Ref<Node> parentListReward;
  Ref<ImageView> iconPrice;
  Ref<Label> txtPrice, txtPriceFake;
  FIELDS(ItemUICarnivalWelfare, txtProgress, txtDescription, btnBuy, claimed, itemRewardShowUI, parentListReward,
         iconPrice, txtPrice, txtPriceFake)

  PackInDayCarnivalData packData;
};

}  // namespace Varnholt
