// Which members of the profile belong to which part, and what becomes of each when two devices have changed it.
#include "engine/data/json.h"
#include "game/backend/sync/baselines.h"
#include "game/backend/sync/gear_uses.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_notes.h"
#include "game/core/time/world_time_api.h"
#include "game/data/balance.h"
#include "game/pve/pve_data_manager.h"

namespace Qov {

namespace {

using P = VnUserProfile;
using Building = BuildingPlacementViewModel;
using Tag = ProfileSyncTag;

/// One part, as backend and device have it.
struct Copies {
  P& remote;
  P& local;                      // a copy: what the other device has done as well is taken out of it
  std::vector<PartState> known;  // what the backend had from this device; several where it didn't say which
  const P& reached;              // what things had cost and brought when the backend heard of them last

  /// Of something that `same` compares in two profiles.
  bool IsChangedHere(const auto& same) const {
    return !std::ranges::all_of(known, [&](const PartState& state) { return same(*state, local); });
  }
  bool IsChangedThere(const auto& same) const {
    return std::ranges::none_of(known, [&](const PartState& state) { return same(*state, remote); });
  }
  bool IsLocalLater() const { return local.etag >= remote.etag; }
};

// ---- kinds of members

/// Members that only make sense together.
template <auto... members>
struct Together {
  static void Copy(P& to, const P& from) { ((to.*members = from.*members), ...); }
  static bool Same(const P& a, const P& b) { return (Equal(a.*members, b.*members) && ...); }
  static void Take(Copies& copies, bool winsOverOthers) {
    if (copies.IsChangedHere(Same) && (winsOverOthers || !copies.IsChangedThere(Same)))
      Copy(copies.remote, copies.local);
  }
};

/// Of two changes, that of the copy which was changed later counts.
template <auto... members>
struct Later : Together<members...> {
  static void Replay(Copies& copies) { Later::Take(copies, copies.IsLocalLater()); }
};

/// Of two changes, the one that came further counts.
template <auto... members>
struct Further : Together<members...> {
  static void Replay(Copies& copies) {
    Further::Take(copies, std::tie(copies.local.*members...) > std::tie(copies.remote.*members...));
  }
};

/// The island with the higher castle counts, else the later one. What was bought for the other one is in store.
struct Island
    : Together<&P::castleLevel, &P::mapType, &P::moduleDatas, &P::bridgePositions, &P::treePositions, &P::buildings> {
  static void Replay(Copies& copies) {
    const int here = copies.local.castleLevel, there = copies.remote.castleLevel;
    std::vector<Building> all = copies.remote.buildings;
    std::ranges::copy(copies.local.buildings, std::back_inserter(all));
    Take(copies, here == there ? copies.IsLocalLater() : here > there);
    for (Building bought : all) {
      auto has = [&](const P& profile) { return std::ranges::count(profile.buildings, bought.id, &Building::id) > 0; };
      if (has(copies.remote) || has(*copies.known.front())) continue;
      bought.active = false;
      copies.remote.buildings.push_back(bought);
    }
  }
};

/// Numbers that are only ever added.
template <auto list>
struct Collected : Together<list> {
  static void Replay(Copies& copies) {
    std::vector<int>& all = copies.remote.*list;
    for (int id : copies.local.*list)
      if (std::ranges::find(all, id) == all.end()) all.push_back(id);
  }
};

/// Whatever was bought on either device.
struct Purchases : Together<&P::purchaseProfile> {
  static void Replay(Copies& copies) { copies.remote.purchaseProfile.Merge(copies.local.purchaseProfile); }
};

void Join(PlayerCarnivalQuest& mine, const PlayerCarnivalQuest& theirs) { mine.JoinClaims(theirs); }
/// The game's clock may not have heard yet how long the phone was off.
void Join(PlayerDailyReward& mine, const PlayerDailyReward& theirs) {
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
  mine.JoinClaims(theirs, WorldTimeAPI::IsTold() ? now : std::max(now, DateTime::UtcNow()));
}

/// Of two changes the later one counts, but what was claimed on either device stays claimed.
template <auto record>
struct Claims : Together<record> {
  static void Replay(Copies& copies) {
    const auto theirs = copies.remote.*record;
    Claims::Take(copies, copies.IsLocalLater());
    const bool isMine = Claims::Same(copies.remote, copies.local);
    Join(copies.remote.*record, isMine ? theirs : copies.local.*record);
  }
};

template <class Records, class Record>
auto* EntryLike(Records& records, const Record& record) {
  auto found = std::ranges::find_if(records, [&](const Record& one) { return one.IsSameEntity(record); });
  return found == records.end() ? nullptr : &*found;
}

/// What has a name counts once.
struct Gains : Together<&P::gains> {
  static void Replay(Copies& copies) {
    NamedGains::CountOnce(copies.local, copies.remote, *copies.known.back(), copies.reached);
  }
};

/// Counted things: what was earned and spent on both devices adds up, and may come to less than nothing.
template <auto list>
struct Amounts : Together<list> {
  using Entry = std::remove_cvref_t<decltype((P().*list).front())>;

