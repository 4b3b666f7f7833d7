#pragma once
#include "game/data/profile/map_data.h"

namespace Varnholt {

struct BuildingPlacementViewModel;
struct MapModuleViewModel;
struct PlayerFormation;
struct VnUserProfile;

using IslandMap = std::pair<MapData, BuildingDataContainer>;
using PlacedBuildings = std::vector<BuildingPlacementViewModel>;

/// As the profile keeps them.
std::vector<MapModuleViewModel> ModulesOf(const MapData& map);

/// Where the player's island is kept.
class IMapManagementService {
public:
  virtual ~IMapManagementService() = default;

  virtual void Setup(std::shared_ptr<VnUserProfile> profile) = 0;
  virtual IslandMap LoadMapData() = 0;
  /// All the player owns, also those not on the map.
  virtual std::shared_ptr<PlacedBuildings> GetListOwnedBuildings() = 0;
  virtual void OnUpgradeCastleLevel(int castleLevel) = 0;
  virtual void SetListOwnedBuildings(std::shared_ptr<PlacedBuildings> owned) = 0;
  virtual void SaveBuildings(std::shared_ptr<PlacedBuildings> owned) = 0;
  virtual void SaveBuildings() = 0;
  /// None when no building has that id.
  virtual BuildingPlacementViewModel* GetBuildingModel(int id) = 0;
  virtual void AddBuildingModel(const BuildingPlacementViewModel& model) = 0;
  virtual int CastleLevel() = 0;
  virtual std::vector<int> GetTeam() = 0;
  virtual void UpdateTeam(const Map<int, int>& teamPosition) = 0;
};

/// Keeps it in the profile of the signed-in player.
class MapDataManagementService : public IMapManagementService {
public:
  /// From then on the list of buildings is the profile's own.
  void Setup(std::shared_ptr<VnUserProfile> profile) override;
  /// Shows every building of the list, at level 1.
  void Setup(std::shared_ptr<PlacedBuildings> owned);
  void ReloadProfile(const VnUserProfile&) {}

  IslandMap LoadMapData() override;
  std::shared_ptr<PlacedBuildings> GetListOwnedBuildings() override { return buildings; }
  /// The profile's own level is set before.
  void OnUpgradeCastleLevel(int castleLevel) override;
  void SetListOwnedBuildings(std::shared_ptr<PlacedBuildings> owned) override { buildings = std::move(owned); }
  void SaveBuildings(std::shared_ptr<PlacedBuildings> owned) override;
  void SaveBuildings() override { SaveBuildings(buildings); }
  BuildingPlacementViewModel* GetBuildingModel(int id) override;
  /// Buildings come in with the lists above.
  void AddBuildingModel(const BuildingPlacementViewModel&) override {}
  int CastleLevel() override;
  // The heroes' store keeps the team; these throw.
  std::vector<int> GetTeam() override;
  void UpdateTeam(const Map<int, int>& teamPosition) override;

  /// Another player's island.
  static IslandMap ParseServerMapData(const PlayerFormation& playerFormation);
  /// As others would get it.
  static PlayerFormation ToFormation(const IslandMap& island);

private:
  MapData mapData;
  BuildingDataContainer buildingDataContainer;
  std::shared_ptr<PlacedBuildings> buildings;
};

}  // namespace Varnholt
