#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/economy/chest_data_manager.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

struct GachaDraw;

/// One of the chests of the shop: what a draw costs now, how long until the next free one, and how far away the draw is
/// that brings something rare for certain.
class ItemUIShopGachaPack : public Component {
public:
  const Ref<Button>& DrawButton() const { return btnDraw; }

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPause(bool isAway) override;

private:
  void OnDraw();
  Task<> HandleReward(GachaDraw draw);
  /// For free, for up to ten keys, for a video, for gems: the first of these that the player can have.
  std::optional<GachaDraw> NextDraw() const;
  void UpdateUI();
  void CountDown(bool isWaiting, bool isShown);
  bool HasVideo() const;
  Routine AwaitVideo();
  void UpdateGuarantee();
  void ShowInfo();

  ChestType chestType = ChestType::Silver;
  Ref<Label> txtTime, txtDescription, txtGuaranteeDescription;
  Ref<Node> txtGuaranteeDescriptionWrapper;
  Ref<Button> btnDraw, btnShowInfo;
  Ref<Node> txtFreeObj, txtAdsObj, Noti;
  Ref<Label> txtDrawAmount, txtNumKey, txtPriceGem;  // prices stand beside an icon
  FIELDS(ItemUIShopGachaPack, chestType, txtTime, txtDescription, txtGuaranteeDescription,
         txtGuaranteeDescriptionWrapper, btnDraw, btnShowInfo, txtFreeObj, txtAdsObj, Noti, txtDrawAmount, txtNumKey,
         txtPriceGem)

  RoutineHandle countdown, video;
};

}  // namespace Varnholt
