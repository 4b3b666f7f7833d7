#include "game/hero_management/details/currency_progress_ui.h"

#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"

namespace Varnholt {

void CurrencyProgressUI::UpdateProgress(int current, int max) {
  moving.Stop();
  if (!node->IsActive()) return;
  if (std::exchange(_firstShow, false)) return Show(float(current), max);
  moving = Tween::Value(this, _tempValue, float(current), animTime, [this, max](float value) {
             Show(value, max);
           }).InRealTime();
}

void CurrencyProgressUI::Show(float value, int max) {
  _tempValue = value;
  Get<Bar>()->SetValue(max > 0 ? value / float(max) : 1);
  const char* pattern = max == 0 ? "{0}" : float(max) > value ? "<color=red>{0}</color>/{1}" : "{0}/{1}";
  amountText->SetText(Format(pattern, {int(value), max}));
}

}  // namespace Varnholt