  static void Replay(Copies& copies) {
    std::vector<Entry> joined = copies.remote.*list;
    for (const Entry& mine : copies.local.*list) Join(joined, copies, mine);
    for (const Entry& theirs : copies.remote.*list) Join(joined, copies, theirs);
    copies.remote.*list = std::move(joined);
  }

  static void Join(std::vector<Entry>& joined, const Copies& copies, Entry entry) {
    const int64_t gain = In(copies.local, entry) - Before(copies, entry);
    if (gain == 0) return;
    entry.amount = Balance(In(copies.remote, entry) + gain);
    Entry* held = EntryLike(joined, entry);
    (held ? *held : joined.emplace_back()) = entry;
  }

  static int64_t In(const P& profile, const Entry& entry) {
    const Entry* held = EntryLike(profile.*list, entry);
    return held ? held->amount : 0;
  }

  /// What the other device went on from. Of several states nothing tells which: the player gets the benefit of the
  /// doubt.
  static int64_t Before(const Copies& copies, const Entry& entry) {
    auto same = [&](const P& a, const P& b) { return In(a, entry) == In(b, entry); };
    if (!copies.IsChangedThere(same)) return In(copies.remote, entry);
    return In(*std::ranges::min(copies.known, {}, [&](const PartState& state) { return In(*state, entry); }), entry);
  }
};

/// Things that each stand for themselves. One that another device changed stays as it is there, else one that was given
/// away here is gone. Raising those, and adding what only this device has, is left to `MergeProfile`.
template <auto list>
struct Entries : Together<list> {
  static void Replay(Copies& copies) {
    std::erase_if(copies.remote.*list, [&](const auto& theirs) {
      return !EntryLike(copies.local.*list, theirs) && !IsChangedThere(copies, theirs);
    });
    for (auto& theirs : copies.remote.*list) {
      const auto* mine = EntryLike(copies.local.*list, theirs);
      if (mine && !mine->Equals(theirs) && !IsChangedThere(copies, theirs)) theirs = *mine;
    }
  }

  static bool IsChangedThere(const Copies& copies, const auto& theirs) {
    return std::ranges::none_of(copies.known, [&](const PartState& state) {
      const auto* told = EntryLike(*state.*list, theirs);
      return told && told->Equals(theirs);
    });
  }
};

struct UsedGear : Together<&P::gearUses> {
  static void Replay(Copies& copies) { GearUses::Join(copies.remote, copies.local); }
};

/// What is still to be paid. Each note stands for itself; one that another device made or paid stays as it is there.
struct Unpaid {
  using Notes = UnpaidClaims::Notes;
  static void Copy(P&, const P&) {}  // with the other small values

  static void Replay(Copies& copies) {
    if (!copies.local.datas.Contains(UnpaidClaims::key)) return;
    std::vector<Notes> known;
    for (const PartState& state : copies.known) known.push_back(UnpaidClaims::In(*state));
    const Notes here = UnpaidClaims::In(copies.local), there = UnpaidClaims::In(copies.remote);
    Notes joined;
    for (const Notes* notes : {&there, &here})
      for (const auto& [claim, what] : *notes) {
        auto same = [&](const Notes& before) { return IsSame(before.Find(claim), there.Find(claim)); };
        const bool isChangedThere = std::ranges::none_of(known, same);
        if (const std::string* now = (isChangedThere ? there : here).Find(claim)) joined[claim] = *now;
      }
    copies.remote.datas[UnpaidClaims::key] = ToJson(joined);
  }

