/*
 * Plays sign-in, ads, remote values and other outside services inside the program itself. One
 * static struct owns the instances, and the static Get methods hand out references to them. An
 * answer that takes time is a coroutine: it awaits Service::Reach, which waits and tells whether
 * there is a connection, and then looks at `mood` where the service can refuse. Failure comes out
 * as a thrown ServiceFailure, in the fields of a result or through a callback, depending on the
 * service. Ids and tokens are built from the device id or the phone's owner, so checking one needs
 * no record of it.
 */
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/format/number.h"
#include "engine/net/web_request.h"
#include "engine/reflection/static.h"
#include "engine/services/analytics.h"
#include "engine/services/marketing.h"
#include "engine/services/payment.h"
#include "engine/services/remote_values.h"
#include "engine/services/sign_in.h"

namespace Engine {

// Owns the services. The getters below dereference these pointers without a check, so none may be
// reset or left empty.
struct Everybody {
  std::unique_ptr<CloudLibrary> cloud = std::make_unique<CloudLibrary>();
  std::unique_ptr<Analytics> analytics = std::make_unique<Analytics>();
  std::unique_ptr<CrashReports> crashReports = std::make_unique<CrashReports>();
  std::unique_ptr<AccountSignIn> accounts = std::make_unique<AccountSignIn>();
  std::unique_ptr<SocialNetwork> social = std::make_unique<SocialNetwork>();
  std::unique_ptr<Attribution> attribution = std::make_unique<Attribution>();
  std::unique_ptr<PushMessages> push = std::make_unique<PushMessages>();
  std::unique_ptr<AdMediation> ads = std::make_unique<AdMediation>();
  std::unique_ptr<Payment> payment = std::make_unique<Payment>();
  std::unique_ptr<RemoteValues> values = std::make_unique<RemoteValues>();
};
static Static<Everybody> all;

CloudLibrary& CloudLibrary::Get() { return *all->cloud; }
Analytics& Analytics::Get() { return *all->analytics; }
CrashReports& CrashReports::Get() { return *all->crashReports; }
AccountSignIn& AccountSignIn::Get() { return *all->accounts; }
SocialNetwork& SocialNetwork::Get() { return *all->social; }
Attribution& Attribution::Get() { return *all->attribution; }
PushMessages& PushMessages::Get() { return *all->push; }
AdMediation& AdMediation::Get() { return *all->ads; }
Payment& Payment::Get() { return *all->payment; }
RemoteValues& RemoteValues::Get() { return *all->values; }

// The pointers are borrowed from `all`. A new service needs a member there, a getter and an entry
// here; without the entry, nobody who sets moods through this list reaches it.
std::vector<Service*> AllServices() {
  return {&CloudLibrary::Get(),  &Analytics::Get(),   &CrashReports::Get(), &AccountSignIn::Get(),
          &SocialNetwork::Get(), &Attribution::Get(), &PushMessages::Get(), &AdMediation::Get(),
          &Payment::Get(),       &RemoteValues::Get()};
}

// `mood` is read twice: before the wait for its length, after it for the outcome. A service that
// goes offline during a slow answer therefore still fails. Refuses gives true here, so callers
// test for it themselves.
Task<bool> Service::Reach() {
  co_await RealSeconds(mood == ServiceMood::Slow ? secondsWhenSlow : 0);  // a frame at least
  co_return (mood != ServiceMood::Offline && Device::GetReachability() != Device::Reachability::None);
}

constexpr size_t mostKept = 500;
// Appends to a list that holds at most `mostKept` entries: the 501st pushes out the oldest. The
// test is for equality, so the limit holds only while the list grows through here alone.
static void Keep(auto& list, auto entry) {
  if (list.size() == mostKept) list.erase(list.begin());
  list.push_back(std::move(entry));
}

// The result of Reach is dropped on purpose of the wait alone: an offline library still counts as
// Available, and only Refuses makes it Missing.
Task<CloudStatus> CloudLibrary::Check() {
  co_await Reach();
  co_return mood == ServiceMood::Refuses ? CloudStatus::Missing : CloudStatus::Available;
}
// `name` is copied into the entry because it also serves as the key. Adding a name again
// overwrites its options. The result refers to the entry inside `apps`.
const CloudApp& CloudLibrary::AddApp(std::string name, std::string options) {
  return apps[name] = {name, std::move(options)};
}

// ---- analytics, crash reports

void Analytics::Take() const {
  // Only a refusal stops events and properties. Neither asks Reach, so they are still taken while
  // the service is offline or slow.
  if (mood == ServiceMood::Refuses) throw ServiceFailure("analytics takes nothing");
}
void Analytics::LogEvent(std::string event, Parameters parameters) {
  Take();
  Keep(events, Entry{std::move(event), std::move(parameters)});
}
void Analytics::SetUserProperty(const std::string& property, std::string value) {
  Take();
  properties[property] = std::move(value);
}
Task<std::string> Analytics::InstanceId() {
  // Being out of reach is tested before refusal, so each has its own message.
  if (!co_await Reach()) throw ServiceFailure("analytics can't be reached");
  Take();
  co_return "instance-" + Device::Id().substr(0, 8);
}

// Inside this class `Log` means this method: lines gather in `lines` and do not go to the engine's
// log.
void CrashReports::Log(std::string line) { Keep(lines, std::move(line)); }
// An exception_ptr shows its content only when rethrown, hence the throw and catch on the spot. It
// must hold an exception, since rethrowing an empty one is undefined.
void CrashReports::Record(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    Log(std::string("error: ") + e.what());
  } catch (...) {
    // Something thrown that is no std::exception has no text to keep.
    Log("error");
  }
}

