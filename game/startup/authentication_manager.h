#pragma once
#include "engine/events/callback.h"
#include "engine/events/event.h"
#include "game/backend/services/auth_service.h"
#include "game/core/singleton.h"
#include "game/data/saves/global_data.h"

namespace Qov {
struct RpcLoadResourceEvent;
}

namespace Varnholt {

/// Signs the player in, and hands the profile to everybody who works on it. One sign-in runs at a time: its overlay
/// keeps the player from starting another.
class AuthenticationManager : public Singleton<AuthenticationManager> {
public:
  static constexpr int DEFAULT_USER_ID = -1;  // of a guest, whom the backend doesn't know

  /// Who somebody is at Google or Facebook, or on this device.
  struct Identity {
    std::string userId, email, token;
  };

  // What screens show meanwhile. The second comes last; its action completes the sign-in once the bar is full.
  static inline Event<const std::string&, float> onAuthenticationStatusChanged;
  static inline Event<const std::string&, float, std::function<void()>> onAuthenticationFinishStatusChanged;
  static inline Event<> onAuthenticationStatusSuccess, onAuthenticationFailed;
  Event<const std::string&> onUserLoginVerifySuccess;  // with the player's id

  int retryTime = 0;  // since the last success

  // ---- sign-in

  /// As this player did last time; a new player gets an account of this device.
  Task<> UniteLogin(bool forceLocal, bool newInstall);
  Task<> UniteLogin(LoginMethod loginMethod, bool forceLocal);
  /// True once the account is there and its profile has loaded.
  Task<bool> UniteRegister(std::string nickName, LoginMethod loginMethod);
  Task<> OnCloudLoginSuccess(Identity identity, LoginMethod loginMethod);
  Task<bool> RegisterAccount(Identity identity, std::string nickName, LoginMethod loginMethod);
  /// With what is still known from last time; false when that is no longer good.
  Task<bool> StartNewSession();

  // None when the player thinks better of it, or the provider can't be reached.
  Task<std::optional<Identity>> CallGoogleLogin();
  Task<std::optional<Identity>> CallFacebookLogin();
  Task<std::optional<Identity>> CallFbLoginNormal();

  static std::string GetLoginProvider(LoginMethod loginMethod);
  void HandleAuthenticationFail(bool isRegister);
  void LogRegisterAccount();

  // ---- other accounts of the same player

  /// Binds a Google or Facebook account to this one. When it belongs to another player the answer says so, and the
  /// player chooses: ContinueLogin changes over to that one, CancelContinueLogin stays.
  Task<Qov::LinkAccountResult> LinkAccount(LoginMethod loginMethod);
  Task<Qov::LinkAccountResult> MigrateUser(Identity identity, LoginMethod loginMethod);
  Task<> ContinueLogin();
  void CancelContinueLogin();
  /// Takes it away from the other player.
  Task<Qov::LinkAccountResult> LinkOverrideAccount();
  Task<> ContinueMigrateAcc(std::string token, std::string playerId, LoginMethod loginMethod);
  Task<> UnlinkAccount(Callback<> cb);

  // ---- from an account to its player

  /// The backend knows the player: fetches the profile, starts everybody who works on it, and ends in one of the events
  /// above. False when that is the failure.
  Task<bool> AfterLogin(int64_t userId, std::string localUserId, LoginMethod loginMethod, Guid sessionId, int ftueStep,
                        bool isCompletedFtue);
  void LoadPlayerProfile(int64_t playerId, const std::shared_ptr<VnUserProfile>& profile);
  /// The backend has changed what the player owns.
  void ReloadProfile(const Qov::RpcLoadResourceEvent& event);

  // ---- out

  /// Nothing of the player stays on this device but how it looks, sounds and reads. False, and nothing changes, while
  /// the backend lacks some of their progress.
  Task<bool> LogoutResetAccount();
  /// Another device has gone on with this account: the player signs in again, and both are joined. Asks once, and not
  /// before a battle has ended.
  void OnAnotherDevice();
  /// The same for a session that the backend doesn't know any more, such as after it went back to a copy of its store.
  Task<> OnSessionEnd();
  /// Somebody else plays with this account: what is theirs stays.
  Task<> LogoutSameAccount();
  /// Nobody plays any more; the screen stays as it is.
  void OnUserSignOut();
  static void BackToSignIn();

  void OnWake() override;

private:
  static void ToggleOverlay(bool isShown);
  static Identity LocalIdentity();
  Task<std::optional<Identity>> SignInWith(LoginMethod loginMethod);
  Task<> MigrateGooglePlay(int oldPlayerId);
  Task<Qov::LinkAccountResult> Link(Identity identity, bool isOverride, LoginMethod loginMethod);
  void Fail();
  Task<> AskToSignInAgain(const char* why);
  Task<> LoadQuests();
  static Task<> FinishUploads();
  void OnLoadProfileComplete(bool loadFtue);
  void LogLoadLocalProfile(int64_t userId, const DateTime& startTime);
  void LogAnalyticLoginDone(int64_t userId, int ftueStep, bool isCompletedFtue);

  std::string webClientId;  // Google issues its tokens for it
  FIELDS(AuthenticationManager, webClientId)

  Identity cached;  // of the last link
  LoginMethod cacheMethodLogin = LoginMethod::Local;
  Guid sessionLost;  // as the player knows
};

}  // namespace Varnholt
