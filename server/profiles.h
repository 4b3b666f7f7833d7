#pragma once
#include "game/data/profile_requests.h"
#include "game/data/user_profile.h"
#include "server/routes.h"

namespace Server {

using namespace Varnholt;

/// The profile, and what the home screen needs beside it.
Json GetAll(Call& call);
Json GetProfile(Call& call);
void SyncProfile(Call& call, const VnUserProfile& profile);
Json SetupProfile(Call& call, const Value& base);

// One part of the profile each: whole, or what changed in its lists.
void SyncBaseProfile(Call& call, const Value& part);
void SyncAssets(Call& call, const Value& part);
void SyncMap(Call& call, const Value& part);
void SyncHeroes(Call& call, const Value& part);
void SyncAdventureLog(Call& call, const Value& part);
void SyncRpg(Call& call, const Value& part);
void SyncDatas(Call& call, const Value& part);
void SyncDaily(Call& call, const Value& part);
void SyncCarnival(Call& call, const Value& part);
void SyncRelics(Call& call, const Value& part);
void SyncTraining(Call& call, const Value& part);

void UpdateTeam(Call& call, const PlayerTeam& team);

}  // namespace Server