// ---- sign-in

static Static<std::string> phoneOwner;
void SetPhoneOwner(std::string name) { phoneOwner = std::move(name); }
// Without a chosen owner the start of the device id stands in, so ids stay the same from call to
// call. With the owner "ann" the two sign-ins give "account-ann" and "social-ann".
static std::string Owner() { return phoneOwner->empty() ? Device::Id().substr(0, 8) : *phoneOwner; }

constexpr const char* rememberedAccount = "service.account";
// Tokens depend on the id alone: "account-ann" gives "id-token-account-ann". Both Confirms methods
// rely on that and rebuild the token to compare it.
static std::string IdTokenOf(std::string_view id) { return "id-token-" + std::string(id); }
static std::string AccessTokenOf(std::string_view id) { return "access-" + std::string(id); }

// Serves both ways to sign in; `mayAsk` is false for the silent one. Every check throws before the
// preference is written, so a failed attempt leaves no remembered account behind.
Task<AccountSignIn::User> AccountSignIn::Answer(bool mayAsk) {
  if (!co_await Reach()) throw ServiceFailure("no connection to the accounts");
  if (mood == ServiceMood::Refuses) throw ServiceFailure("the sign-in was cancelled");
  if (!mayAsk && !Preferences::Has(rememberedAccount)) throw ServiceFailure("no account has signed in before");
  // Only the presence of the key counts, not the 1. From now on SignInSilently succeeds, also in a
  // later run if the preferences last, until SignOut deletes the key.
  Preferences::SetInt(rememberedAccount, 1);
  std::string id = "account-" + Owner();
  // The configuration is read after the wait, so changes made meanwhile count. Email and token are
  // filled in only when it requests them.
  co_return User{id, configuration.requestEmail ? id + "@example.com" : "",
                 configuration.requestIdToken ? IdTokenOf(id) : ""};
}
Task<AccountSignIn::User> AccountSignIn::SignInSilently() { return Answer(false); }
Task<AccountSignIn::User> AccountSignIn::SignIn() { return Answer(true); }
void AccountSignIn::SignOut() { Preferences::Delete(rememberedAccount); }
bool AccountSignIn::Confirms(std::string_view id, std::string_view idToken) { return idToken == IdTokenOf(id); }

// Nobody awaits the task, so `done` is the only word of its end. Start takes it by value to keep
// it alive across the wait.
void SocialNetwork::Initialize(std::function<void()> done) { Start(std::move(done)); }
Task<> SocialNetwork::Start(std::function<void()> done) {
  // The await comes first, so `mood` is judged as it is after the wait.
  isInitialized = co_await Reach() && mood != ServiceMood::Refuses;
  if (done) done();
}
void SocialNetwork::ActivateApp() { Log("the social network hears that the app was opened"); }

// Does not throw for a refusal or a lost connection but reports them in the result: unreachable
// sets `error`, refused sets `isCancelled`, otherwise there is a token. A failed attempt leaves
// the token of an earlier one in place.
Task<SocialNetwork::Result> SocialNetwork::LogIn(std::vector<std::string> permissions) {
  Result result;
  bool isReached = co_await Reach();
  result.isCancelled = isReached && mood == ServiceMood::Refuses;
  if (!isReached) result.error = "no connection";
  if (isReached && !result.isCancelled) {
    std::string id = "social-" + Owner();
    token = result.token = Token{id, AccessTokenOf(id)};
  }
  result.raw = result.isCancelled ? "cancelled" : !result.error.empty() ? result.error : "granted";
  // The permissions follow whatever the outcome was: asking for "email" gives "granted email", or
  // "cancelled email" after a refusal.
  for (const std::string& permission : permissions) result.raw += " " + permission;
  co_return result;
}
Task<SocialNetwork::Result> SocialNetwork::RetrieveLoginStatus() {
  bool isReached = co_await Reach();
  // A token already held is returned even beside the "no connection" error, so callers should look
  // at both fields. Refuses makes no difference here.
  co_return Result{false, !isReached ? "no connection" : token ? "" : "nobody is signed in", "", token};
}
void SocialNetwork::LogOut() { token.reset(); }
bool SocialNetwork::Confirms(std::string_view userId, std::string_view token) { return token == AccessTokenOf(userId); }

