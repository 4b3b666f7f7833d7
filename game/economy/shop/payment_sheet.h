#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
class TextAsset;
}  // namespace Engine

namespace Varnholt {

/// The sheet on which the phone's store asks for money: what is bought, and what it costs.
class PaymentSheet : public Component {
public:
  void Pay() { Answer(true); }
  void Cancel() { Answer(false); }
  /// Whoever was asked has gone.
  void OnUserSignOut();

  void OnWake() override;

private:
  void Ask(const std::string& productId);
  void Answer(bool pays);

  Ref<TextAsset> prices;  // JSON: a text for each product
  Ref<Node> sheet;
  Ref<Label> product, price;
  FIELDS(PaymentSheet, prices, sheet, product, price)
  METHODS(PaymentSheet, Pay, Cancel)
};

}  // namespace Varnholt
