/*
 * Brings together what two copies of a profile have used up in gear, by merging or scrapping,
 * since a state they share. Settle undoes the uses on either side that clash with the other, then
 * removes from each the pieces the other has used. Smithy does the undoing: it gives back pieces,
 * payments and levels. Join carries over the records themselves, and Note keeps at most one for
 * each piece.
 */
#include "game/backend/sync/gear_uses.h"

#include "game/backend/sync/named_gains.h"

namespace Qov::GearUses {

constexpr size_t mostKept = 1000;  // each takes less room than the piece did; of two phones, the backend takes all

namespace {

using Profile = VnUserProfile;
using Gear = PlayerGearViewModel;
using Use = PlayerGearUse;

// Null when no record has that id. The pointer holds only until the vector changes.
template <class Record>
const Record* Find(const std::vector<Record>& records, int id) {
  auto found = std::ranges::find(records, id, &Record::id);
  return found == records.end() ? nullptr : &*found;
}
template <class Record>
Record* Find(std::vector<Record>& records, int id) {
  return const_cast<Record*>(Find(std::as_const(records), id));
}

/// By what was paid for it; merging doesn't count.
bool IsRaised(const Profile& now, const Profile& before, int id) {
  // Both must have the piece at the same merge rarity; then a higher level or LB counts.
  const Gear *gear = Find(now.gears, id), *known = Find(before.gears, id);
  return gear && known && gear->mergeRarity == known->mergeRarity &&
         (gear->level > known->level || gear->LB > known->LB);
}

bool IsChanged(const Profile& now, const Profile& before, int id) {
  // A piece that is missing on either side doesn't count as changed.
  const Gear *gear = Find(now.gears, id), *known = Find(before.gears, id);
  return gear && known && !gear->Equals(*known);
}

/// By merging alone, and as the other phone did it before this use.
bool HasRisenAlike(const Profile& now, const Profile& before, const Use& use) {
  const Gear* gear = Find(now.gears, use.id);
  return gear && !IsRaised(now, before, use.id) && gear->mergeRarity == use.tier && gear->level == use.level &&
         gear->LB == use.LB;
}

bool IsUsed(const Profile& profile, int id) {
  // The record alone isn't enough: the piece must be gone from the gears as well.
  const Use* use = Find(profile.gearUses, id);
  return use && use->into != Use::takenBack && !Find(profile.gears, id);
}

/// Both have done that merge.
bool IsMergedAlike(const Profile& now, const Use& use) {
  return use.into != Use::scrapped && IsUsed(now, use.id) && Find(now.gearUses, use.id)->Equals(use);
}

/// Earlier versions don't say what for.
bool IsGone(const Profile& now, const Profile& before, int id) {
  return IsUsed(now, id) || (Find(before.gears, id) && !Find(now.gears, id));
}

/// What one phone has used up since `before`, in its order.
class Smithy {
public:
  Smithy(Profile& profile, const Profile& before) : profile(profile), before(before) {
    // Collects the uses that `before` lacks or has differently. Both profiles are kept by
    // reference and must outlive the Smithy.
    for (const Use& use : profile.gearUses) {
      const Use* known = Find(before.gearUses, use.id);
      if (use.into != Use::takenBack && !(known && known->Equals(use))) uses.push_back(use);
    }
  }

  void UndoWhere(const std::function<bool(const Use&)>& isWrong) {
    // Goes through a copy, because Undo removes entries from `uses` and may call this again for
    // later ones.
    for (const Use& use : std::vector(uses))
      if (isWrong(use)) Undo(use);
  }
  bool HasUsed(int id) const { return Find(uses, id); }

private:
  /// With whatever went into the same piece at once, and with what became of that piece later.
  void Undo(const Use& wrong) {
    const bool isMerge = wrong.into != Use::scrapped;
    std::vector<Use> undone;
    std::erase_if(uses, [&](const Use& use) {
      // Pieces that went into the same target at the same rarity are one merge: if 11 and 12 both
      // went into 5, undoing 11 gives back 12 too.
      const bool isOfIt = use.id == wrong.id || (isMerge && use.into == wrong.into && use.before == wrong.before);
      if (isOfIt) undone.push_back(use);
      return isOfIt;
    });
    // Already undone together with another use, so it must not be given back twice.
    if (undone.empty()) return;  // as a part of another one
    if (isMerge) {
      // Later uses go first: those of the risen piece itself, which puts it back among the gears
      // for the next step, and merges into it from a higher rarity.
      UndoWhere([&](const Use& later) {
        return later.id == wrong.into || (later.into == wrong.into && later.before > wrong.before);
      });
      if (Gear* risen = Find(profile.gears, wrong.into)) {
        risen->mergeRarity = wrong.before;
        // If the merge took the level from 10 to 15 and it is still 15, it returns to 10. At any
        // other level, levels were changed since, and TakeLevelsBack has to sort them out.
        risen->level == wrong.levelAfter ? void(risen->level = wrong.levelBefore) : TakeLevelsBack(*risen);
      }
    }
    for (const Use& use : undone) Return(use);
  }

