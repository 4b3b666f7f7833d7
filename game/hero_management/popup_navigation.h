#pragma once
#include "game/core/popups/base_popup.h"
#include "game/data/currency_usage_data.h"

namespace Varnholt {

class NavigationCardUI;
class RequiredCurrencyUI;
enum class ShopTargetShow : int;

/// What an upgrade lacks, and the ways to where that is earned.
class PopupNavigation : public BasePopup {
public:
  void Show(const std::vector<CurrencyUsageData>& currenciesData);
  void Hide() { Close(); }

  void OnStart() override;

private:
  void ShowWaysTo(CurrencyType type);
  void Open(const Ref<NavigationCardUI>& card, std::function<void()> way);
  RequiredCurrencyUI& Row(size_t index);

  Ref<Node> currencyUIParent, currencyUIPrefab;
  Ref<NavigationCardUI> storeCardUI, eventCardUI, expeditionCardUI, scrapGearCardUI;
  FIELDS(PopupNavigation, currencyUIParent, currencyUIPrefab, storeCardUI, eventCardUI, expeditionCardUI,
         scrapGearCardUI)
  METHODS(PopupNavigation, Hide)

  std::vector<Ref<RequiredCurrencyUI>> _listCurrencyUIs;  // as many as were ever needed
  ShopTargetShow shopSection{};                           // shards and scrolls lie in the packs of heroes
};

}  // namespace Varnholt
