#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/currency_usage_data.h"

namespace Varnholt {

/// What an upgrade lacks, and the ways to where that is earned.
class PopupNavigation : public Component {
public:
  void Show(const std::vector<CurrencyUsageData>& currenciesData);
  void Hide();

private:
  FIELDS(PopupNavigation)
  METHODS(PopupNavigation, Hide)
};

}  // namespace Varnholt
