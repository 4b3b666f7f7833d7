/*
 * Joins the player's profile on this device with the one the backend tells at sign-in, and takes
 * in what the backend pushes during play. At sign-in the profile in use goes into its files, the
 * device's copy is loaded, its unsent changes are replayed onto the remote profile, and the rest
 * is merged by raising values and adding missing records. The result replaces the profile in use,
 * while the baselines keep what the backend has, so that a difference between the two counts as
 * unsent. Pushed data therefore goes into both.
 */
#include <unordered_set>

#include "engine/format/number.h"
#include "game/backend/http/session_era.h"
#include "game/backend/live/rpc_events.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/time/world_time_api.h"
#include "game/data/balance.h"
#include "game/data/profile/profile_nonsense.h"
#include "game/data/profile/stamina_time.h"

namespace Qov {

namespace {

// Heroes whose heroId is 10'000 or more are dropped when a profile is taken into use; 9'999 stays.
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
  // Each value is raised by itself, so the result can exceed both copies: level 12 with rarity 2
  // and level 8 with rarity 3 give level 12 with rarity 3.
  to.level = std::max(to.level, other.level);
  to.rarity = std::max(to.rarity, other.rarity);
  to.LB = std::max(to.LB, other.LB);
  to.awakening = std::max(to.awakening, other.awakening);
  if constexpr (requires { to.mergeRarity; }) to.mergeRarity = std::max(to.mergeRarity, other.mergeRarity);
  if constexpr (requires { to.storyClaimed; }) to.storyClaimed |= other.storyClaimed;
}
void Raise(PlayerRelicDto& to, const PlayerRelicDto& other) { to.level = std::max(to.level, other.level); }
void Raise(PlayerTrainingHeroDto& to, const PlayerTrainingHeroDto& other) { to.unlocked |= other.unlocked; }

/// What both know is raised; what only the other one knows is given back.
template <class Record>
std::vector<Record> RaiseAll(std::vector<Record>& to, const std::vector<Record>& other) {
  // Unknown records are handed back instead of added at once, because `MergeProfile` has gear
  // checked before it goes in. `to` doesn't grow in the loop either, so the pointers from `Same`
  // stay valid.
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
  // Compares whole seconds, so 10.9 s is not newer than 10.2 s. Without an etag on both sides the
  // local copy never counts as newer.
  auto second = [](const VnUserProfile& profile) { return profile.etag->Ticks() / TimeSpan::perSecond; };
  return local.etag && remote.etag && second(local) > second(remote);
}

void MergeCampaign(VnUserProfile& remote, const VnUserProfile& local) {
  // Level and round are compared as a pair: level 3 round 1 beats level 2 round 9, and both are
  // taken together.
  if (std::pair(local.rpgLevel, local.rpgRound) > std::pair(remote.rpgLevel, remote.rpgRound))
    remote.rpgLevel = local.rpgLevel, remote.rpgRound = local.rpgRound;
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty("current_chapter", remote.rpgLevel);
}

/// A free draw that was taken is not free again before its time.
void MergeDrawTimers(VnUserProfile& remote, const VnUserProfile& local) {
  for (const char* key : drawTimers) {
    const std::string text = local.datas.Get(key);
    const std::optional<int64_t> binary = ParseInteger(text);
    const std::optional<DateTime> next = binary ? DateTime::FromBinary(*binary) : std::nullopt;
    // Text that is no integer or no valid date, and a time already past, leave the remote entry as
    // it is.
    if (next && next->ToUtc() > WorldTimeAPI::GetCurrentUtcDateTime()) remote.datas[key] = text;
  }
}

/// One hero at most wears a piece, and nobody once it is gone.
void TakeOffGear(VnUserProfile& profile) {
  // Each id can be taken out once. If two heroes wear piece 7, the first in the list keeps it; for
  // the second `erase` gives 0 and its slot is emptied, as it is for a piece that no longer
  // exists.
  std::unordered_set<int64_t> left;
  for (const PlayerGearViewModel& gear : profile.gears) left.insert(gear.id);
  for (PlayerHeroViewModel& hero : profile.heroes)
    for (auto* worn : {&hero.weaponGearId, &hero.armorGearId, &hero.helmetGearId, &hero.bootGearId, &hero.petGearId,
                       &hero.mountGearId})
      if (*worn && left.erase(**worn) == 0) worn->reset();
}

// ---- changes at the backend

/// As the backend has them. What it tells without an id means the first of that model.
void TakeIn(VnUserProfile& profile, const std::vector<PlayerHeroViewModel>& heroes,
            const std::vector<PlayerGearViewModel>& gears) {
  Merge(profile.heroes, heroes);
  // A copy, since the id may be filled in. Pieces are merged one at a time, so that one just added
  // can already be the first of its model for the next.
  for (PlayerGearViewModel gear : gears) {
    auto first = std::ranges::find(profile.gears, gear.gearId, &PlayerGearViewModel::gearId);
    if (!gear.id && first != profile.gears.end()) gear.id = first->id;
    Merge(profile.gears, {gear});
  }
}

PlayerCurrencyViewModel& Currency(VnUserProfile& profile, int id) {
  const PlayerCurrencyViewModel none{{}, id, 0};
  if (PlayerCurrencyViewModel* held = Same(profile.currencies, none)) return *held;
  return profile.currencies.emplace_back(none);
}

/// What was earned and spent here meanwhile stays.
void TakeIn(VnUserProfile& profile, Baseline& baseline, const PushedCurrency& pushed) {
  const PlayerCurrencyViewModel* known = baseline.lastState ? Same(std::as_const(baseline.lastState->currencies),
                                                                   PlayerCurrencyViewModel{{}, pushed.currencyId})
                                                            : nullptr;
  // With 100 before and 150 now the gain is 50. If the player has meanwhile spent 20, the profile
  // goes from 80 to 130 and the baseline from 100 to 150: the unsent 20 remain the difference.
  const int64_t gain = int64_t(pushed.amount) - pushed.before.value_or(known ? known->amount : 0);
  if (gain == 0) return;
  auto add = [&](VnUserProfile& state) {
    int& amount = Currency(state, pushed.currencyId).amount;
    amount = Balance(amount + gain);
  };
  add(profile);
  baseline.Change(add);
}

void TakeInHeroesAndGear(VnUserProfile& profile, Baseline& baseline, const RpcLoadResourceEvent& event) {
  // The baseline has to be asked before `Change` below puts the pushed gear into it; afterwards a
  // new piece would look like one given away. The baseline gets the full list, so the giving away
  // still counts as unsent.
  std::vector<PlayerGearViewModel> gears = event.characterGears;
  std::erase_if(gears, [&](const PlayerGearViewModel& gear) {  // given away, which the backend doesn't know yet
    auto has = [&](const PartState& state) { return state && Same(state->gears, gear); };
    return !Same(profile.gears, gear) && std::ranges::any_of(baseline.Held({}), has);
  });
  TakeIn(profile, event.playerHeros, gears);
  baseline.Change([&](VnUserProfile& state) { TakeIn(state, event.playerHeros, event.characterGears); });
}

/// What the backend `had` in that session, before it went back to `inCopy` or lost all, together with what it has now.
Task<std::shared_ptr<VnUserProfile>> JoinLost(const VnUserProfile& remote, std::shared_ptr<const VnUserProfile> inCopy,
                                              std::shared_ptr<const VnUserProfile> had, Guid session) {
  // Without `inCopy` the result starts from `had`. Otherwise it starts from the remote profile,
  // and what `had` gained since `inCopy` is replayed onto it and then merged.
  auto joined = std::make_shared<VnUserProfile>(inCopy ? remote : *had);
  if (inCopy) {
    const auto since = std::make_shared<VnUserProfile>(ReplaySince(*inCopy, *joined, *had));
    co_await QovApp::Instance().MergeProfile(joined, since);
  }
  joined->etag = std::max(remote.etag, had->etag);
  NoteBrought(*joined, *had, session);
  co_return joined;
}

}  // namespace

