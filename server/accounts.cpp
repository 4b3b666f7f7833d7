/// Who plays: sign-in, sessions, and the accounts of other companies that lead to one of ours.
#include "server/accounts.h"

#include "engine/codecs/codecs.h"
#include "engine/services/sign_in.h"
#include "game/data/currency_type.h"
#include "game/data/saves/global_data.h"
#include "server/content.h"
#include "server/handlers.h"
#include "server/islands.h"
#include "server/league.h"
#include "server/profile.h"

namespace Server {

namespace {

constexpr double accessHours = 1, refreshDays = 60;
constexpr double crossedSeconds = 60;  // two requests may ask for new tokens at once, and one comes second

std::string RandomText() { return ToHex(RandomBytes(32)); }

/// The store keeps no token that opens anything.
std::string Fingerprint(std::string_view token) { return ToHex(Sha256(token)); }

/// It opens nothing for whoever comes later. A clock that is off for a moment lets nobody's run out.
int64_t TicksAfter(const Call& call, TimeSpan lifetime) { return (std::max(call.now, call.sure) + lifetime).Ticks(); }

// The caller gets the token itself, the table only its fingerprint, so the same token can't be
// handed out again later. It belongs to call.session, which has to be set before.
std::string GiveToken(Call& call, std::string_view kind, TimeSpan lifetime) {
  std::string token = RandomText();
  call.data.Do("INSERT INTO tokens(hash, kind, expires, session) VALUES(?, ?, ?, ?)", Fingerprint(token), kind,
               TicksAfter(call, lifetime), call.session);
  return token;
}

/// Tells the session that a token belongs to.
bool Knows(Call& call, std::string_view token, std::string_view kind) {
  // The kind is part of the search, so a refresh token can't pass for an access token. Session and
  // player of the call are set only when a live token is found.
  Rows rows = call.data.Find(
      "SELECT session, player FROM tokens JOIN sessions ON number = session WHERE hash = ? AND kind = ? AND expires > "
      "?",
      Fingerprint(token), kind, call.sure.Ticks());
  if (!rows.Next()) return false;
  call.session = rows.Number(0), call.player = rows.Number(1);
  return true;
}

// Needs call.session and call.player to name a session in the table. Each run adds a new pair of
// tokens to that session, good for 1 hour and 60 days, and leaves older ones alone.
void FillLogin(Call& call, UserLoginResponse& login) {
  Rows row = call.data.Find(
      "SELECT local_id, ftue_step, is_completed_ftue, sessions.id FROM players JOIN sessions ON player = players.id "
      "WHERE number = ?",
      call.session);
  row.Next();
  Profile profile(call.data, call.player);
  login.accessToken = GiveToken(call, "access", TimeSpan::FromHours(accessHours));
  login.refreshToken = GiveToken(call, "refresh", TimeSpan::FromDays(refreshDays));
  login.localUserId = row.Text(0);
  login.id = call.player;
  login.userName = profile.Get(&VnUserProfile::nickName).value_or("");
  login.initialized = profile.Get(&VnUserProfile::initialized);
  login.ftueStep = int(row.Number(1));
  login.isCompletedFtue = row.Number(2) != 0;
  TextForm<Guid>::FromText(login.sessionId, row.Text(3));
}

void OpenSession(Call& call) {
  // The order matters: expired tokens go first, so the sessions they held open have none left and
  // go next. The new session is added last, for without tokens yet it would be deleted as well.
  // Sessions that still have a token stay open.
  call.data.Do("DELETE FROM tokens WHERE expires < ? AND session IN (SELECT number FROM sessions WHERE player = ?)",
               call.sure.Ticks(), call.player);
  call.data.Do("DELETE FROM sessions WHERE player = ? AND number NOT IN (SELECT session FROM tokens)", call.player);
  call.data.Do("INSERT INTO sessions(id, player) VALUES(?, ?)", TextForm<Guid>::ToText(Guid::New()), call.player);
  call.session = call.data.LastId();
}

/// That whoever asks is who they say, by the word of the provider.
void CheckIdentity(const Call& call, const std::string& provider, const std::string& id, const std::string& token) {
  // An unknown provider counts as false. For "local" the server needs a localToken of its own and
  // the same one in the request; the other two check id and token together.
  bool isTrue = provider == "local"      ? !call.keys.localToken.empty() && token == call.keys.localToken
                : provider == "google"   ? AccountSignIn::Confirms(id, token)
                : provider == "facebook" ? SocialNetwork::Confirms(id, token)
                                         : false;
  if (!isTrue || id.empty()) throw Refusal(ServiceError::AuthenticationCredentialIsNotCorrect);
}

void Bind(Call& call, std::string_view provider, std::string_view id) {
  // An identity that the table already holds is replaced and leads to call.player from then on;
  // LinkAccount relies on this for override.
  call.data.Do("INSERT OR REPLACE INTO identities(provider, id, player) VALUES(?, ?, ?)", provider, id, call.player);
}

UserLoginResponse NewLogin(Call& call) {
  OpenSession(call);
  UserLoginResponse login;
  FillLogin(call, login);
  return login;
}

}  // namespace

bool SignIn(Call& call, std::string_view accessToken) { return Knows(call, accessToken, "access"); }

int64_t FindPlayer(Call& call, std::string_view provider, std::string_view id) {
  return call.data.Number("SELECT player FROM identities WHERE provider = ? AND id = ?", provider, id).value_or(0);
}

void CreatePlayer(Call& call, std::string_view provider, std::string_view id, std::string localId) {
  // Each new player gets a local identity, also one who comes by Google or Facebook. If a Google
  // player asks for the local id "d7" and another player has it, RandomText gives 64 hex digits
  // instead, and two identities are bound: that local one and the Google one.
  if (provider == "local") localId = id;
  if (localId.empty() || FindPlayer(call, "local", localId)) localId = RandomText();
  call.data.Do("INSERT INTO players(local_id) VALUES(?)", localId);
  call.player = call.data.LastId();
  SetStars(call, call.player, call.content.seasonStars);
  Bind(call, "local", localId);
  if (provider != "local") Bind(call, provider, id);
}

UserLoginResponse Login(Call& call, const UserLoginCommand& command) {
  std::string provider = command.provider.value_or(""), id = command.cloudPlayerId.value_or("");
  CheckIdentity(call, provider, id, command.cloudTokenId.value_or(""));
  call.player = FindPlayer(call, provider, id);
  // The first login with an identity also makes the account. CreatePlayer sets call.player, so the
  // profile can be written only after it.
  if (!call.player) {
    CreatePlayer(call, provider, id, command.localUserId.value_or(""));
    Profile(call.data, call.player).SetAll(NewProfile(call.content));
  }
  return NewLogin(call);
}

UserRegisterResponse Register(Call& call, const RegisterUserProfileModel& command) {
  const UserRegisterCommand& who = command.loginData;
  CheckIdentity(call, who.provider, who.cloudPlayerId, who.cloudTokenId);
  call.player = FindPlayer(call, who.provider, who.cloudPlayerId);
  // If the identity already has a player, the profile sent along is left aside and only a new
  // session is opened. Otherwise setupData is read over the defaults of NewProfile, and the
  // command's nickname and claimed levels are set last, so they win.
  if (!call.player) {
    VnUserProfile profile = NewProfile(call.content);
    FromValue(TypeOf<VnUserProfile>(), &profile, command.setupData);
    if (profile.buildings.empty()) profile.buildings = call.content.firstBuildings;  // a device has none to give
    profile.nickName = command.nickName;
    profile.claimedAdventureProgressionLevels = command.claimedAdventureProgressionLevels;
    CreatePlayer(call, who.provider, who.cloudPlayerId);
    Profile(call.data, call.player).SetAll(profile);
    KeepBase(call);
    UpdateFtueStep(call, {{}, command.ftueStep, command.isCompletedFtue});
  }
  OpenSession(call);
  UserRegisterResponse answer;
  FillLogin(call, answer);
  answer.isSuccess = true;
  return answer;
}

UserLoginResponse StartNewSession(Call& call) { return NewLogin(call); }

UserLoginResponse RefreshToken(Call& call, const Value& command) {
  std::string old = MemberOf(command, "RefreshToken").Text();
  if (!Knows(call, old, "refresh")) throw Refusal(ServiceError::AuthenticationCredentialIsNotCorrect, 401);
  // Those from before it are over. It stays good itself until one of its successors is used: perhaps none arrives.
  call.data.Do(
      "UPDATE tokens SET expires = min(expires, ?) WHERE session = ? AND kind = 'refresh' AND expires < "
      "(SELECT expires FROM tokens WHERE hash = ?)",
      TicksAfter(call, TimeSpan::FromSeconds(crossedSeconds)), call.session, Fingerprint(old));
  // With refresh tokens A and B given in that order, coming with B leaves A at most 60 seconds,
  // while B isn't cut, as only tokens that expire before it are. The new pair stays in the same
  // session.
  UserLoginResponse login;
  FillLogin(call, login);
  return login;
}

LinkAccountResult LinkAccount(Call& call, const MigrateAccountCommand& command) {
  const std::string& id = command.targetCloudPlayerId;
  if (command.provider == "local") throw Refusal(ServiceError::AuthenticationCredentialIsNotCorrect);
  CheckIdentity(call, command.provider, id, command.targetCloudPlayerAccessToken);
  LinkAccountResult result;
  const int64_t owner = FindPlayer(call, command.provider, id);
  // Without override, an identity that belongs to another player changes nothing: the answer tells
  // of that account's nickname, heroes and gems, with isSuccess unset. If the owner is 0 or the
  // caller, the identity is bound at once.
  if (owner && owner != call.player && !command.override) {
    Profile other(call.data, owner);
    result.isAccountLinked = true;
    result.accountLinkedNickName = other.Get(&VnUserProfile::nickName);
    result.datas["hero_count"] = std::to_string(other.Get(&VnUserProfile::heroes).size());
    result.datas["gem"] = std::to_string(AmountOf(other.Get(&VnUserProfile::currencies), CurrencyType::Gem));
    return result;
  }
  Bind(call, command.provider, id);
  result.isSuccess = true;
  return result;
}

void UnlinkAccount(Call& call) {
  // The local identity stays, so the player can still be found by the local id.
  call.data.Do("DELETE FROM identities WHERE player = ? AND provider != 'local'", call.player);
}
void MigrateGooglePlayAccount(Call&) { throw Refusal(ServiceError::UserNotFound); }
bool DeleteAccount(Call& call) { return call.data.Do("DELETE FROM players WHERE id = ?", call.player) == 1; }

void UpdateFtueStep(Call& call, const UpdateFtueStatusCommand& command) {
  // The flag is worked out anew each time: the step finishedTutorial is enough to set it, and a
  // later call with another step and no isCompletedFtue clears it.
  call.data.Do("UPDATE players SET ftue_step = ?, is_completed_ftue = ? WHERE id = ?", command.ftueStep,
               command.isCompletedFtue || command.ftueStep == GlobalData::finishedTutorial, call.player);
}

}  // namespace Server
