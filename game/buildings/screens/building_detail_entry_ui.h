#pragma once
#include "game/buildings/screens/stas_icon_db.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// A line of a building's figures.
class BuildingDetailEntryUI : public Component {
public:
  void Init(Status_Type type, const std::string& titleText, const std::string& value);
  virtual void SetUnitInfo(const std::vector<int>&) {}

private:
  Ref<ImageView> icon;
  Ref<Label> title, content;
  FIELDS(BuildingDetailEntryUI, icon, title, content)
};

/// Who comes out of a building: the first ones, when there are more than it has room for.
class UnitEntryUI : public BuildingDetailEntryUI {
public:
  void SetUnitInfo(const std::vector<int>& units) override;

private:
  std::vector<Ref<ImageView>> unitImgs;
  std::vector<Ref<Node>> lockImgs;  // one for each
  FIELDS(UnitEntryUI, unitImgs, lockImgs)
};

}  // namespace Varnholt
