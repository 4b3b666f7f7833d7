/// What can be had only once has a name: the present of that day, the first win of a chapter, the levels of a hero. Two
/// phones of one player may each do it without knowing of the other; by the name it counts once, with all that it
/// brought and cost. What has no name, as a battle, may happen on both, and adds up.
#pragma once
#include "game/data/profile/user_profile.h"

namespace Qov {

/// While it lives, whatever the wallet gains and pays is for that thing. Never across a wait: the log
/// reports it.
class GainFor {
public:
  explicit GainFor(std::string name);
  GainFor(const GainFor&) = delete;
  ~GainFor();
  /// The innermost one's; empty when there is none.
  static const std::string& Name();

private:
  std::string outer;
  const int frame;
};

namespace NamedGains {

/// Of time: every phone counts it for itself.
constexpr const char* byItself = "by itself";

/// Something more that it has brought, or cost. Without a name nothing is noted.
void Note(VnUserProfile& profile, const std::string& name, int currency, int64_t amount);
void NoteGear(VnUserProfile& profile, const std::string& name, int gear);
/// What it has brought and cost since `before` is undone.
void TakeBack(VnUserProfile& profile, const std::string& name, const VnUserProfile& before);
void Add(VnUserProfile& profile, int currency, int64_t amount);
/// What chance gives for it, the same on every phone of the player. For `SameChance`, or to pick something by it.
uint64_t ChanceOf(const std::string& what);
/// Whoever plays now has had it, on this phone or on another one: of two phones' counts and marks, one may get lost.
bool IsKnown(const std::string& name);
/// That has come for it so far.
int64_t Count(const VnUserProfile& profile, const std::string& name, const std::vector<int>& currencies);

/// What both phones have done since they had `before` is taken out of `mine`. `theirs` knows all names afterwards. Of
/// what `mine` did by then, the other phone knew only what is in `reached`, and may have done the rest as well.
void CountOnce(VnUserProfile& mine, VnUserProfile& theirs, const VnUserProfile& before, const VnUserProfile& reached);

/// Profiles of earlier versions count what comes by itself among the currencies.
void TakeOverOldCounts(VnUserProfile& profile);

/// Longer than any phone is away that still plays.
constexpr int daysKept = 21;
int Today();

}  // namespace NamedGains

}  // namespace Qov