  static bool IsSame(const std::string* one, const std::string* other) {
    return one && other ? *one == *other : one == other;
  }
};

/// Of what `mine` still has to pay: what has been paid on the other phone meanwhile.
void DropWhatIsPaid(P& mine, const P& theirs) {
  auto knows = [](const P& profile, const std::string& gain) {
    return std::ranges::count(profile.gains, gain, &PlayerGain::name) > 0;
  };
  const Unpaid::Notes noted = UnpaidClaims::In(mine), there = UnpaidClaims::In(theirs);
  Unpaid::Notes left;
  for (const auto& [claim, what] : noted)
    if (there.Contains(claim) || knows(mine, claim) || !knows(theirs, claim)) left[claim] = what;
  if (left.Size() < noted.Size()) mine.datas[UnpaidClaims::key] = ToJson(left);
}

/// Each of the others but the run stands for itself, too; one that another device changed stays as it is there, unless
/// it is a time, such as that up to which a mine was emptied: then the later one counts.
struct SmallValues {
  static void Copy(P& to, const P& from) {
    to.datas = from.datas;
    to.datas.Remove(keyOfRun);
  }
  static void Replay(Copies& copies) {
    for (const auto& entry : copies.local.datas) {
      const auto& [key, value] = entry;
      auto same = [&key = key](const P& a, const P& b) { return a.datas.Get(key) == b.datas.Get(key); };
      if (key == keyOfRun || key == UnpaidClaims::key) continue;
      if (!copies.IsChangedThere(same) || IsLater(value, copies.remote.datas.Get(key)))
        copies.remote.datas[key] = value;
    }
  }

  static bool IsLater(const std::string& one, const std::string& other) {
    DateTime here, there;
    return TextForm<DateTime>::FromText(here, one) && TextForm<DateTime>::FromText(there, other) && here > there &&
           here <= WorldTimeAPI::GetCurrentUtcDateTime();  // a wrong clock has written it
  }
};

/// The campaign's run in progress, with its chapter and stage.
struct Run {
  using Stage = Together<&P::currentRpgLevel, &P::currentRpgRound>;
  static void Copy(P& to, const P& from) {
    Stage::Copy(to, from);
    if (const std::string* run = from.datas.Find(keyOfRun)) to.datas[keyOfRun] = *run;
  }
  static bool Same(const P& a, const P& b) {
    return Stage::Same(a, b) && a.datas.Get(keyOfRun) == b.datas.Get(keyOfRun);
  }
  static std::optional<DateTime> ChangedAt(const P& profile) try {
    return FromJson<PVEPlayerData>(profile.datas.Get(keyOfRun)).changedAt;
  } catch (const DataError&) {
    return {};
  }
  /// Whatever else has happened since on either device.
  static bool IsLocalLater(const Copies& copies) {
    const std::optional<DateTime> here = ChangedAt(copies.local), there = ChangedAt(copies.remote);
    return here && there ? *here >= *there : copies.IsLocalLater();
  }
  static void Replay(Copies& copies) {
    if (copies.IsChangedHere(Same) && (IsLocalLater(copies) || !copies.IsChangedThere(Same)))
      Copy(copies.remote, copies.local);
  }
};

// ---- the parts

struct PartRules {
  Tag tag;
  void (*copy)(P& to, const P& from);
  void (*replay)(Copies& copies);
  std::array<std::string_view, 7> things;  // how the names begin of gains and prices that belong to what is in here