// Gives false only if the lost state could not be brought back; the profile in use is then still
// the former one. A change of player during a wait throws `Cancelled` instead.
Task<bool> QovApp::SetProfile(std::shared_ptr<VnUserProfile> remote, bool isOverride,
                              const std::optional<TakenUploads>& taken, std::shared_ptr<VnUserProfile> inCopy,
                              const std::vector<BroughtProfile>& broughtBefore) {
  const std::vector<PlayerGearViewModel> gearsAsTold = remote->gears;
  ForgetNonsense(*remote);
  const bool areGearsDamaged = remote->gears != gearsAsTold;
  NamedGains::TakeOverOldCounts(*remote);
  const std::string player = id;
  LocalCopy local = LeaveProfile();
  const UploadId last = baselines.LastUpload();
  // Built before anything local is merged in, so what the merge adds shows up as unsent. Upload
  // numbers go on within the same session and start anew in another.
  Baselines fetched(*remote, last.session == sessionId ? last : UploadId{sessionId});
  std::shared_ptr<VnUserProfile> had, brought;
  if (local.profile) had = std::make_shared<VnUserProfile>(WithoutUnsent(*local.profile, local.sent));
  if (inCopy && had) inCopy = CommonPast(*inCopy, broughtBefore, *remote, *had, local.sent.session);
  const bool hasLost = inCopy && had && had->etag > inCopy->etag;
  // When something was lost and the remote profile still equals `inCopy`, nobody has gone on from
  // there, and the local profile can replace it whole. `had` exists only with a local profile, so
  // `isLocalNewer` implies one too.
  const bool isAllThereIs = had && (isForgotten || (hasLost && Equal(*inCopy, *remote)));
  const bool isLocalNewer = isAllThereIs || (local.profile && !isOverride && IsNewer(*local.profile, *remote));
  // First comes what the backend had, from where the player's other phones have gone on, and then what it hadn't. Until
  // the former has arrived, this device's files stay as they are, and the next sign-in begins anew.
  if (isAllThereIs || hasLost) {
    brought = co_await JoinLost(*remote, isAllThereIs ? nullptr : inCopy, had, local.sent.session);
    if (id != player) throw Cancelled();  // somebody else signed in meanwhile
    const UploadId upload{sessionId, fetched.LastUpload().number + 1};
    if (!co_await profileService.BringBack(*brought, had, local.sent.session, upload)) co_return false;
    fetched = Baselines(*brought, upload);
    *remote = *brought;
  } else if (had && EraOf(local.sent.session) != EraOf(sessionId)) {
    NoteBrought(*remote, *had, local.sent.session);  // the copy had it all
  }
  // Cleared only once the state has been brought back; after a failure the next sign-in must still
  // find it set.
  isForgotten = false;
  if (isAllThereIs) {
    *remote = *local.profile;
    // The assignment above has overwritten this entry with the device's older one.
    remote->datas[erasKey] = brought->datas.Get(erasKey);
    isUserInitialized = remote->initialized;
  } else if (local.profile) {
    // Both ways change `remote` and return what `MergeProfile` still has to raise or add. After
    // bringing back, the backend has all of `had`, so only what came after it is replayed.
    const auto mine =
        std::make_shared<VnUserProfile>(brought ? ReplaySince(*had, *remote, *local.profile)
                                                : ReplayUnsent(*remote, *local.profile, local.sent.unsent, taken));
    const bool isUnknownWhatWasSent = local.sent.session.IsEmpty();
    // The replay drops from `mine` the gear that the backend already knew. If the remote list had
    // to be cleaned, or nothing tells what was sent, all local gear is offered again.
    if (areGearsDamaged || isUnknownWhatWasSent) mine->gears = local.profile->gears;
    co_await MergeProfile(remote, mine);
  }
  if (id != player) throw Cancelled();

  if (isLocalNewer) remote->etag = local.profile->etag;
  TakeProfile(remote, std::move(local.extend), fetched);
  if (!isLocalNewer || brought || inCopy) co_return true;
  // The upload of the whole profile covers all parts, so their single marks are dropped;
  // `SyncLocalProfile` marks again what is still unsent afterwards.
  syncTags = {};
  co_await profileService.SyncLocalProfile(*remote);
  co_return true;
}

