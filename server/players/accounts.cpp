/// Who plays: sign-in, sessions, and the accounts of other companies that lead to one of ours.
#include "server/players/accounts.h"

#include "engine/codecs/codecs.h"
#include "engine/services/sign_in.h"
#include "game/data/currency_type.h"
#include "game/data/profile/new_player_profile.h"
#include "game/data/profile/profile_requests.h"
#include "server/content/content.h"
#include "server/net/allowances.h"
#include "server/net/handlers.h"
#include "server/players/profile.h"
#include "server/players/recall.h"
#include "server/raids/islands.h"
#include "server/raids/league.h"

namespace Server {

namespace {

constexpr double accessHours = 1, refreshDays = 60;
constexpr int mostSessions = 200;      // of a player; the others are over
constexpr double crossedSeconds = 60;  // two requests may ask for new tokens at once, and one comes second

std::string RandomText() { return ToHex(RandomBytes(32)); }

/// The store keeps no token that opens anything.
std::string Fingerprint(std::string_view token) { return ToHex(Sha256(token)); }

/// It opens nothing for whoever comes later. A clock that is off for a moment lets nobody's run out.
int64_t TicksAfter(const Call& call, TimeSpan lifetime) { return (std::max(call.now, call.sure) + lifetime).Ticks(); }

std::string GiveToken(Call& call, std::string_view kind, TimeSpan lifetime) {
  std::string token = RandomText();
  call.data.Do("INSERT INTO tokens(hash, kind, expires, session) VALUES(?, ?, ?, ?)", Fingerprint(token), kind,
               TicksAfter(call, lifetime), call.session);
  return token;
}

/// Tells the session that a token belongs to.
bool Knows(Call& call, std::string_view token, std::string_view kind) {
  Rows rows = call.data.Find(
      "SELECT session, player FROM tokens JOIN sessions ON number = session WHERE hash = ? AND kind = ? AND expires > ?"
      " AND player NOT IN (SELECT player FROM leaving)",
      Fingerprint(token), kind, call.sure.Ticks());
  if (!rows.Next()) return false;
  call.session = rows.Number(0), call.player = rows.Number(1);
  return true;
}

void FillLogin(Call& call, UserLoginResponse& login) {
  Rows row = call.data.Find(
      "SELECT ftue_step, is_completed_ftue, sessions.id FROM players JOIN sessions ON player = players.id WHERE number "
      "= ?",
      call.session);
  row.Next();
  call.allowances.Expect(Allowance::SignIns, std::to_string(call.player), call.now);
  call.data.Do("DELETE FROM tokens WHERE session = ? AND expires < ?", call.session, call.sure.Ticks());
  Profile profile(call.data, call.player);
  login.accessToken = GiveToken(call, "access", TimeSpan::FromHours(accessHours));
  login.refreshToken = GiveToken(call, "refresh", TimeSpan::FromDays(refreshDays));
  login.id = call.player;
  login.userName = profile.Get(&VnUserProfile::nickName).value_or("");
  login.initialized = profile.Get(&VnUserProfile::initialized);
  login.isMigrate = !profile.Get(&VnUserProfile::etag) && HasLostPlayers(call);
  login.ftueStep = int(row.Number(0));
  login.isCompletedFtue = row.Number(1) != 0;
  TextForm<Guid>::FromText(login.sessionId, row.Text(2));
}

void Bind(Call& call, std::string_view provider, std::string_view id) {
  call.data.Do("INSERT OR REPLACE INTO identities(provider, id, player) VALUES(?, ?, ?)", provider, id, call.player);
}

/// By what a phone finds this account from now on, also without the provider: by its own id, unless that is another
/// player's. No phone hears what another one goes by.
std::string IdForPhone(Call& call, std::string id) {
  const int64_t owner = id.empty() ? 0 : FindPlayer(call, "local", id);
  if (owner && owner == call.player) return id;
  if (owner || id.empty() || id.size() > longestId) id = RandomText();
  Bind(call, "local", id);
  return id;
}

/// `phone` is the id of the device.
void OpenSession(Call& call, const std::string& phone) {
  call.data.Do("DELETE FROM tokens WHERE expires < ? AND session IN (SELECT number FROM sessions WHERE player = ?)",
               call.sure.Ticks(), call.player);
  call.data.Do("DELETE FROM sessions WHERE player = ? AND number NOT IN (SELECT session FROM tokens)", call.player);
  call.data.Do(
      "DELETE FROM sessions WHERE player = ?1 AND number <= "
      "(SELECT number FROM sessions WHERE player = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?2)",
      call.player, mostSessions);
  call.data.Do("INSERT INTO sessions(id, player, phone) VALUES(?, ?, ?)", TextForm<Guid>::ToText(NewSessionId(call)),
               call.player, phone);
  call.session = call.data.LastId();
}

void CheckIdentity(const Providers& providers, const std::string& provider, const std::string& id,
                   const std::string& token) {
  ExpectAtMost(id.size(), longestId);
  const auto confirms = providers.find(provider);
  if (id.empty() || confirms == providers.end() || !confirms->second(id, token))
    throw Refusal(ServiceError::AuthenticationCredentialIsNotCorrect);
}

template <class Login>
Login NewLogin(Call& call, const std::string& phone) {
  OpenSession(call, phone);
  Login login;
  FillLogin(call, login);
  login.localUserId = phone;
  return login;
}

}  // namespace

bool SignIn(Call& call, std::string_view accessToken) { return Knows(call, accessToken, "access"); }

int64_t FindPlayer(Call& call, std::string_view provider, std::string_view id) {
  return call.data
      .Number(
          "SELECT player FROM identities WHERE provider = ? AND id = ? AND player NOT IN (SELECT player FROM leaving)",
          provider, id)
      .value_or(0);
}

void CreatePlayer(Call& call, std::string_view provider, std::string_view id) {
  call.data.Do("INSERT INTO players(local_id) VALUES(?)", RandomText());
  call.player = call.data.LastId();
  SetStars(call, call.player, call.content.seasonStars);
  Bind(call, provider, id);
}

Providers StandIns() { return {{"google", &AccountSignIn::Confirms}, {"facebook", &SocialNetwork::Confirms}}; }

void ConfirmLogin(const Providers& providers, const UserLoginCommand& command) {
  CheckIdentity(providers, command.provider.value_or(""), command.cloudPlayerId.value_or(""),
                command.cloudTokenId.value_or(""));
}
void ConfirmRegistration(const Providers& providers, const SentRegistration& sent) {
  const UserRegisterCommand& who = sent.command.loginData;
  CheckIdentity(providers, who.provider, who.cloudPlayerId, who.cloudTokenId);
}
void ConfirmLink(const Providers& providers, const MigrateAccountCommand& command) {
  if (command.provider == "local") throw Refusal(ServiceError::AuthenticationCredentialIsNotCorrect);
  CheckIdentity(providers, command.provider, command.targetCloudPlayerId, command.targetCloudPlayerAccessToken);
}

static void CreateAccount(Call& call, const std::string& provider, const std::string& id,
                          const std::vector<ProfileMember>& members) {
  call.allowances.Expect(Allowance::NewAccounts, call.address, call.now);
  CreatePlayer(call, provider, id);
  // Enough for the first days, whatever others behind that address have used up.
  constexpr double firstRoom = 8 << 10;
  call.allowances.TakeAll(Allowance::Room, std::to_string(call.player), call.now);
  call.allowances.Take(Allowance::Room, std::to_string(call.player), call.now, -firstRoom);
  Profile(call.data, call.player).SetAll(members);
}

/// Numbers of players don't do: each phone that has a backend of its own counts them from the beginning.
static void DrawLuck(Call& call) {
  Profile profile(call.data, call.player);
  auto datas = profile.Get(&VnUserProfile::datas);
  datas[keyOfLuck] = std::to_string(call.random.Int(1, std::numeric_limits<int>::max()));
  profile.Set(&VnUserProfile::datas, datas);
}

/// The store may have forgotten that somebody linked the account of a provider, who has confirmed it. The device's own
/// id proves whose phone it is, and the phone says that it was this player's account.
static int64_t FindByDevice(Call& call, const UserLoginCommand& command) {
  const int64_t player = FindPlayer(call, "local", command.localUserId.value_or(""));
  if (!player || player != command.knownPlayer) return 0;
  call.player = player;
  Bind(call, command.provider.value(), command.cloudPlayerId.value());
  return player;
}

UserLoginResponse Login(Call& call, const UserLoginCommand& command) {
  const std::string provider = command.provider.value_or(""), id = command.cloudPlayerId.value_or("");
  call.player = FindPlayer(call, provider, id);
  if (!call.player && HasGoneBackToCopy(call)) call.player = FindByDevice(call, command);
  const bool mayBeLost = MayHaveLost(call, command.knownPlayer);
  if (!call.player) {
    VnUserProfile profile = NewProfile(call.content);
    if (mayBeLost) {
      profile.etag.reset();  // nobody has told anything of it
      SkipLostNumbers(call);
    }
    CreateAccount(call, provider, id, MembersOf(profile));
    if (!mayBeLost) DrawLuck(call);  // else the phone brings theirs
  }
  const std::string phone = IdForPhone(call, provider == "local" ? id : command.localUserId.value_or(""));
  auto login = NewLogin<UserLoginResponse>(call, phone);
  login.isMoved = login.isMigrate || (command.knownPlayer && mayBeLost);
  return login;
}

SentRegistration SentRegistration::Read(const Value& body) {
  SentRegistration sent;
  FromValue(TypeOf<RegisterUserProfileModel>(), &sent.command, body);
  VnUserProfile profile = FirstProfile();
  FromValue(TypeOf<VnUserProfile>(), &profile, sent.command.setupData);
  profile.nickName = sent.command.nickName;
  profile.claimedAdventureProgressionLevels = sent.command.claimedAdventureProgressionLevels;
  sent.members = MembersOf(profile);
  return sent;
}

UserRegisterResponse Register(Call& call, const SentRegistration& sent) {
  const UserRegisterCommand& who = sent.command.loginData;
  call.player = FindPlayer(call, who.provider, who.cloudPlayerId);
  if (!call.player) {
    CreateAccount(call, who.provider, who.cloudPlayerId, sent.members);
    DrawLuck(call);
    Profile profile(call.data, call.player);
    if (profile.Get(&VnUserProfile::buildings).empty())  // a device has none to give
      profile.Set(&VnUserProfile::buildings, call.content.firstBuildings);
    KeepBase(call);
    UpdateFtueStep(call, {{}, sent.command.ftueStep, sent.command.isCompletedFtue});
  }
  auto answer =
      NewLogin<UserRegisterResponse>(call, IdForPhone(call, who.provider == "local" ? who.cloudPlayerId : ""));
  answer.isSuccess = true;
  return answer;
}

UserLoginResponse StartNewSession(Call& call) {
  // In earlier stores a session didn't know its phone, which had been told the player's first id.
  const auto phone = call.data.Text(
      "SELECT iif(phone = '', local_id, phone) FROM sessions JOIN players ON players.id = player WHERE number = ?",
      call.session);
  return NewLogin<UserLoginResponse>(call, phone.value());
}

UserLoginResponse RefreshToken(Call& call, const Value& command) {
  std::string old = MemberOf(command, "RefreshToken").Text();
  if (!Knows(call, old, "refresh")) throw Refusal(ServiceError::AuthenticationCredentialIsNotCorrect, 401);
  // Those from before it are over. It stays good itself until one of its successors is used: perhaps none arrives.
  call.data.Do(
      "UPDATE tokens SET expires = min(expires, ?) WHERE session = ? AND kind = 'refresh' AND expires < "
      "(SELECT expires FROM tokens WHERE hash = ?)",
      TicksAfter(call, TimeSpan::FromSeconds(crossedSeconds)), call.session, Fingerprint(old));
  UserLoginResponse login;
  FillLogin(call, login);
  return login;
}

LinkAccountResult LinkAccount(Call& call, const MigrateAccountCommand& command) {
  const std::string& id = command.targetCloudPlayerId;
  LinkAccountResult result;
  const int64_t owner = FindPlayer(call, command.provider, id);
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
  call.data.Do("DELETE FROM identities WHERE player = ? AND provider != 'local'", call.player);
}
void MigrateGooglePlayAccount(Call&) { throw Refusal(ServiceError::UserNotFound); }

void UpdateFtueStep(Call& call, const UpdateFtueStatusCommand& command) {
  call.data.Do("UPDATE players SET ftue_step = ?, is_completed_ftue = ? WHERE id = ?", command.ftueStep,
               command.isCompletedFtue || command.ftueStep == UpdateFtueStatusCommand::finished, call.player);
}

}  // namespace Server
