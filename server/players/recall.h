/// What phones know better than the store, since that was lost or went back to a copy: they are asked for it.
#pragma once
#include "engine/data/guid.h"
#include "server/net/routes.h"

namespace Server {

/// Before anybody comes. True when the store is new: it may have taken the place of one of which only phones know.
bool BeginRecall(Call& call);
/// Phones may know players whom the store doesn't.
bool HasLostPlayers(Call& call);
/// Whether this one may be among them. None when the phone can't say.
bool MayHaveLost(Call& call, std::optional<int64_t> player);
/// No phone is asked for this player any more, who leaves.
void LetGo(Call& call);
/// To one with players in it.
bool HasGoneBackToCopy(Call& call);
/// Players and gear get numbers from now on that none had in a store which phones still know.
void SkipLostNumbers(Call& call);
/// Of a session. It tells since when the store had not gone back, also to a store that has forgotten the session.
Guid NewSessionId(Call& call);
/// The phone's copy of the profile, which it got in the session `origin`, may have what this store lacks since it went
/// back.
bool MayKnowMore(Call& call, std::optional<int64_t> origin);
/// From where the player's profile here and that of a phone went apart when the store went back to a copy; null when
/// the phone doesn't know more.
std::string ProfileInCopy(Call& call, std::optional<int64_t> origin);
/// What phones have brought since, and to stores that have gone back as well.
std::string BroughtProfiles(Call& call);
/// A phone has brought all that the store once `had` in that session: from there others have gone on.
void KeepBrought(Call& call, const Guid& session, const std::string& had);

}  // namespace Server