bool QovApp::SetLocalProfile(TimeSpan longestAgo) {
  LocalCopy local = LeaveProfile();
  if (!local.profile || !local.profile->etag || (DateTime::UtcNow() - *local.profile->etag).ticks > longestAgo.ticks)
    return false;
  TakeProfile(local.profile, std::move(local.extend), Baselines(*local.profile, local.sent));
  if (extendPlayerProfile.battlePassParticipant) syncTags.Add(ProfileSyncTag::BattlePass);  // has no baseline
  return true;
}

/// The profile in use goes into its files. Gives what this device has of the player who signs in.
QovApp::LocalCopy QovApp::LeaveProfile() {
  // Writing comes first: if the same player signs in again, the copy loaded next must hold the
  // latest changes.
  WriteFiles();
  return LoadLocalCopy(id);
}

void QovApp::TakeProfile(std::shared_ptr<VnUserProfile> next, VnExtendPlayerProfile extend, Baselines known) {
  // A save still waiting for the former owner has to run before `profile` is replaced below.
  if (Owner() != id) localProfileDebounce.RunNow();
  std::erase_if(next->heroes, [](const PlayerHeroViewModel& hero) { return hero.heroId >= firstTestHero; });
  StaminaTime::Settle(*next);
  profile = std::move(next);
  extendPlayerProfile = std::move(extend);
  baselines = std::move(known);
  profileOf.reset();
  isLoggedIn = true;
  nickName = profile->nickName.value_or("");
  star = profile->star;
  syncTags = {};
  // Compares the new profile with the new baselines, so it comes after both are set and after the
  // old marks are cleared.
  MarkUnsentParts();
  SaveLocalProfile();
}