  /// Those since `before`, of which some were paid for on top of the other piece's.
  void TakeLevelsBack(Gear& gear) {
    const Gear* known = Find(before.gears, gear.id);
    // A piece that `before` doesn't know starts again at level 1.
    gear.level = known ? known->level : 1;
    NamedGains::TakeBack(profile, LevelsOf(gear.id), before);
  }

  void Return(const Use& use) {
    const Gear* known = Find(before.gears, use.id);
    // Other fields come from `before` if the piece was there; level, rarity and LB are those noted
    // when it was used.
    Gear gear = known ? *known : Gear{.id = use.id, .gearId = use.gearId};
    gear.level = use.level, gear.mergeRarity = use.tier, gear.LB = use.LB;
    profile.gears.push_back(gear);
    // Each payment is booked again with the opposite sign.
    for (const auto& [currency, amount] : use.pay) NamedGains::Add(profile, currency, -int64_t(amount));
    // Takes the place of the record of the use, as Note keeps one for each id.
    Note(profile, {.id = use.id, .into = Use::takenBack});
  }

  Profile& profile;
  const Profile& before;
  std::vector<Use> uses;
};

}  // namespace

static void ForgetOldest(std::vector<Use>& uses) {
  // Cuts from the front, so it relies on new records being put at the end.
  if (uses.size() > mostKept) uses.erase(uses.begin(), uses.end() - mostKept);
}

// The name under which the gains for a piece's levels are found, "gear 7" for piece 7.
std::string LevelsOf(int gear) { return "gear " + std::to_string(gear); }

void Note(Profile& profile, Use use) {
  std::vector<Use>& uses = profile.gearUses;
  use.day = NamedGains::Today();
  // Drops an older record of the same piece, and those past the days kept.
  std::erase_if(uses, [&](const Use& one) { return one.id == use.id || one.day < use.day - NamedGains::daysKept; });
  uses.push_back(std::move(use));
  ForgetOldest(uses);
}

void Settle(Profile& mine, Profile& theirs, const Profile& before, const std::vector<PlayerGain>& paid) {
  // A copy with the gains in `paid`, so that levels taken back from `theirs` are reckoned against
  // those. It is a named variable because Smithy refers to it.
  Profile theirBefore = before;
  theirBefore.gains = paid;
  // A piece that `mine` has paid to raise wins over its use in `theirs`. This comes first, since
  // the checks on `mine` below read the result.
  Smithy(theirs, theirBefore).UndoWhere([&](const Use& use) { return IsRaised(mine, before, use.id); });
  Smithy mySmithy(mine, before);
  // A use in `mine` stands if `theirs` did the same merge. It is undone if the piece or its target
  // is gone there, if the piece was changed there in another way than by the same rise, or if the
  // target there has a rarity that fits neither `before` nor this merge.
  mySmithy.UndoWhere([&](const Use& use) {
    if (IsMergedAlike(theirs, use)) return false;
    const Gear *target = Find(theirs.gears, use.into), *known = Find(before.gears, use.into);
    return IsGone(theirs, before, use.id) || IsGone(theirs, before, use.into) ||
           (IsChanged(theirs, before, use.id) && !HasRisenAlike(theirs, before, use)) ||
           (target && known && target->mergeRarity != known->mergeRarity && target->mergeRarity != use.before);
  });
  // Only after the undoing does HasUsed name just the uses that stand.
  std::erase_if(theirs.gears, [&](const Gear& gear) { return mySmithy.HasUsed(gear.id); });
  std::erase_if(mine.gears, [&](const Gear& gear) {
    if (!IsUsed(theirs, gear.id)) return false;
    // Levels paid in `mine` for a piece that `theirs` used up are given back before it goes.
    NamedGains::TakeBack(mine, LevelsOf(gear.id), before);
    return true;
  });
  for (Gear& gear : mine.gears) {
    const Gear *now = Find(theirs.gears, gear.id), *known = Find(before.gears, gear.id);
    // Goes on only where the rarity in `theirs` has fallen below that in `before`.
    if (!now || !known || now->mergeRarity >= known->mergeRarity) continue;
    NamedGains::TakeBack(mine, LevelsOf(gear.id), before);  // on top of a merge that turned out to be none
    // The whole piece is taken over, so the levels on top of that merge had to be taken back
    // first.
    gear = *now;
  }
}

void Join(Profile& theirs, const Profile& mine) {
  // A record is true when it agrees with the gears in `theirs`: taken back and present, or used
  // and absent.
  auto isTrue = [&](const Use& use) { return (use.into == Use::takenBack) == bool(Find(theirs.gears, use.id)); };
  for (const Use& use : mine.gearUses) {
    Use* known = Find(theirs.gearUses, use.id);
    // A record from `mine` goes in only if it is true and doesn't push out one that is true
    // already.
    if (!isTrue(use) || (known && isTrue(*known))) continue;
    known ? void(*known = use) : theirs.gearUses.push_back(use);
  }
  ForgetOldest(theirs.gearUses);
}

}  // namespace Qov::GearUses
