#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

struct ShopPackData;

/// Sells one of the packs of the battle pass for real money. Its button answers again when the purchase is over.
class PassOfferButton : public Component {
public:
  void OnStart() override;

private:
  void Purchase();
  void OnPurchaseSuccess(const ShopPackData& pack);
  void OnPurchaseEnd();

  std::string productId;
  Ref<Label> txtPrice, txtOriginalPrice;
  FIELDS(PassOfferButton, productId, txtPrice, txtOriginalPrice)
};

}  // namespace Varnholt
