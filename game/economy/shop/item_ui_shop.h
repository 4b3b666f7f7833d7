#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ItemUIShopPackReward;
struct GameResource;
struct ShopPackData;

/// A pack on sale: its picture, what is in it and what it costs. The tile itself is the button that buys it.
class ItemUIShop : public Component {
public:
  /// Is asked for a product's price as the app store writes it, and hands it to the second.
  using OnLoadPrice = Callback<const std::string&, Callback<const std::string&>>;

  int index = 0;  // chooses the background of chapter packs

  /// False when there is nothing to sell here. Only pictures may come later.
  virtual bool LoadData(const std::string& id, const OnLoadPrice& onLoadPrice);
  virtual void BuyClick();
  /// Paid: the pack is granted and shown.
  virtual void OnPurchaseSuccess(const ShopPackData& dataPack);
  /// The player has seen what was in it, and it flies to the counters.
  virtual void OnBuySuccess(const ShopPackData&) {}
  void OnBuyFinish();
  /// In reports and logs.
  virtual std::string GetPackName() const;
  const std::string& PackID() const { return packID; }

  void OnStart() override;

protected:
  virtual void LoadIconPack() {}
  virtual void LoadListReward();
  /// None once the shop has stopped selling it.
  const ShopPackData* Pack() const;
  static void Show(const Ref<ImageView>& where, const Ref<Sprite>& picture);

  Ref<ImageView> iconPack;  // may be missing, as the name
  Ref<Label> txtName;
  Ref<Node> priceNormal, priceIap;  // one of them shows, or none
  Ref<ImageView> iconPriceNormal;
  Ref<Label> txtPriceNormal, txtPriceIap;
  Ref<Node> parentListReward;
  Ref<ItemUIShopPackReward> itemReward;
  FIELDS(ItemUIShop, iconPack, txtName, priceNormal, priceIap, iconPriceNormal, txtPriceNormal, txtPriceIap,
         parentListReward, itemReward)

private:
  Task<> ShowPrice(GameResource price);

  std::string packID;  // of its product
  Ref<Button> btnBuy;
};

}  // namespace Varnholt
