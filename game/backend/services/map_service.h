#pragma once
#include "game/backend/services/base_service.h"

namespace Qov {

struct SendMapDataDto {
  std::string MapData;
  FIELDS(SendMapDataDto, MapData)
};
struct SendBuildingDataDto {
  std::string BuildingDataContainer;
  FIELDS(SendBuildingDataDto, BuildingDataContainer)
};

/// The island has no requests of its own: it goes out with the rest of the profile.
class MapService : public BaseService {
public:
  using BaseService::BaseService;
};

}  // namespace Qov