// ---- attribution, push messages

void Attribution::Initialize(std::string key, std::string appId) {
  // The two values are only checked, not kept, and the check is made only in debug mode.
  if (isDebug && (key.empty() || appId.empty())) LogError("attribution needs a key and the id of the app");
}
void Attribution::Start() {
  // Set before the search for the source, so events sent while it runs are already kept.
  hasStarted = true;
  FindSource();
}
Task<> Attribution::FindSource() {
  bool isFound = co_await Reach() && mood != ServiceMood::Refuses;
  // Called in either case; the text alone tells whether a source was found.
  sourceHeard(isFound ? "installed without an advertisement" : "nobody knows where this install came from");
}
void Attribution::SendEvent(std::string event, Values values) {
  // Events from before Start are dropped without an error.
  if (hasStarted) Keep(events, Entry{std::move(event), std::move(values)});
}
// `extra` is a copy, so the caller's values stay as they are. Entries of its own named "revenue"
// or "network" are overwritten.
void Attribution::SendAdRevenue(const AdRevenue& revenue, Values extra) {
  extra["revenue"] = ToText(revenue.revenue) + " " + revenue.currency;
  extra["network"] = revenue.network;
  SendEvent("ad_revenue", std::move(extra));
}
std::string Attribution::DeviceId() const { return "attribution-" + Device::Id().substr(0, 8); }

void PushMessages::Register() { Answer(); }
Task<> PushMessages::Answer() {
  // When refused or out of reach nothing is called, so a listener must not count on an answer.
  if (co_await Reach() && mood != ServiceMood::Refuses) tokenReceived("push-" + Device::Id().substr(0, 8));
}

// ---- ads

static const char* NameOf(AdMediation::Format format) {
  return format == AdMediation::Format::Interstitial ? "INTER"
         : format == AdMediation::Format::Banner     ? "BANNER"
                                                     : "REWARDED";
}

void AdMediation::Initialize() { Start(); }
void AdMediation::Tell(const std::string& what) const {
  if (isVerbose) Log("ads: " + what);
}
Task<> AdMediation::Start() {
  // Without a connection `initialized` is never called. A refusal does not matter yet; it shows in
  // Fetch and Play.
  if (!co_await Reach()) co_return Tell("no connection");
  Tell("ready");
  initialized();
}

void AdMediation::Load(Format format, const std::string& unit) { Fetch(format, unit); }
// `unit` is taken by value because the coroutine goes on after Load has returned, when the
// caller's string may be gone.
Task<> AdMediation::Fetch(Format format, std::string unit) {
  bool isThere = co_await Reach() && mood != ServiceMood::Refuses;
  Tell(unit + (isThere ? " is loaded" : " did not load"));
  if (!isThere) {
    loadFailed(unit, "no ad to be had");
    co_return;
  }
  // Must come before `loaded`: a listener may call Show at once, and Show throws for a unit that
  // is not in `ready`.
  ready.Add(unit);
  loaded(Info{unit, NameOf(format), "Example Ads", "example", "", 0});
}

// Removing the unit uses up the ad, so each showing needs a Load before it. The throw comes before
// `covers(true)`, so a failed call leaves nothing covered.
void AdMediation::Show(Format format, const std::string& unit, const std::string& placement) {
  if (!ready.Remove(unit)) throw ServiceFailure("no ad is ready for " + unit);
  covers(true);
  Play(format, Info{unit, NameOf(format), "Example Ads", "example", placement, 0.01});
}
// Runs an ad after Show has taken it. Both ways out call `covers(false)`, the counterpart of the
// call in Show; a new early return must do so too.
Task<> AdMediation::Play(Format format, Info info) {
  co_await NextFrame();
  // The ad is already out of `ready` at this point, so a failed display also needs a new Load.
  if (mood == ServiceMood::Refuses) {
    covers(false);
    displayFailed(info, "the ad could not be shown");
    co_return;
  }
  Keep(shown, info);
  displayed(info);
  revenuePaid(info);
  co_await RealSeconds(secondsOfVideo);
  // `playerSkips` is read after the video time, so it may still change while the ad plays. The
  // reward comes before `hidden`, so a listener knows of it when the ad closes.
  if (format == Format::Rewarded && !playerSkips) rewarded(info);
  covers(false);
  hidden(info);
}
void AdMediation::SetBannerShown(const std::string& unit, bool isShown) {
  Tell("the banner " + unit + (isShown ? " is shown" : " is hidden"));
}

