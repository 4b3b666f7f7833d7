#pragma once
#include "game/backend/remote_values/remote_config_data.h"
#include "game/core/singleton.h"

namespace Engine {
class RemoteValues;
class TextAsset;
class Value;
class WebRequest;
}  // namespace Engine
namespace Varnholt {
class DataShowCharacterPack;
}

namespace Qov {

/// Brings the remote values into the game: from the cloud service, else from a document of its own. Without either the
/// built-in values hold.
class RemoteConfigSDK : public Singleton<RemoteConfigSDK> {
public:
  bool loaded = false;  // the values may be used
  RemoteConfigData remoteConfigData;

  /// Those of the instance, or the built-in ones.
  static const RemoteConfigData& Values();
  const std::string& RiverPassConfigURL() const { return remoteConfigData.androidRiverPassConfigURL; }

  /// Once the cloud services stand. Nobody waits longer than five seconds for the answer.
  void Init(RemoteValues& remoteConfig);
  /// Where the service is missing: the document alone.
  void InitWithoutService();
  /// Loads them anew; until then `loaded` is false.
  void InitRemoteConfig();
  /// The same while the values stay in use.
  Task<> FetchDataAsync();
  virtual void EndLoad() { loaded = true; }
  void Reset() { loaded = false; }

  static Map<std::string, Value> GetParamFromRequest(const WebRequest& request);

  void OnWake() override;
  void OnFrame() override;

private:
  Routine IEInit();
  Task<> SetDefaultRemoteValues();
  Task<> FetchComplete();
  void ReportFailure() const;
  void MergeLocalKeys();
  Task<> LoadRemoteConfigFromUrlsAsync();
  /// Only what the document holds; false when it can't be read.
  bool MergeToRemoteConfigSDK(std::string_view json);

  // What holds until others come from afar: opponents for raids, and packs around heroes.
  Ref<TextAsset> embedMatchData;
  Ref<DataShowCharacterPack> embedCharacterPacks;
  FIELDS(RemoteConfigSDK, remoteConfigData, embedMatchData, embedCharacterPacks)

  float timer = 0;
  bool started = false, inited = false;
  bool isLoadingFromCloudFront = false;  // once in a run
  RemoteValues* _remoteConfig = nullptr;
};

}  // namespace Qov
