#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

enum class ChestType : int;

/// What shows a draw from a chest, and offers the next one: for keys, or else for gems.
class BaseShowGachaRewardPanel : public Component {
public:
  virtual void Init();

protected:
  void SetInfo(ChestType chestType, const GameResource& price);
  void InitReward();
  /// Offers what the player can pay for.
  void UpdatePrice();
  /// While the next draw is on its way.
  virtual void PutAway() {}
  virtual bool IsClosing() const = 0;

  ChestType _curChestType{};
  GameResource gemPrice;  // of one draw
  Ref<Button> btnClose;

private:
  void HideButtons();
  void OnDraw();
  void OnDrawX10();
  Task<> Draw(int count);
  void BringBack();
  void ShowLack();
  void GoToShop();
  Task<> ShowKeys();

  Ref<Button> btnDraw, btnDrawX10;
  Ref<Label> txtTitleKeyX10, txtNumKey, txtNumKeyX10, txtPriceGem, txtPriceGemX10;  // prices stand beside an icon
  std::vector<Ref<ImageView>> imgKey;
  std::vector<Ref<Node>> setupSilverChestObjs, setupObsidianChestObjs;
  bool initPrice = true;
  double offeredAt = 0;
  FIELDS(BaseShowGachaRewardPanel, btnClose, btnDraw, btnDrawX10, txtTitleKeyX10, txtNumKey, txtNumKeyX10, txtPriceGem,
         txtPriceGemX10, imgKey, setupSilverChestObjs, setupObsidianChestObjs, initPrice)
};

}  // namespace Varnholt
