#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class UITextFloatEffect;
struct CharacterStasConfig;

/// What a hero has gained or lost flies up beside him, each stat at a place of its own.
class UpgradeStatEffects : public Component {
public:
  /// A difference of stats; whatever is below 1 is left out.
  void ShowUpgradeStatEffects(const CharacterStasConfig& stats);

private:
  Ref<UITextFloatEffect> statEffectPrefab;
  std::vector<Vec2> statsEffectPoints;
  Color addHPColor, addDMGColor, minusHPColor;
  FIELDS(UpgradeStatEffects, statEffectPrefab, statsEffectPoints, addHPColor, addDMGColor, minusHPColor)
};

}  // namespace Varnholt