void QovApp::OnProfileSet(const VnUserProfile& profile) { baselines = Baselines(profile); }

Task<> QovApp::MergeProfile(std::shared_ptr<VnUserProfile> remote, std::shared_ptr<const VnUserProfile> local) {
  MergeCampaign(*remote, *local);
  std::vector<PlayerGearViewModel> onlyHere = RaiseAll(remote->gears, local->gears);
  if (!onlyHere.empty()) {
    std::vector<int> ids;
    std::ranges::transform(onlyHere, std::back_inserter(ids), &PlayerGearViewModel::id);
    // Without an answer the device's own records are added unchecked. With one, only accepted
    // pieces are added, raised again to what they had reached here.
    if (auto accepted = co_await shopService.ValidateGearStatus(std::move(ids))) {
      RaiseAll(*accepted, onlyHere);
      onlyHere = std::move(*accepted);
    }
    Merge(remote->gears, onlyHere);
  }
  Merge(remote->heroes, local->heroes);
  // Has to follow the merging of both gear and heroes: earlier, pieces yet to be added would be
  // taken off. Remote heroes come first in the list, so they win a piece worn twice.
  TakeOffGear(*remote);
  Merge(remote->relics, local->relics);
  MergeDrawTimers(*remote, *local);
  Merge(remote->traningHeroes, local->traningHeroes);
}

/// What the player has bought and upgraded while the answer was on its way stays.
void QovApp::SetMapProfile(const VnUserProfile& answer, bool) {
  isUserInitialized = answer.initialized;
  // Applied to the profile and to the baseline alike, so the answer itself doesn't count as
  // unsent. With buildings 1, 2 and 9 here and 1, 2 and 3 in the answer, the result is 1, 2, 3 and
  // 9, and 9 remains to be sent.
  auto setUp = [&](VnUserProfile& copy) {
    copy.mapType = answer.mapType;
    copy.moduleDatas = answer.moduleDatas;
    std::erase_if(copy.buildings, [&](const BuildingPlacementViewModel& one) {
      return std::ranges::count(answer.buildings, one.id, &BuildingPlacementViewModel::id) > 0;
    });
    copy.buildings.insert(copy.buildings.begin(), answer.buildings.begin(), answer.buildings.end());
    copy.castleLevel = std::max(copy.castleLevel, answer.castleLevel);
    copy.bridgePositions = answer.bridgePositions;
  };
  setUp(*profile);
  profile->initialized = answer.initialized;
  baselines[ProfileSyncTag::Map].Change(setUp);
  profile->etag = std::max(profile->etag, answer.etag);
  SaveLocalProfile();
}

void QovApp::MergeReloadData(const RpcLoadResourceEvent& event) {
  Baseline& assets = baselines[ProfileSyncTag::Assets];
  for (const PushedCurrency& pushed : event.playerCurrencies) TakeIn(*profile, assets, pushed);
  if (assets.IsUnsent(*profile)) MarkProfileChange(ProfileSyncTag::Assets, true);
  TakeInHeroesAndGear(*profile, baselines[ProfileSyncTag::Heroes], event);
  SaveNext();  // with the baselines of before, the next sign-in would take the gift for another device's doing
}

}  // namespace Qov
