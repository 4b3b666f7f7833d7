#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"
#include "game/data/profile/profile_requests.h"

namespace Varnholt {

struct MatchMakingResponse;

ENUM(LoginMethod, Local, Guest, Facebook, Google)

/// Settings and one-time flags of this device, in a file of their own that is written after every change.
class GlobalData {
public:
  static constexpr int finishedTutorial = UpdateFtueStatusCommand::finished;

  bool isShowBossIntro = false;
  bool isMusicOn = true, isSoundOn = true;  // only kept; the switches that count are preferences
  bool enableDmgText = true;
  std::string languageVersion = "1.0", languageID;
  bool isFirstOpen = true;
  /// Developer mode; the game's clock is then the device's. The kind of run sets both at each start, never the file,
  /// whose own values are only kept.
  bool isDebug = false, isDebugTime = false;
  bool noAds = false;
  bool isShowFps = false, isShowPing = false, isEnableLogViewer = false;
  int ftueStep = 0;  // of the first battles
  bool hasClaimFTUEReward = false;
  int localMatchIndex = 0;  // of the next opponent without a connection
  bool hasSetName = false, isAutoLogin = true, isAccountLinked = false;
  bool isOffUltimateBanner = false, hasGrantRevivalCardFirstDie = false;
  LoginMethod loginMethod = LoginMethod::Local;
  std::string userId;  // at the backend

  /// Defaults when there is no file, or a damaged one.
  static void Load(GlobalData& record);
  void Save() const;
  static void DeleteSaveDataFile();

  void CompleteSetName();
  bool IsPassFTUE() const { return ftueStep > 2; }
  bool IsRequireLogin() const { return hasSetName; }
  bool IsUseLocalData() const { return !hasSetName; }

  /// The opponent of the next raid without a connection; none when no usable ones are configured.
  std::optional<MatchMakingResponse> GetLocalMatch() const;
  void CompleteLocalMap(bool isTut, bool isWin);

  static void Mark(FieldMarks& marks) {
    marks.Name("enableDmgText", "EnableDmgText");
    marks.Name("isDebugInFile", "isDebug");
    marks.Name("isDebugTimeInFile", "isDebugTime");
  }

private:
  bool isDebugInFile = false, isDebugTimeInFile = false;
  FIELDS(GlobalData, isShowBossIntro, isDebugTimeInFile, isMusicOn, isSoundOn, enableDmgText, languageVersion,
         languageID, isFirstOpen, isDebugInFile, noAds, isShowFps, isShowPing, isEnableLogViewer, ftueStep,
         hasClaimFTUEReward, localMatchIndex, hasSetName, isAutoLogin, isAccountLinked, isOffUltimateBanner,
         hasGrantRevivalCardFirstDie, loginMethod, userId)
};

}  // namespace Varnholt
