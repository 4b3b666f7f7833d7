#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Bar;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// What one hero did in a run; each bar is its share of what all of them did.
class HeroStatsCard : public Component {
public:
  /// Only the picture may come later.
  void LoadData(int heroId);
  /// Dealt; 0 until it is filled.
  float GetDmg() const { return dmg; }

private:
  Task<> LoadIcon(int heroId);
  void Grow(const Ref<Label>& text, const Ref<Bar>& bar, int value, int total, int line);

  Ref<ImageView> iconHero;
  Ref<Label> txtNameHero, txtDamageDealtHero, txtDamageTakenHero, txtKillCountHero;
  Ref<Bar> imgFillDamageDealtHero, imgFillDamageTakenHero, imgFillKillCountHero;
  FIELDS(HeroStatsCard, iconHero, txtNameHero, txtDamageDealtHero, txtDamageTakenHero, txtKillCountHero,
         imgFillDamageDealtHero, imgFillDamageTakenHero, imgFillKillCountHero)

  float dmg = 0;
};

}  // namespace Varnholt
