/*
 * Declares a component with one argument-free method for each popup it references; reflection
 * exposes both, so that scene data can link the popups and buttons can open them by method name.
 */
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class PopupAscension;
class PopupHeroLimitBreak;
class PopupLevelUp;
class PopupRarityUp;

/// For developers: the popups around a hero.
class HeroPopups : public Component {
public:
  void ShowAscension();
  void ShowLevelUp();
  void ShowRarityUp();
  void ShowLimitBreakBonus();

private:
  Ref<PopupAscension> ascension;
  Ref<PopupLevelUp> levelUp;
  Ref<PopupRarityUp> rarityUp;
  Ref<PopupHeroLimitBreak> limitBreak;
  FIELDS(HeroPopups, ascension, levelUp, rarityUp, limitBreak)
  METHODS(HeroPopups, ShowAscension, ShowLevelUp, ShowRarityUp, ShowLimitBreakBonus)
};

}  // namespace Varnholt
