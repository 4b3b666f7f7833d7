/// Bodies of requests about the profile.
#pragma once
#include "engine/format/date_time.h"
#include "game/data/profile_records.h"

namespace Varnholt {

// The etag is a plain DateTime here, though the profile's own may be missing, so a caller needs a
// value first.
struct SetupProfileCommand : UpperCaseRecord {
  std::optional<std::string> nickName;
  int mapType = 0;
  std::vector<MapModuleViewModel> moduleDatas;
  std::vector<SerializedVector2> bridgePositions;
  std::vector<BuildingPlacementViewModel> buildings;
  DateTime etag;  // UTC
  FIELDS(SetupProfileCommand, nickName, mapType, moduleDatas, bridgePositions, buildings, etag)
};

// Sends the building list alone, without the modules, bridges and etag that go with it in
// SetupProfileCommand.
struct SaveMapBuildingsCommand : UpperCaseRecord {
  std::vector<BuildingPlacementViewModel> buildings;
  FIELDS(SaveMapBuildingsCommand, buildings)
};

// Adds no field to the team it derives from.
struct UpdatePlayerTeamCommand : PlayerTeam {
  FIELDS(UpdatePlayerTeamCommand)
};

struct UpdateFtueStatusCommand : UpperCaseRecord {
  int ftueStep = 0;
  bool isCompletedFtue = false;
  FIELDS(UpdateFtueStatusCommand, ftueStep, isCompletedFtue)
};

}  // namespace Varnholt
