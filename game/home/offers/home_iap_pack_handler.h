#pragma once
#include "engine/data/value.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
class PopIn;
}  // namespace Engine

namespace Varnholt {

class ItemRewardBattle;
struct GameResource;
struct ShopPackData;

/// An offer over the home screen: one pack with its art, what is in it, and a button with the price. Each kind has a
/// scene of its own, which ends when the offer is bought or closed; then the home screen may show the next thing.
class HomeIAPPackHandler : public Component {
public:
  void OnWake() override;
  void OnEnable() override;

protected:
  virtual void ShowPack() {}
  /// Once this is bought, the starter pack is offered no more.
  virtual bool EndsStarterOffer() const { return false; }
  /// The player has seen what was in it.
  virtual void OnBuySuccess() {}
  void Close();

  void LoadData(const std::string& packId);
  static void ReportAppearance(const std::string& source, Map<std::string, Value> details = {});

  std::string packID;
  Ref<Node> parentListReward;
  FIELDS(HomeIAPPackHandler, packID, parentListReward, closeButton, buyButton, txtName, txtPriceIap, itemReward, window)

private:
  void LoadListReward(std::vector<GameResource> rewards);
  void BuyClick();
  void OnPurchaseSuccess(const ShopPackData& pack);
  void OnBuyFailed();

  Ref<Button> closeButton, buyButton;
  Ref<Label> txtName, txtPriceIap;
  Ref<ItemRewardBattle> itemReward;  // a template
  Ref<PopIn> window;

  bool isClosing = false;
};

}  // namespace Varnholt
