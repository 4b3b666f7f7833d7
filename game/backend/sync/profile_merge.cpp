#include "engine/format/number.h"
#include "game/backend/live/rpc_events.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/sync_commands.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/time/world_time_api.h"
#include "game/data/profile/profile_nonsense.h"

namespace Qov {

namespace {

constexpr int firstTestHero = 10'000;
constexpr const char* drawTimers[] = {"FreeNormalGradeGachaDateTime", "AdsNormalGradeGachaDateTime"};

template <class Records, class Record>
auto* Same(Records& records, const Record& record) {
  auto found = std::ranges::find_if(records, [&](const Record& one) { return one.IsSameEntity(record); });
  return found == records.end() ? nullptr : &*found;
}

// ---- whatever either copy of a thing has reached

template <class HeroOrGear>
void Raise(HeroOrGear& to, const HeroOrGear& other) {
  to.level = std::max(to.level, other.level);
  to.rarity = std::max(to.rarity, other.rarity);
  to.LB = std::max(to.LB, other.LB);
  to.awakening = std::max(to.awakening, other.awakening);
}
void Raise(PlayerRelicDto& to, const PlayerRelicDto& other) { to.level = std::max(to.level, other.level); }
void Raise(PlayerTrainingHeroDto& to, const PlayerTrainingHeroDto& other) { to.unlocked |= other.unlocked; }

/// What both know is raised; what only the other one knows is given back.
template <class Record>
std::vector<Record> RaiseAll(std::vector<Record>& to, const std::vector<Record>& other) {
  std::vector<Record> unknown;
  for (const Record& record : other)
    if (Record* known = Same(to, record))
      Raise(*known, record);
    else
      unknown.push_back(record);
  return unknown;
}

template <class Record>
void Merge(std::vector<Record>& to, const std::vector<Record>& other) {
  std::ranges::copy(RaiseAll(to, other), std::back_inserter(to));
}

// ---- two copies of a profile

bool IsNewer(const VnUserProfile& local, const VnUserProfile& remote) {
  auto second = [](const VnUserProfile& profile) { return profile.etag->Ticks() / TimeSpan::perSecond; };
  return local.etag && remote.etag && second(local) > second(remote);
}

void MergeCampaign(VnUserProfile& remote, const VnUserProfile& local) {
  if (std::pair(local.rpgLevel, local.rpgRound) > std::pair(remote.rpgLevel, remote.rpgRound))
    remote.rpgLevel = local.rpgLevel, remote.rpgRound = local.rpgRound;
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty("current_chapter", remote.rpgLevel);
}

/// A free draw that was taken today is not free again.
void MergeDrawTimers(VnUserProfile& remote, const VnUserProfile& local) {
  const DateTime now = WorldTimeAPI::GetCurrentDateTime();
  if ((IsNewer(local, remote) ? local : remote).dayOpenApp != now.DayOfYear()) return;
  for (const char* key : drawTimers) {
    const std::string text = local.datas.Get(key);
    const std::optional<int64_t> binary = ParseInteger(text);
    const std::optional<DateTime> next = binary ? DateTime::FromBinary(*binary) : std::nullopt;
    if (next && *next > now) remote.datas[key] = text;
  }
}

/// Gear that the backend still has although it was given away here. When nothing has arrived there since, neither has
/// what the player got for it, and it is theirs again; so it is when another device went on playing with it.
Map<int, DateTime> StillToGiveAway(const Map<int, DateTime>& givenAway, const VnUserProfile& remote,
                                   const VnUserProfile& local) {
  Map<int, DateTime> still;
  if (!remote.etag || !local.etag || *remote.etag > *local.etag) return still;
  for (const PlayerGearViewModel& gear : remote.gears)
    if (const DateTime* when = givenAway.Find(gear.id); when && *when <= *remote.etag) still[gear.id] = *when;
  return still;
}

// ---- changes at the backend

/// As the backend has them. What it tells without an id means the first of that model.
void TakeIn(VnUserProfile& profile, const std::vector<PlayerHeroViewModel>& heroes,
            const std::vector<PlayerGearViewModel>& gears) {
  Merge(profile.heroes, heroes);
  for (PlayerGearViewModel gear : gears) {
    auto first = std::ranges::find(profile.gears, gear.gearId, &PlayerGearViewModel::gearId);
    if (!gear.id && first != profile.gears.end()) gear.id = first->id;
    Merge(profile.gears, {gear});
  }
}

template <class Command>
void ChangeBaseline(const std::function<void(VnUserProfile&)>& change) {
  if (!*Command::lastState) return;
  auto changed = std::make_shared<VnUserProfile>(**Command::lastState);
  change(*changed);
  Command::lastState = changed;
}

PlayerCurrencyViewModel& Currency(VnUserProfile& profile, int id) {
  const PlayerCurrencyViewModel none{{}, id, 0};
  if (PlayerCurrencyViewModel* held = Same(profile.currencies, none)) return *held;
  return profile.currencies.emplace_back(none);
}

/// What the backend counted from. Only it can say so for certain: an upload may be under way, and have arrived or not.
int AmountBefore(const PushedCurrency& pushed, int held) {
  if (pushed.before) return *pushed.before;
  const std::shared_ptr<const VnUserProfile>& known = *SyncDiffPlayerAssetCommand::lastState;
  if (!known) return held;
  const PlayerCurrencyViewModel* told = Same(known->currencies, PlayerCurrencyViewModel{{}, pushed.currencyId, 0});
  return told ? told->amount : 0;
}

/// What was earned and spent here meanwhile stays. Gives the new amount.
int TakeIn(VnUserProfile& profile, const PushedCurrency& pushed) {
  int& held = Currency(profile, pushed.currencyId).amount;
  const int64_t amount = int64_t(held) + pushed.amount - AmountBefore(pushed, held);
  return held = int(std::clamp<int64_t>(amount, 0, std::numeric_limits<int>::max()));
}

}  // namespace

Task<> QovApp::SetProfile(std::shared_ptr<VnUserProfile> remote, bool isOverride) {
  ForgetNonsense(*remote);
  const std::string player = id;
  localProfileDebounce.RunNow();
  extendLocalProfileDebounce.RunNow();
  const std::shared_ptr<const VnUserProfile> local = LoadLocalProfile(player);
  VnExtendPlayerProfile extend = LoadExtendProfile(player);
  const VnUserProfile fetched = *remote;
  const bool isLocalNewer = local && !isOverride && IsNewer(*local, fetched);
  if (local) co_await MergeProfile(remote, local);
  if (id != player) throw Cancelled();  // somebody else signed in meanwhile

  std::erase_if(remote->heroes, [](const PlayerHeroViewModel& hero) { return hero.heroId >= firstTestHero; });
  extend.gearsGivenAway = local ? StillToGiveAway(extend.gearsGivenAway, fetched, *local) : Map<int, DateTime>();
  std::erase_if(remote->gears,
                [&](const PlayerGearViewModel& gear) { return extend.gearsGivenAway.Contains(gear.id); });
  if (!extend.gearsGivenAway.IsEmpty()) syncTags.Add(ProfileSyncTag::Heroes);
  profile = remote;
  extendPlayerProfile = std::move(extend);
  profileOf.reset();
  OnProfileSet(fetched);
  isLoggedIn = true;
  nickName = remote->nickName.value_or("");
  star = remote->star;
  if (!isLocalNewer) co_return SaveLocalProfile();
  remote->etag = local->etag;  // the newer one until the backend has it
  co_await profileService.SyncLocalProfile(*remote);
}

void QovApp::OnProfileSet(const VnUserProfile& profile) { SetLastStates(profile); }

Task<> QovApp::MergeProfile(std::shared_ptr<VnUserProfile> remote, std::shared_ptr<const VnUserProfile> local) {
  MergeCampaign(*remote, *local);
  std::vector<PlayerGearViewModel> onlyHere = RaiseAll(remote->gears, local->gears);
  if (!onlyHere.empty()) {
    std::vector<int> ids;
    std::ranges::transform(onlyHere, std::back_inserter(ids), &PlayerGearViewModel::id);
    if (auto accepted = co_await shopService.ValidateGearStatus(std::move(ids))) {
      RaiseAll(*accepted, onlyHere);
      onlyHere = std::move(*accepted);
    }
    Merge(remote->gears, onlyHere);
  }
  Merge(remote->heroes, local->heroes);
  Merge(remote->relics, local->relics);
  MergeDrawTimers(*remote, *local);
  Merge(remote->traningHeroes, local->traningHeroes);
}

void QovApp::SetMapProfile(const VnUserProfile& answer, bool) {
  isUserInitialized = answer.initialized;
  profile->mapType = answer.mapType;
  profile->moduleDatas = answer.moduleDatas;
  profile->buildings = answer.buildings;
  profile->castleLevel = answer.castleLevel;
  profile->bridgePositions = answer.bridgePositions;
  profile->etag = answer.etag;
  SaveLocalProfile();
}

void QovApp::MergeReloadData(const RpcLoadResourceEvent& event) {
  for (const PushedCurrency& pushed : event.playerCurrencies)
    if (TakeIn(*profile, pushed) != pushed.amount) MarkProfileChange(ProfileSyncTag::Assets, true);
  const std::shared_ptr<const VnUserProfile> known = *SyncPlayerHeroesV2Command::lastState;
  std::vector<PlayerGearViewModel> gears = event.characterGears;
  std::erase_if(gears, [&](const PlayerGearViewModel& gear) {  // given away, which the backend doesn't know yet
    return known && Same(known->gears, gear) && !Same(profile->gears, gear);
  });
  TakeIn(*profile, event.playerHeros, gears);
  ChangeBaseline<SyncDiffPlayerAssetCommand>([&](VnUserProfile& baseline) {
    for (const PushedCurrency& pushed : event.playerCurrencies)
      Currency(baseline, pushed.currencyId).amount = pushed.amount;
  });
  ChangeBaseline<SyncPlayerHeroesV2Command>(
      [&](VnUserProfile& baseline) { TakeIn(baseline, event.playerHeros, event.characterGears); });
}

}  // namespace Qov
