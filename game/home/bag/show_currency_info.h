#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

enum class CurrencyType : int;

/// What a thing of the wallet is good for.
class ShowCurrencyInfo : public FastSingleton<ShowCurrencyInfo> {
public:
  void Show(CurrencyType type, bool showAmount);

private:
  FIELDS(ShowCurrencyInfo)
};

}  // namespace Varnholt
