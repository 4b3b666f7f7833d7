/*
 * Declares the popup that lists a building kind's figures. ShowBuildingDetails hands the kind and
 * its config down to the row builders, which end in InitEntry or InitUnitEntry, where a prefab is
 * copied into content.
 */
#pragma once
#include "engine/routines/task.h"
#include "game/buildings/screens/stas_icon_db.h"
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class BuildingDetailEntryUI;
struct BuildingConfig;
struct BuildingDataEntry;

/// What a kind of building can do at the castle's level.
class BuildingDetailsUI : public PopupUI<BuildingDetailsUI> {
public:
  void ShowBuildingDetails(const BuildingDataEntry& kind);

  void OnStart() override;

private:
  // May finish long after ShowBuildingDetails has returned, hence its check of shownId.
  Task<> LoadIcon(const BuildingDataEntry& kind);
  void AddRows(const BuildingDataEntry& kind, const BuildingConfig& config);
  void AddDefenseRows(const BuildingDataEntry& kind, const BuildingConfig& config);
  void AddReachRows(const BuildingConfig& config);
  // The level is that of the config found, which need not be the castle's own.
  void AddBossRows(const BuildingDataEntry& kind, int level);
  void InitEntry(Status_Type type, const std::string& title, const std::string& value);
  void InitUnitEntry(const std::vector<int>& units);

  Ref<Button> closeBtn;
  Ref<ImageView> icon;
  Ref<BuildingDetailEntryUI> entryPrefab, unitEntryPrefab;
  Ref<Label> nameText, levelTxt;
  Ref<Node> content;
  FIELDS(BuildingDetailsUI, closeBtn, icon, entryPrefab, unitEntryPrefab, nameText, levelTxt, content)

  int shownId = 0;
};

}  // namespace Varnholt
