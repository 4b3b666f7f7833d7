#pragma once
#include "game/backend/remote_config_data.h"
#include "game/core/singleton.h"

namespace Engine {
class TextAsset;
}

namespace Qov {

/// Brings the remote values into the game. Without one, the built-in values hold.
class RemoteConfigSDK : public Singleton<RemoteConfigSDK> {
public:
  bool loaded = false;  // loading has ended, well or not
  RemoteConfigData remoteConfigData;

  /// Those of the instance, or the built-in ones.
  static const RemoteConfigData& Values();

  /// Once the cloud services stand. Nobody waits longer than a few seconds for the answer.
  void Init();
  void EndLoad() { loaded = true; }

  void OnWake() override;

private:
  Task<> FetchDataAsync();
  void MergeLocalKeys();

  Ref<TextAsset> embedMatchData;  // opponents for raids without a connection, until others come from afar
  FIELDS(RemoteConfigSDK, remoteConfigData, embedMatchData)
  METHODS(RemoteConfigSDK, EndLoad)
};

}  // namespace Qov
