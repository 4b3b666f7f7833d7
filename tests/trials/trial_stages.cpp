#include "tests/trials/trial_stages.h"

#include "engine/assets/text_asset.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_mode.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/service_container.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/bonus_game_state.h"
#include "game/pve/stages/boss_game_state.h"
#include "game/pve/stages/camp_game_state.h"
#include "game/pve/stages/defender_game_state.h"
#include "game/pve/stages/dungeon_game_state.h"
#include "game/pve/stages/survival_game_state.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

constexpr int trialMatchTime = 12;  // seconds, for a map that no chapter has

static CampaignMapType KindOfMap(const Node& map) {
  using enum CampaignMapType;
  return map.Get<SurvivalGameState>()   ? Survival
         : map.Get<BossGameState>()     ? Boss
         : map.Get<DungeonGameState>()  ? Dungeon
         : map.Get<BonusGameState>()    ? Bonus
         : map.Get<CampGameState>()     ? Camp
         : map.Get<DefenderGameState>() ? Defender
                                        : Explorer;
}

static DataRound RoundOfMap(const std::string& key) {
  for (const PVELevel& chapter : ServiceContainer::instance->campaignData->levelData)
    for (const DataRound& round : chapter.levelData.listRound)
      if (round.mapName == key) return round;
  DataRound round;
  round.mapName = key, round.matchTime = trialMatchTime, round.mapType = KindOfMap(GetAsset<Node>(key));
  return round;
}

void TrialStages::Play(const std::vector<std::string>& keys) {
  std::vector<DataRound> rounds;
  for (const std::string& key : keys) rounds.emplace_back(RoundOfMap(key)).isLastRound = &key == &keys.back();
  CampaignData& campaign = *ServiceContainer::instance->campaignData;
  campaign.levelData.at(size_t(PVEDataManager::GetCurrentRPGLevel().level)).levelData.listRound = rounds;
  campaign.OnLoadData();
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
}

void TrialStages::OnStart() {
  if (wanted->empty()) return;
  for (const char* table : {"buildings", "game_drop_config", "campaigns", "rogue_like_config"})
    DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);
  VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  profile.rpgLevel = profile.currentRpgLevel = 1;  // the chapter before it belongs to the tutorial
  Play(*wanted);
}

}  // namespace Varnholt
