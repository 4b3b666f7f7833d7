#include "game/home/bag/show_currency_info.h"

namespace Varnholt {

void ShowCurrencyInfo::Show(CurrencyType, bool) {}

}  // namespace Varnholt
