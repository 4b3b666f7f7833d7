/*
 * Fills the rows of a building's details: a plain row gets an icon, a title and a value, a unit
 * row spreads unit ids over a fixed set of picture slots.
 */
#include "game/buildings/screens/building_detail_entry_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"

namespace Varnholt {

void BuildingDetailEntryUI::Init(Status_Type type, const std::string& titleText, const std::string& value) {
  icon->SetSprite(StasIconDB::Instance()->GetSprite(type));
  title->SetText(titleText);
  content->SetText(value);
}

void UnitEntryUI::SetUnitInfo(const std::vector<int>& units) {
  for (size_t i = 0; i < unitImgs.size(); ++i) {
    const bool isUsed = i < units.size();
    unitImgs[i]->node->SetActive(isUsed);
    // With three slots and two ids, the third picture is hidden and its lock shown.
    lockImgs[i]->SetActive(!isUsed);
    if (isUsed) unitImgs[i]->SetSprite(StasIconDB::Instance()->GetUnitSprite(std::to_string(units[i])));
  }
}

}  // namespace Varnholt
