/// What phones know better than the store, since that was lost or went back to a copy: they are asked for it.
#pragma once
#include "server/net/routes.h"

namespace Server {

/// Before anybody comes. `mayBeNew`: the store may have taken the place of one that is gone, of which only phones know.
void BeginRecall(Call& call, bool mayBeNew);
/// Phones may know players whom the store doesn't.
bool HasLostPlayers(Call& call);
/// Whether this one may be among them. None when the phone can't say.
bool MayHaveLost(Call& call, std::optional<int64_t> player);
bool HasGoneBackToCopy(Call& call);
/// Players and gear get numbers from now on that none had in a store which phones still know.
void SkipLostNumbers(Call& call);
/// The player's profile as it was in the copy to which the store went back, for a phone that may have gone on since;
/// else null. `origin` is the session in which it got its own.
std::string ProfileInCopy(Call& call, std::optional<int64_t> origin);
/// Nobody has changed the player's profile since.
bool IsAsInCopy(Call& call);
/// A phone has brought the profile as the store once had it: from there the player's other phones have gone on.
void PutInCopy(Call& call);

}  // namespace Server
