#pragma once
#include "game/backend/services/base_service.h"

namespace Qov {

ENUM(GameVersionPlatformStatus, Active, Maintaining, Disable)

struct CheckGameVersionResponse : UpperCaseRecord {
  GameVersionPlatformStatus status = GameVersionPlatformStatus::Active;
  FIELDS(CheckGameVersionResponse, status)
};

class GameConfigService : public BaseService {
public:
  using BaseService::BaseService;
  /// Every version may play: the remote values close the gate before anybody asks.
  Task<bool> CheckGameVersion();
};

/// The same check for those who can do without a reason.
class GameConfigServiceProxy {
public:
  explicit GameConfigServiceProxy(GameConfigService& service) : service(service) {}
  Task<bool> CheckGameVersion();

private:
  GameConfigService& service;
};

}  // namespace Qov
