#include "game/backend/remote_config_sdk.h"

namespace Qov {

const RemoteConfigData& RemoteConfigSDK::Values() {
  static const RemoteConfigData builtIn;
  return Exists() ? Instance()->remoteConfigData : builtIn;
}

}  // namespace Qov
