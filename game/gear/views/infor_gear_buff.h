#pragma once
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class Graphic;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class NumberCounter;
struct GearData;

/// One line of what gear gives: its attack or health, or the bonus that comes with one of its rarities.
class InforGearBuff : public Component {
public:
  // What the next level adds; or, beside other gear, which of the two is better. Hides for gear that gives none of it.
  void SetAtkBuff(const GearData& gear, const GearData* comparingTarget);
  void SetHpBuff(const GearData& gear, const GearData* comparingTarget);
  /// Its attack, or its health, and what it gains by becoming `risen`.
  void SetRise(const GearData& gear, const GearData& risen);
  /// Grey while the gear is not as rare as the line.
  void SetData(const GearData& gear, GameRarity lbLine);

private:
  using Stat = float (GearData::*)() const;
  void ShowMainStat(const GearData& gear, const GearData* other, Stat now, Stat next);

  Ref<ImageView> iconTypeBuff;
  Ref<Graphic> iconLockBuff, iconActiveBuff;
  Ref<Label> txtTypeBuff, txtOldBuff, txtBuffUpto;
  Ref<NumberCounter> mainValue;  // in place of the second text, where it counts as the gear rises
  Ref<Node> statEqualSpr, statUpSpr, statDownSpr;
  FIELDS(InforGearBuff, iconTypeBuff, iconLockBuff, iconActiveBuff, txtTypeBuff, txtOldBuff, txtBuffUpto, mainValue,
         statEqualSpr, statUpSpr, statDownSpr)

  int shownGear = 0;
};

}  // namespace Varnholt
