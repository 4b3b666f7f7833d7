#include "server/islands.h"

#include "server/content.h"
#include "server/profile.h"

namespace Server {

namespace {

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
  formation.castleLevel = profile.Get(&VnUserProfile::castleLevel);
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

void SetFormation(VnUserProfile& profile, const PlayerFormation& formation) {
  profile.initialized = true;
  profile.themeId = formation.themeId;
  profile.castleLevel = formation.castleLevel;
  profile.bridgePositions = formation.bridges;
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

void SettleIslanders(Call& call) {
  for (const Islander& islander : call.content.islanders) {
    VnUserProfile profile = NewProfile(call.content);
    profile.nickName = islander.name;
    profile.avatarId = islander.avatar;
    profile.currencies = {{{}, int(CurrencyType::LeaguePoint), islander.stars}};
    SetFormation(profile, *call.content.bases.at(size_t(islander.base)).playerFormation);
    call.data.Do("INSERT INTO players(local_id, is_islander) VALUES(?, 1) ON CONFLICT DO NOTHING", islander.name);
    const int64_t player = *call.data.Number("SELECT id FROM players WHERE local_id = ?", islander.name);
    call.data.Do("UPDATE players SET attack_power = ? WHERE id = ?", islander.power, player);
    Profile(call.data, player).SetAll(profile);
  }
}

}  // namespace Server
