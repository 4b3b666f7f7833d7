/*
 * Fills a popup with the figures of one kind of building at the castle's present level. Each
 * showing throws the old rows away and picks new ones by type and subtype: bosses take health and
 * damage from the hero tables, other kinds from their own config. Rows are copies of two prefabs,
 * added under one content node in the order of the calls. The picture loads on its own and is set
 * only if its kind is still the one shown.
 */
#include "game/buildings/screens/building_details_ui.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/buildings/building_data_manager.h"
#include "game/buildings/screens/building_detail_entry_ui.h"
#include "game/core/helpers/extensions.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"

namespace Varnholt {

constexpr int skeletonKing = 9, griffin = 23;  // who sits on the two thrones
constexpr int griffinHouse = 16;

void BuildingDetailsUI::OnStart() { closeBtn->clicked.Add(this, &BuildingDetailsUI::Close); }

void BuildingDetailsUI::ShowBuildingDetails(const BuildingDataEntry& kind) {
  const int level = ServiceContainer::instance->mapService->CastleLevel();
  for (Node* row : content->Children()) Destroy(row);
  node->SetActive(true);
  // Set before LoadIcon starts, since that compares against it once its wait is over.
  shownId = kind.id;
  LoadIcon(kind);
  nameText->SetText(kind.ShownName());
  levelTxt->SetText(Localized("LEVEL", {level}));
  // Without a config the popup still shows the name and level, but no rows.
  if (const BuildingConfig* config = kind.NearestLevel(level)) AddRows(kind, *config);
}

Task<> BuildingDetailsUI::LoadIcon(const BuildingDataEntry& kind) {
  // The former kind's picture goes at once, so it is not seen beside the new name during the load;
  // a kind without a sprite stays blank.
  icon->SetSprite({});
  if (kind.sprite.IsEmpty()) co_return;
  const Ref<Sprite> picture = co_await Extensions::LoadIcon(kind.sprite);
  // The popup may have been destroyed or opened for another kind during the wait: a late picture
  // for kind 5 is dropped when shownId is already 7.
  if (IsAlive() && shownId == kind.id) icon->SetSprite(picture);
}

// ---- figures

void BuildingDetailsUI::AddRows(const BuildingDataEntry& kind, const BuildingConfig& config) {
  // Special buildings and defenses without a subtype get no rows at all, not even their space
  // points.
  const bool isBlank =
      kind.buildingType == GameBuildingType::Special ||
      (kind.buildingType == GameBuildingType::Defense && kind.subBuildingType == SubBuildingType::None);
  if (isBlank) return;
  InitEntry(Status_Type::SPACE_POINT, Localized("BUILDINGS_SPACE_POINT"), std::to_string(kind.spacePoints));
  // Leaves before the health row below, as a boss's health comes from its hero and not from the
  // config.
  if (kind.buildingType == GameBuildingType::Defense && kind.subBuildingType == SubBuildingType::Boss)
    return AddBossRows(kind, config.level);
  if (kind.subBuildingType != SubBuildingType::Trap)
    InitEntry(Status_Type::HP, Localized("BUILDINGS_HP"), std::to_string(config.health));
  if (kind.buildingType == GameBuildingType::Defense) return AddDefenseRows(kind, config);
  if (kind.buildingType != GameBuildingType::Resource) return;
  InitEntry(Status_Type::SPAWN_RATE, Localized("BUILDINGS_PRODUCTION"),
            Localized("BUILDINGS_PER_SECOND", {config.resourceGenerateRate}));
  // The enum's text completes the localization key, so each resource type needs a
  // BUILDINGS_RESOURCE_ text of its own.
  const std::string resource = EnumToText(TypeOf<BuildingResourceType>(), int(kind.gameResourceType));
  InitEntry(Status_Type::RESOURCE_TYPE, Localized("BUILDINGS_RESOURCE"), Localized("BUILDINGS_RESOURCE_" + resource));
  InitEntry(Status_Type::MAX_CAPACITY, Localized("BUILDINGS_CAPACITY"), std::to_string(config.unitSpawnMaxNo));
}

void BuildingDetailsUI::AddDefenseRows(const BuildingDataEntry& kind, const BuildingConfig& config) {
  if (kind.subBuildingType == SubBuildingType::Spawner) {
    if (config.unitSpawnInterval > 0)  // else they stand on it from the start
      InitEntry(Status_Type::SPAWN_RATE, Localized("BUILDINGS_SPAWN_RATE"),
                Localized("CASTLE_UNITS", {config.unitSpawnNo, config.unitSpawnInterval}));
    // Spawners end here: they list their units in place of damage and range.
    return InitUnitEntry(config.unitSpawnIds);
  }
  const bool isTrap = kind.subBuildingType == SubBuildingType::Trap;
  if (isTrap && !config.unitSpawnIds.empty()) return;  // it only draws heroes to them
  InitEntry(Status_Type::ATTACK_DAMAGE, Localized(isTrap ? "BUILDINGS_TRAP_DAMAGE" : "BUILDINGS_DAMAGE"),
            Format("{0}", {config.attackDamage}));
  AddReachRows(config);
}

void BuildingDetailsUI::AddReachRows(const BuildingConfig& config) {
  InitEntry(Status_Type::RANGRE, Localized("BUILDINGS_RANGE"), Format("{0}", {config.attackRange}));
  InitEntry(Status_Type::DAMAGE_TYPE, Localized("BUILDINGS_DAMAGE_TYPE"),
            Localized(config.damageRadius > 0 ? "BUILDINGS_AREA" : "BUILDINGS_SINGLE"));
}

void BuildingDetailsUI::AddBossRows(const BuildingDataEntry& kind, int level) {
  // Any boss other than kind 16 counts as the king, whose name then replaces the one
  // ShowBuildingDetails has set.
  const bool isKing = kind.id != griffinHouse;
  if (isKing) nameText->SetText(Localized("BUILDINGS_SKELETON_KING"));
  const auto boss = HeroCollectionDB::instance->GetHeroStatsConfig(isKing ? skeletonKing : griffin, level);
  // Without hero stats for this level only the space points row remains.
  if (!boss) return;
  InitEntry(Status_Type::HP, Localized("BUILDINGS_HP"), Format("{0}", {boss->hp}));
  InitEntry(Status_Type::ATTACK_DAMAGE, Localized("BUILDINGS_ATTACK"), Format("{0}", {boss->dmg}));
}

void BuildingDetailsUI::InitEntry(Status_Type type, const std::string& title, const std::string& value) {
  Copy(*entryPrefab->node, content.Get())->Get<BuildingDetailEntryUI>()->Init(type, title, value);
}

void BuildingDetailsUI::InitUnitEntry(const std::vector<int>& units) {
  // SetUnitInfo is virtual and does nothing in the base, so unitEntryPrefab has to carry a
  // UnitEntryUI for the units to appear.
  Copy(*unitEntryPrefab->node, content.Get())->Get<BuildingDetailEntryUI>()->SetUnitInfo(units);
}

}  // namespace Varnholt
