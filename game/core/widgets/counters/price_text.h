#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

enum class CurrencyType : int;

/// Colours what something costs by whether that can be paid, also when the wallet changes meanwhile.
class PriceText : public Component {
public:
  /// As buttons say it: "Free" when it is 0.
  static void Show(Label& text, CurrencyType type, int price);
  /// From now on; nothing else gives that text a colour.
  static void Follow(Label& text, CurrencyType type, int price);

  void OnEnable() override;
  void OnDisable() override;

private:
  void ShowWhetherEnough();
  FIELDS(PriceText)

  CurrencyType type{};
  int price = 0;
};

}  // namespace Varnholt
