#pragma once
#include "engine/scenes/component.h"
#include "game/data/currency_usage_data.h"

namespace Engine {
class Bar;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// How much of a currency there is, of what it takes.
class RequiredCurrencyUI : public Component {
public:
  void SetData(const CurrencyUsageData& data);

private:
  Task<> LoadIcon(CurrencyType type);

  Ref<ImageView> iconShard;
  Ref<Label> txtValue;
  Ref<Bar> slider;
  FIELDS(RequiredCurrencyUI, iconShard, txtValue, slider)

  CurrencyType shown{};
};

}  // namespace Varnholt
