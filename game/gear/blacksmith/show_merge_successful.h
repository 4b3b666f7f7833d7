#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class GearItemUI;
struct GearData;

/// What came of a merge: a new line of bonus with each new rarity, otherwise more attack or health.
class ShowMergeSuccessful : public Component {
public:
  void Show(const std::shared_ptr<GearData>& gear);
  void OnStart() override;

private:
  void ShowNewLine(const GearData& data);
  void ShowStat(const GearData& data);

  Ref<GearItemUI> gearItemUI;
  Ref<Label> txtGearName, txtGearRarity;
  Ref<Node> mainStatObj, arrowIcon, buffObj;
  Ref<Label> txtNameStat, txtOldStatMainBuff, txtNewStatMainBuff, txtTypeBuff, txtOldBuff;
  Ref<Button> btnBack;
  FIELDS(ShowMergeSuccessful, gearItemUI, txtGearName, txtGearRarity, mainStatObj, arrowIcon, buffObj, txtNameStat,
         txtOldStatMainBuff, txtNewStatMainBuff, txtTypeBuff, txtOldBuff, btnBack)
};

}  // namespace Varnholt
