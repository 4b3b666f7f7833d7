/*
 * Draws an amount against its need as a bar and a text, at once when it is first shown after being
 * disabled, and later by a tween.
 */
#include "game/hero_management/details/currency_progress_ui.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void CurrencyProgressUI::UpdateProgress(int current, int max) {
  moving.Stop();
  if (!node->IsActive()) return;
  if (std::exchange(_firstShow, false)) return Show(float(current), max);
  // Starts from the value in view, so a call in mid-tween makes no jump: stopped at 40, a call for
  // 60 runs from 40 to 60.
  moving = Tween::Value(this, _tempValue, float(current), animTime, [this, max](float value) {
             Show(value, max);
           }).InRealTime();
}

void CurrencyProgressUI::Show(float value, int max) {
  _tempValue = value;
  // A max of 0 gives a full bar, and the division by zero is avoided.
  Get<Bar>()->SetValue(max > 0 ? value / float(max) : 1);
  const std::string held = std::to_string(int(value));
  amountText->SetText(max == 0 ? held
                               : (float(max) > value ? SpriteDataManager::MarkAsTooLittle(held) : held) + "/" +
                                     std::to_string(max));
}

}  // namespace Varnholt
