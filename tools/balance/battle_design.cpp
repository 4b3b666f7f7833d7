#include "tools/balance/battle_design.h"

#include "engine/data/json.h"
#include "engine/scenes/node.h"
#include "game/data/tables/level_configs.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

std::vector<std::string> MapsOfCampaign(std::string_view campaigns) {
  std::vector<std::string> maps;
  for (const GameRPGLevelDto& chapter : FromJson<std::vector<GameRPGLevelDto>>(campaigns))
    for (const GameRpgRouteDto& route : chapter.routes)
      for (const GamePVERoundDto& stage : route.rounds) maps.push_back(stage.mapName);
  return maps;
}

std::string BattleDesignOf(const std::vector<std::string>& maps) {
  LevelDesignWrapper designs;
  for (const std::string& key : maps) {
    Node* map = Copy(GetAsset<Node>(key));
    designs.campaigns.push_back(map->Get<CampaignCustomDataMonster>()->ExportLevelDesign(key, key));
    DestroyNow(map);
  }
  return ToJson(designs);
}

}  // namespace Varnholt
