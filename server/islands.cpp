/*
 * Turns a stored profile into the base that raiders meet, and such a base back into a profile. It
 * also works out what others see of a player: name and stars, powers and raid counts.
 * SettleIslanders builds on the way back: islanders become rows of the players table with profiles
 * of their own, so the same functions serve them and real players. The column is_islander tells
 * the two apart.
 */
#include "server/islands.h"

#include "server/accounts.h"
#include "server/content.h"
#include "server/profile.h"

namespace Server {

namespace {

constexpr int highestCastle = 100;  // whatever a profile says

// The first module of that type counts, and a profile without one gives none.
std::optional<PlayerMapModuleDto> ModuleOf(const std::vector<MapModuleViewModel>& modules, ModuleType type) {
  for (const MapModuleViewModel& module : modules)
    if (module.type == type)
      return PlayerMapModuleDto{{}, module.position.x, module.position.y, module.removedIndices, module.variantId};
  return std::nullopt;
}

}  // namespace

PlayerFormation FormationOf(Call& call, int64_t player) {
  Profile profile(call.data, player);
  PlayerFormation formation;
  formation.themeId = profile.Get(&VnUserProfile::themeId);
  // DefencePower looks up building levels by this number, so it is kept in range: 0 becomes 1, and
  // 250 becomes 100.
  formation.castleLevel = std::clamp(profile.Get(&VnUserProfile::castleLevel), 1, highestCastle);
  formation.bridges = profile.Get(&VnUserProfile::bridgePositions);
  const auto modules = profile.Get(&VnUserProfile::moduleDatas);
  formation.castle = ModuleOf(modules, ModuleType::Castle);
  formation.outskirt = ModuleOf(modules, ModuleType::Outskirt);
  formation.frontier = ModuleOf(modules, ModuleType::Frontier);
  for (const BuildingPlacementViewModel& building : profile.Get(&VnUserProfile::buildings))
    if (building.active)
      formation.buildings.push_back({{},
                                     building.id,
                                     building.position.x,
                                     building.position.y,
                                     building.buildingId,
                                     MapModuleType(building.module)});
  return formation;
}

// Not an exact reverse of FormationOf: that one leaves out inactive buildings, and here all that
// arrive are set active.
void SetFormation(VnUserProfile& profile, const PlayerFormation& formation) {
  profile.initialized = true;
  profile.themeId = formation.themeId;
  profile.castleLevel = formation.castleLevel;
  profile.bridgePositions = formation.bridges;
  // The place in Modules() is the type, so its order must be that of ModuleType. Empty places
  // count too: when the second is missing, the third still gets type 2.
  int type = 0;
  for (const PlayerMapModuleDto* module : formation.Modules()) {
    if (module)
      profile.moduleDatas.push_back(
          {{}, ModuleType(type), module->removedIndices, module->variantId, {module->x, module->y}});
    ++type;
  }
  profile.buildings.clear();
  for (const PlayerMapBuildingDto& building : formation.buildings)
    profile.buildings.push_back(
        {{}, building.id, building.buildingId, {building.x, building.y}, ModuleType(building.module), true});
}

// Stars and the islander mark come from the players table, the rest from the profile. The league
// reads the stars without asking whether they are set, so they must be filled in here.
PlayerProfileOverview OverviewOf(Call& call, int64_t player) {
  Profile profile(call.data, player);
  Rows row = call.data.Find("SELECT stars, is_islander FROM players WHERE id = ?", player);
  if (!row.Next()) throw Refusal(ServiceError::UserNotFound);
  return {{},
          profile.Get(&VnUserProfile::nickName).value_or(""),
          profile.Get(&VnUserProfile::avatarId),
          int(row.Number(0)),
          player,
          profile.Get(&VnUserProfile::themeId),
          int(row.Number(1))};
}

int AttackPower(Call& call, int64_t player) {
  return int(call.data.Number("SELECT attack_power FROM players WHERE id = ?", player).value_or(0));
}

int DefencePower(Call& call, const PlayerFormation& formation) {
  // Buildings have no level of their own here: each adds the power its kind has at the castle's
  // level, and unknown kinds add nothing. Two buildings worth 40 at that level make 80. The sum
  // has 64 bits so that it can be cut to the range of int at the end instead of overflowing.
  int64_t power = 0;
  for (const PlayerMapBuildingDto& building : formation.buildings)
    if (const GameBuildingConfig* kind = call.content.FindBuilding(building.buildingId))
      for (const GameBuildingLevelConfig& level : kind->levels)
        if (level.level == formation.castleLevel) power += level.power;
  return int(std::min<int64_t>(power, INT_MAX));
}

RaidCounts CountRaids(Call& call, int64_t player) {
  // For the attacker, status 1 is a raid won and anything above it one lost. For the defender only
  // status 2 counts as held.
  Rows counts = call.data.Find(
      "SELECT (SELECT count(*) FROM raids WHERE attacker = ?1 AND status = 1), (SELECT count(*) FROM raids WHERE "
      "attacker = ?1 AND status > 1), (SELECT count(*) FROM raids WHERE defender = ?1 AND status = 2)",
      player);
  counts.Next();
  return {int(counts.Number(0)), int(counts.Number(1)), int(counts.Number(2))};
}

void SettleIslanders(Call& call) {
  // Everybody is marked 2 first, and those whom the content still names go back to 1, so a 2 that
  // remains at the end belongs to nobody in the content.
  call.data.Do("UPDATE players SET is_islander = 2 WHERE is_islander = 1");
  for (const Islander& islander : call.content.islanders) {
    VnUserProfile profile = NewProfile(call.content);
    profile.nickName = islander.name;
    profile.avatarId = islander.avatar;
    profile.currencies = {{{}, int(CurrencyType::LeaguePoint), islander.stars}};
    // The number of a base must lie within the list, or at() throws, and that base must have a
    // formation.
    SetFormation(profile, *call.content.bases.at(size_t(islander.base)).playerFormation);
    // The name is what an islander is known by: under the same name the row and its id stay, and a
    // new name makes a new player. call.player changes with each round, so the call must not be
    // one made for a real player.
    call.player = FindPlayer(call, "islander", islander.name);
    if (!call.player) CreatePlayer(call, "islander", islander.name);
    call.data.Do("UPDATE players SET is_islander = 1, attack_power = ? WHERE id = ?", islander.power, call.player);
    Profile(call.data, call.player).SetAll(profile);
  }
  call.data.Do("DELETE FROM players WHERE is_islander = 2");  // whom nobody mentions any more
}

}  // namespace Server
