#include "game/hero_management/popup_navigation.h"

namespace Varnholt {

void PopupNavigation::Show(const std::vector<CurrencyUsageData>& /*currenciesData*/) {}
void PopupNavigation::Hide() {}

}  // namespace Varnholt
