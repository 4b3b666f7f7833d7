/*
 * Turns stored profiles into the bases that raiders see, and judges whether and how well each base
 * can be defended. FormationOf reads a profile, PowerOfBase rates the result, and JudgeBase keeps
 * the verdict in the player's row as base_power and is_judged. HasBase relies on that verdict, so
 * KeepBase has to run after a change to a base. The islanders from the content go through the same
 * steps as ordinary player rows, and the settling functions bring those rows in line with the
 * content and the rules.
 */
#include "server/raids/islands.h"

#include "server/content/content.h"
#include "server/players/accounts.h"
#include "server/players/profile.h"
#include "server/raids/league.h"
#include "server/rewards/claims.h"

namespace Server {

namespace {

constexpr int highestCastle = 100;  // whatever a profile says
// The power of who has none.
constexpr int noBase = -1, outOfReach = -2;  // there is one, but nobody can raid it, and its owner has been told

// The first module of the type counts. None is a valid answer: a base may lack any of the three.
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
  // The level multiplies rewards and selects the power of buildings, so it is kept from 1 to 100
  // here, where the callers get it.
  formation.castleLevel = std::clamp(profile.Get(&VnUserProfile::castleLevel), 1, highestCastle);
  formation.bridges = profile.Get(&VnUserProfile::bridgePositions);
  const auto modules = profile.Get(&VnUserProfile::moduleDatas);
  formation.castle = ModuleOf(modules, ModuleType::Castle);
  formation.outskirt = ModuleOf(modules, ModuleType::Outskirt);
  formation.frontier = ModuleOf(modules, ModuleType::Frontier);
  // Inactive buildings are neither shown to raiders nor counted by DefencePower.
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

void SetFormation(VnUserProfile& profile, const PlayerFormation& formation) {
  profile.initialized = true;
  profile.themeId = formation.themeId;
  profile.castleLevel = formation.castleLevel;
  profile.bridgePositions = formation.bridges;
  // Counts missing modules too: the place in Modules() is the module's type, so that order must
  // match ModuleType. If the second is missing, the third still gets type 2.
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

PlayerProfileOverview OverviewOf(Call& call, int64_t player) {
  Profile profile(call.data, player);
  const auto isIslander = call.data.Number("SELECT is_islander FROM players WHERE id = ?", player);
  // A player without a row is refused here, so callers need not check for one.
  if (!isIslander) throw Refusal(ServiceError::UserNotFound);
  return {{},
          profile.Get(&VnUserProfile::nickName).value_or(""),
          profile.Get(&VnUserProfile::avatarId),
          StarsOf(call, player),
          player,
          profile.Get(&VnUserProfile::themeId),
          int(*isIslander)};
}

int AttackPower(Call& call, int64_t player) {
  return int(call.data.Number("SELECT attack_power FROM players WHERE id = ?", player).value_or(0));
}

// Buildings have no level of their own and count at that of the castle: two that are listed with
// 40 at level 3 give 80 under a level 3 castle. Unknown buildings, and those without an entry for
// that level, add nothing. The sum is kept in 64 bits and cut to fit an int.
int DefencePower(Call& call, const PlayerFormation& formation) {
  int64_t power = 0;
  for (const PlayerMapBuildingDto& building : formation.buildings)
    if (const GameBuildingConfig* kind = call.content.FindBuilding(building.buildingId))
      for (const GameBuildingLevelConfig& level : kind->levels)
        if (level.level == formation.castleLevel) power += level.power;
  return int(std::min<int64_t>(power, INT_MAX));
}

std::optional<SerializedVector3> GroundNear(const Content& content, const PlayerFormation& formation,
                                            SerializedVector3 place) {
  // The ground is flat: x and z of the place are searched, and the height of the answer is 0.
  const std::optional<Vec2> ground = IslandGround(content.islandModules, formation).Nearest({place.x, place.z});
  return ground ? std::optional(SerializedVector3{ground->x, 0, ground->y}) : std::nullopt;
}

// Zero or more is a real power, a negative number a reason why there is none. Queries can thus
// tell by the sign alone whether a base can be raided.
static int PowerOfBase(Call& call, int64_t player) {
  if (!Profile(call.data, player).Get(&VnUserProfile::initialized)) return noBase;
  const PlayerFormation base = FormationOf(call, player);
  return IslandGround(call.content.islandModules, base).CanBeRaided() ? DefencePower(call, base) : outOfReach;
}

/// Nobody is sent where no squad could land. The owner is told once, until that is mended.
static bool JudgeBase(Call& call, int64_t player) {
  const int power = PowerOfBase(call, player);
  // The row changes only on a first verdict or a different power. The number of changed rows
  // therefore decides whether the owner's letter is touched, and an unchanged verdict does not
  // send it again.
  const int changed = call.data.Do(
      "UPDATE players SET base_power = ?1, is_judged = 1 WHERE id = ?2 AND NOT (is_judged AND base_power = ?1)", power,
      player);
  if (changed) {
    const NoticeBoardViewModel letter{{}, 0, {}, "", "NOTICE_OUT_OF_REACH"};
    // The old letter goes whatever the new verdict is: it is outdated if the base can be reached
    // again, and would be there twice if not. It is found by its exact JSON, so a change to its
    // fields would leave older ones behind.
    call.data.Do("DELETE FROM notices WHERE player = ? AND content = ?", player, ToJson(letter));
    if (power == outOfReach) LeaveNotice(call.data, player, letter);
  }
  return power >= 0;
}

void KeepBase(Call& call) { JudgeBase(call, call.player); }

bool HasBase(Call& call, int64_t player) {
  Rows row = call.data.Find("SELECT is_judged FROM players WHERE id = ? AND base_power >= 0", player);
  // A power that was stored without a verdict is judged on first use, and the answer is then that
  // of JudgeBase.
  return row.Next() && (row.Number(0) || JudgeBase(call, player));
}

/// Islanders have raided since long before their first guest: as often as it took to win their stars.
static RaidCounts EarlierRaids(Call& call, int64_t player) {
  const auto stars = call.data.Number("SELECT stars FROM players WHERE id = ? AND is_islander = 1", player);
  if (!stars) return {};
  // Made up from the stars and the id alone, so the same islander shows the same past each time.
  // With 300 stars at 30 a raid, player 7 has won 5 + 10 = 15. 7 * 17 % 50 is 19, so 49 of a
  // hundred are lost, 15 * 49 / 100 = 7, and 15 / 2 = 7 were held.
  const int won = 5 + int(*stars) / call.content.raids.stars;
  const int lostOfHundred = 30 + int(player * 17 % 50);  // won ones
  return {won, won * lostOfHundred / 100, won / 2};
}

RaidCounts CountRaids(Call& call, int64_t player) {
  Rows counts = call.data.Find("SELECT raids_won, raids_lost, raids_held FROM players WHERE id = ?", player);
  // Real raids are added on top of the invented past, which is zero for players who are no
  // islanders.
  RaidCounts raids = EarlierRaids(call, player);
  if (counts.Next())
    raids.won += int(counts.Number(0)), raids.lost += int(counts.Number(1)), raids.held += int(counts.Number(2));
  return raids;
}

static VnUserProfile ProfileOf(Call& call, const Islander& islander) {
  VnUserProfile profile = NewProfile(call.content);
  profile.nickName = islander.defender->nickName;
  profile.avatarId = islander.defender->avatarId;
  SetFormation(profile, *islander.playerFormation);
  profile.heroes = islander.heroes;
  PlayerTeam& team = profile.team.emplace();
  // Heroes fill the slots in the order of the content. Those after the fifth stay out of the team,
  // and slots without a hero stay empty.
  std::optional<int>* slots[] = {&team.slot1HeroId, &team.slot2HeroId, &team.slot3HeroId, &team.slot4HeroId,
                                 &team.slot5HeroId};
  for (size_t i = 0; i < std::min(islander.heroes.size(), std::size(slots)); ++i) *slots[i] = islander.heroes[i].heroId;
  return profile;
}

void SettleIslanders(Call& call) {
  // Marks the islanders of the last start. Each one the content still has is set back to 1 in the
  // loop, and who keeps the 2 is deleted at the end. Bots are exempt, as the content does not list
  // them.
  call.data.Do("UPDATE players SET is_islander = 2 WHERE is_islander = 1 AND id NOT IN (SELECT player FROM bots)");
  for (const Islander& islander : call.content.islanders) {
    const std::string& name = islander.defender->nickName;
    // The nickname is the account key, so an islander keeps the same id, and the raids that refer
    // to it, from start to start. One who is renamed counts as new.
    call.player = FindPlayer(call, "islander", name);
    if (!call.player) CreatePlayer(call, "islander", name);
    call.data.Do("UPDATE players SET is_islander = 1, attack_power = ? WHERE id = ?", islander.attackPower,
                 call.player);
    Profile(call.data, call.player).SetAll(ProfileOf(call, islander));
    SetStars(call, call.player, islander.defender->star.value_or(0));
    // After SetAll, since the verdict is read from the stored profile.
    KeepBase(call);
  }
  call.data.Do("DELETE FROM players WHERE is_islander = 2");  // whom nobody mentions any more
}

void SettleBases(Call& call) {
  // Gathered first, because JudgeBase changes the very columns that this query selects by.
  std::vector<int64_t> players;
  for (Rows rows =
           call.data.Find("SELECT id FROM players CROSS JOIN profiles ON player = id AND member = 'Initialized' "
                          "WHERE base_power < 0 AND NOT is_judged AND content = 'true'");
       rows.Next();)
    players.push_back(rows.Number(0));
  for (int64_t player : players) JudgeBase(call, player);
}

}  // namespace Server
