#include "game/battle/battle_event_logging.h"

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

CoreAnalytic::Parameters BattleEventLogging::BattleParams() const {
  const BattleController& battle = *Get<BattleController>();
  CoreAnalytic::Parameters params{{EventParam::chapter_id, battle.chapterId},
                                  {EventParam::game_number, battle.gameNumber}};
  if (battle.battleMode == BattleMode::Pvp) params[EventParam::game_mode] = "PVP";
  if (const auto& profile = Qov::QovApp::Instance().profile; profile && battle.battleMode == BattleMode::Campaign) {
    params[EventParam::game_mode] = "PVE";
    params[EventParam::chapter] = profile->currentRpgLevel + 1;
    params[EventParam::stage] = profile->currentRpgRound + 1;
  }
  return params;
}

void BattleEventLogging::LogCharacterDiedEvent(const BaseHeroController& hero, int numHeroLeft) const {
  CoreAnalytic::Parameters params = BattleParams();
  params[EventParam::time_die] = Get<BattleController>()->timePlay;
  params[EventParam::killed_by] = hero.LastAttackerName();
  if (auto* record = CacheGameConfigs::Get().FindCharacter(hero.id)) params[EventParam::hero_name] = record->name;
  params[EventParam::hero_left] = numHeroLeft;
  CoreAnalytic::SafeLogEvent(false, EventName::character_died, params);
}

void BattleEventLogging::LogUltimateCastEvent(int currHeroShowingIndex) const {
  CoreAnalytic::Parameters params = BattleParams();
  params[EventParam::cast_time] = Get<BattleController>()->timePlay;
  params[EventParam::hero_number] = currHeroShowingIndex;
  CoreAnalytic::SafeLogEvent(false, EventName::ultimate_cast, params);
}

}  // namespace Varnholt