void AdMediation::ShowDebugger(bool ofCreatives) {
  if (ofCreatives)
    debuggerShown("Creative debugger", DescribeCreatives());
  else
    debuggerShown("Mediation debugger", DescribeMediation());
}

// Takes any collection of strings and continues a line that ends in a colon: " none", or each text
// indented on a line of its own.
static std::string Lines(const auto& texts) {
  std::string lines;
  for (const std::string& text : texts) lines += "\n  " + text;
  return lines.empty() ? " none" : lines;
}

std::string AdMediation::DescribeMediation() const {
  return "User: " + user + "\nNetworks: Example Ads\nConnection: " + EnumToText(TypeOf<ServiceMood>(), int64_t(mood)) +
         "\nLimits on the player's data:" + Lines(dataProcessing) + "\nReady to show:" + Lines(ready);
}

std::string AdMediation::DescribeCreatives() const {
  std::vector<std::string> ads;
  for (const Info& ad : shown)
    ads.push_back(ad.format + " " + ad.unit + ", " + ad.network + ", for " + ad.placement + ", " + ToText(ad.revenue));
  return "Ads of this run:" + Lines(ads);
}

// ---- remote values

Task<> RemoteValues::SetDefaults(Map<std::string, std::string> values) {
  // Replaces the whole set; defaults from an earlier call are not merged in.
  defaults = std::move(values);
  co_return;
}

Task<bool> RemoteValues::Download() {
  WebRequest request(source);
  // The setting is in milliseconds and the request takes seconds: 1500 becomes 1.5.
  request.timeout = float(settings.fetchTimeout) / 1000;
  co_await request.Send();
  try {
    if (request.Result() != WebResult::Success) co_return false;
    // If the text does not parse, the exception comes before the assignment, and `published` keeps
    // its former values.
    published = FromJson<Map<std::string, std::string>>(request.Text());
    co_return true;
  } catch (const DataError& error) {
    LogError(source + ": " + error.what());
    co_return false;
  }
}

// Values pass through three stages: `published` at the source, `fetched` here and `active` after
// Activate. Reading sees only the last, so a fetch alone changes nothing for the game.
Task<> RemoteValues::Fetch() {
  lastFetch.status = Status::Pending;
  bool isReached = co_await Reach();
  if (isReached && !source.empty()) isReached = co_await Download();
  lastFetch.time = DateTime::UtcNow();
  lastFetch.status = isReached && mood != ServiceMood::Refuses ? Status::Success : Status::Failure;
  // Both this and the time below are also set after a success; they matter only when `status` is
  // Failure.
  lastFetch.reason = mood == ServiceMood::Refuses ? Reason::Throttled : Reason::Other;
  lastFetch.throttledUntil = lastFetch.time + TimeSpan::FromMinutes(10);
  // A failure leaves `fetched` as the last success made it.
  if (lastFetch.status != Status::Success) co_return;
  fetched = published;
  // Pretended values go in last, so they win over published ones with the same key.
  for (const auto& [key, value] : pretended) fetched[key] = value;
}
Task<> RemoteValues::Activate() {
  // A copy, so a later Fetch does not disturb the values in use.
  active = fetched;
  co_return;
}

std::string RemoteValues::Text(const std::string& key) const {
  const std::string* value = active.Find(key);
  // An active value wins whatever its text is; the default counts only when the key is absent.
  return value ? *value : defaults.Get(key);
}
// `read` returns something that may be empty, which becomes a ServiceFailure quoting the text. One
// helper thus serves both kinds of number.
static auto Converted(auto read, const std::string& text) {
  auto value = read(text);
  if (!value) throw ServiceFailure("\"" + text + "\" does not convert");
  return *value;
}
double RemoteValues::Number(const std::string& key) const {
  return Converted([](const std::string& text) { return ParseNumber(text); }, Text(key));
}
int64_t RemoteValues::Integer(const std::string& key) const {
  return Converted([](const std::string& text) { return ParseInteger(text); }, Text(key));
}
// Case does not matter: "Yes" and "ON" are true. Other words throw instead of counting as false,
// as does a number like "2".
bool RemoteValues::Truth(const std::string& key) const {
  std::string text = ToLower(Text(key));
  for (const char* yes : {"1", "true", "t", "yes", "y", "on"})
    if (text == yes) return true;
  for (const char* no : {"", "0", "false", "f", "no", "n", "off"})
    if (text == no) return false;
  throw ServiceFailure("\"" + text + "\" is neither true nor false");
}

}  // namespace Engine