  bool Names(const PlayerGain& gain) const {
    return std::ranges::any_of(things,
                               [&](std::string_view name) { return !name.empty() && gain.name.starts_with(name); });
  }
};

template <class... Members>
constexpr PartRules Part(Tag tag, std::array<std::string_view, 7> things = {}) {
  return {tag, [](P& to, const P& from) { (Members::Copy(to, from), ...); },
          [](Copies& copies) { (Members::Replay(copies), ...); }, things};
}

/// A member that a command of sync_commands.h carries belongs here too.
constexpr PartRules partRules[] = {
    Part<Later<&P::avatarId>, Later<&P::themeId>, Later<&P::nickName>, Later<&P::dayOpenApp>, Purchases,
         Later<&P::timeGetStamina>>(Tag::Profile),
    Part<Gains, Amounts<&P::currencies>, Amounts<&P::chests>, Collected<&P::themeIds>>(Tag::Assets),
    Part<Island>(Tag::Map, {"castle"}),
    Part<Entries<&P::heroes>, Entries<&P::gears>, UsedGear, Later<&P::team>>(Tag::Heroes,
                                                                             {"gear ", "hero ", "unlock ", "story "}),
    Part<Further<&P::adventureMedal>, Collected<&P::claimedAdventureProgressionLevels>>(Tag::AdventureLog,
                                                                                        {"adventure_log_"}),
    Part<Further<&P::rpgLevel, &P::rpgRound>, Further<&P::maxClaimRewardRpgLevel, &P::maxClaimRewardRpgRound>, Run,
         Further<&P::defenderRound>, Further<&P::defenderTowerLevel>, Further<&P::coinTowerLevel>,
         Further<&P::soulTowerLevel>, Further<&P::currentTowerBossLevel, &P::currentTowerBossRound>>(
        Tag::Rpg, {"first wins", "tower floors", "crystal"}),
    Part<Unpaid, SmallValues>(
        Tag::Data, {"mine ", "hasClaim", "firstTickets", "FreeNormalGradeGacha", "AdsNormalGradeGacha", "shop "}),
    Part<Claims<&P::dailyRewardProfile>>(Tag::Daily, {"sign_in ", "daily_quest ", "weekly_quest ", "expendition_",
                                                      "gold_rush_ad ", "soul_rush_ad ", "tickets "}),
    Part<Claims<&P::carnivalQuest>>(Tag::Carnival, {"event_"}),
    Part<Further<&P::relicRoll>, Entries<&P::relics>>(Tag::Relic, {"relics"}),
    Part<Entries<&P::traningHeroes>>(Tag::Traning, {"training "})};

}  // namespace

const std::vector<ProfileSyncTag>& ProfileParts() {
  static const std::vector<ProfileSyncTag> tags = [] {
    std::vector<ProfileSyncTag> all;
    for (const PartRules& part : partRules) all.push_back(part.tag);
    return all;
  }();
  return tags;
}

PartState PartOf(const VnUserProfile& profile, ProfileSyncTag tag) {
  auto state = std::make_shared<VnUserProfile>();
  for (const PartRules& part : partRules) {
    if (part.tag != tag) continue;
    part.copy(*state, profile);
    std::ranges::copy_if(profile.gains, std::back_inserter(state->gains),
                         [&](const PlayerGain& gain) { return part.Names(gain); });
  }
  return state;
}

VnUserProfile WithoutUnsent(VnUserProfile profile, const KeptBaselines& kept) {
  for (const Baseline& baseline : kept.unsent)
    for (const PartRules& part : partRules)
      if (part.tag == baseline.tag) part.copy(profile, *baseline.lastState);
  if (kept.confirmed) profile.etag = kept.confirmed;
  return profile;
}

/// A price may have arrived without what it was paid for, and the other way round.
static VnUserProfile Reached(VnUserProfile wallet, const P& local, const Map<Tag, std::vector<PartState>>& known) {
  const UnpaidClaims::Notes unpaidHere = UnpaidClaims::In(local);
  for (const PartRules& part : partRules) {
    if (part.tag == Tag::Assets) continue;
    const std::vector<PartState> states = known.Get(part.tag);
    const PartState there = states.empty() ? PartOf(local, part.tag) : states.back();
    const UnpaidClaims::Notes unpaid = UnpaidClaims::In(*there);
    std::erase_if(wallet.gains, [&](const PlayerGain& gain) {
      return part.Names(gain) || (unpaid.Contains(gain.name) && !unpaidHere.Contains(gain.name));
    });
    std::ranges::copy(there->gains, std::back_inserter(wallet.gains));
  }
  return wallet;
}

VnUserProfile ReplayUnsent(VnUserProfile& remote, const VnUserProfile& local, const std::vector<Baseline>& unsent,
                           const std::optional<TakenUploads>& taken) {
  Map<Tag, std::vector<PartState>> known;
  for (const Baseline& baseline : unsent) known[baseline.tag] = baseline.Held(taken);
  // Gear that turns out to be still there gives back what it brought, also where the wallet has been uploaded.
  if (known[Tag::Assets].empty()) known[Tag::Assets] = {PartOf(local, Tag::Assets)};
  const PartState wallet = known[Tag::Assets].back();

  VnUserProfile mine = local;
  DropWhatIsPaid(mine, remote);
  if (const auto& heroes = known[Tag::Heroes]; !heroes.empty())
    GearUses::Settle(mine, remote, *heroes.back(), wallet->gains);
  const VnUserProfile reached = Reached(*wallet, local, known);
  for (const PartRules& part : partRules)
    if (Copies copies{remote, mine, known[part.tag], reached}; !copies.known.empty()) part.replay(copies);
  std::erase_if(mine.gears, [&](const PlayerGearViewModel& gear) {
    return std::ranges::all_of(known[Tag::Heroes], [&](const PartState& state) {
      const auto* told = EntryLike(state->gears, gear);
      return told && told->Equals(gear);
    });
  });
  return mine;
}

VnUserProfile ReplaySince(const VnUserProfile& copy, VnUserProfile& remote, const VnUserProfile& local) {
  std::vector<Baseline> all;
  for (ProfileSyncTag tag : ProfileParts()) all.emplace_back().tag = tag, all.back().lastState = PartOf(copy, tag);
  VnUserProfile mine = ReplayUnsent(remote, local, all);
  for (const PlayerGearViewModel& gear : mine.gears)  // of which the backend remembers nothing
    if (!EntryLike(copy.gears, gear) && !EntryLike(remote.gears, gear)) remote.gears.push_back(gear);
  return mine;
}

}  // namespace Qov
