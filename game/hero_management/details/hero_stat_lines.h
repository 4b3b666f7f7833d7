#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

struct CharacterStasConfig;

/// The eight numbers that make a hero, one below the other.
class HeroStatLines : public Component {
public:
  void Show(const CharacterStasConfig& stats);
  /// Those that have risen with what they were.
  void ShowRise(const CharacterStasConfig& before, const CharacterStasConfig& now);

private:
  Ref<Label> healthText, attackText, armorText, attackSpeedText, criticalChanceText, criticalDamageText,
      dodgeChanceText, healthRegenerationText;
  FIELDS(HeroStatLines, healthText, attackText, armorText, attackSpeedText, criticalChanceText, criticalDamageText,
         dodgeChanceText, healthRegenerationText)
};

}  // namespace Varnholt
