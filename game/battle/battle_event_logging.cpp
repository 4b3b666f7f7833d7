/*
 * Reports the course of a battle to analytics: its beginning, health at intervals, level-ups,
 * deaths, ultimates and its end. The Log methods fill a parameter map, often starting from
 * BattleParams() and adding settings, power, objective or heroes through the helpers, and hand it
 * to CoreAnalytic::SafeLogEvent. Where a mode has no name or chapter, the helpers return nothing
 * and the parameter is left out. timeCheck is shared state: LogBattleStartEvent resets it, and the
 * periodic health reports use it both as a guard against repeats and as their duration.
 */
#include "game/battle/battle_event_logging.h"

#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/profile/user_profile.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

constexpr int healthReportInterval = 15;  // seconds
constexpr int countedStages = 5;          // whose first start and end are reported

// ---- where it is fought

/// None in other modes.
static const VnUserProfile* Campaigner() {
  // Can be null in a campaign too, when there is no standing profile, so callers test the pointer
  // instead of the mode.
  return BattleController::IsMode(BattleMode::Campaign) ? BattleController::Standing() : nullptr;
}

/// As stages are told apart, and as chapters are; none while developers try something.
static std::pair<const char*, const char*> NamesOfMode(BattleMode mode) {
  // The first name goes into game_mode, the second into chapter_type; they differ for Defender
  // only. An empty pair holds null pointers, which callers test before they set the parameter.
  switch (mode) {
    case BattleMode::Campaign:
      return {"PVE", "PVE"};
    case BattleMode::Pvp:
      return {"PVP", "PVP"};
    case BattleMode::Defender:
      return {"Defense", "crystal_defense"};
    case BattleMode::Tower:
      return {"lonely_tower", "lonely_tower"};
    case BattleMode::FarmResources: {
      if (!FarmModeManager::Exists()) return {};
      const char* rush = FarmModeManager::Instance()->IsCoin() ? "gold_rush" : "soul_rush";
      return {rush, rush};
    }
    default:
      return {};
  }
}

/// Counted from 1; raids have none.
static std::optional<int> ChapterOf(BattleMode mode) {
  // Stored levels count from 0, so level 0 is reported as chapter 1. The farm level is passed on
  // as it is.
  const VnUserProfile* profile = BattleController::Standing();
  if (!profile) return {};
  switch (mode) {
    case BattleMode::Campaign:
      return profile->currentRpgLevel + 1;
    case BattleMode::Defender: {
      const int roundsPerGame = Qov::RemoteConfigSDK::Values().maxDefenderRoundPerGame;
      // Integer division groups rounds into games: with 3 rounds per game, round 7 gives 7 / 3 = 2
      // and so chapter 3. A configured 0 would divide by zero and counts as chapter 1 instead.
      return (roundsPerGame == 0 ? 0 : profile->defenderRound / roundsPerGame) + 1;
    }
    case BattleMode::Tower:
      return profile->currentTowerBossLevel + 1;
    case BattleMode::FarmResources:
      return FarmModeManager::Exists() ? std::optional(FarmModeManager::Instance()->Level()) : std::nullopt;
    default:
      return {};
  }
}

// The Defender mode's own manager goes first. Without it, a campaign stage can still be a defence,
// which the cast finds out; for other stages the result is null.
static const DefenderGameState* FindDefence() {
  if (DefenderModeManager::Exists()) return DefenderModeManager::Instance()->State();
  return PVEManager::Exists() ? dynamic_cast<DefenderGameState*>(PVEManager::Instance()->CurState()) : nullptr;
}

// The pointer leads into the current match response, so use it at once and don't keep it. Null
// when there is no response or it has no formation.
static const PlayerFormation* RaidedBase() {
  if (!MatchMakingManager::Exists() || !MatchMakingManager::Instance()->currentResponse) return nullptr;
  const auto& base = MatchMakingManager::Instance()->currentResponse->playerFormation;
  return base ? &*base : nullptr;
}

// ---- what several reports share

static std::string NameOf(const BaseHeroController& hero) {
  const GameCharacterConfig* record = CacheGameConfigs::Get().FindCharacter(hero.id);
  return record ? record->name : "";
}

// Empty when the services aren't there. Entries can be null, so callers check each one.
static HeroList ReportedTeam() {
  const auto& services = ServiceContainer::instance;
  if (!services || !services->heroCollectionDataManagementService) return {};
  return services->heroCollectionDataManagementService->GetTeamData();
}

static void AddSettingParams(CoreAnalytic::Parameters& params) {
  params[EventParam::sound_setting] = PlayerPrefsData::GetSoundSetting();
  params[EventParam::music_setting] = PlayerPrefsData::GetMusicSetting();
  // Setting 0 is the high quality, so the comparison turns it into true.
  params[EventParam::high_quality] = PlayerPrefsData::GetQualitySetting() == 0;
}

static void AddParamStageMode(CoreAnalytic::Parameters& params) {
  // The index is cast to CampaignMapType, so the order here must follow the values of that enum. A
  // new stage type needs its name at the matching place.
  constexpr std::array names = {"Explore", "Survival", "Defense", "Boss", "Dungeon", "Bonus", "Camping"};
  for (size_t kind = 0; kind < names.size(); ++kind)
    if (BattleController::IsStage(CampaignMapType(kind))) params[EventParam::stage_mode] = names[kind];
}

/// Of what the stage is about: towers to guard, or bosses.
static void AddObjectiveParams(CoreAnalytic::Parameters& params) {
  // The same defence state is reported under two keys: tower_defense_hp_left in the Defender mode,
  // boss_hp_left for a campaign stage.
  const bool isOwnMode = BattleController::IsMode(BattleMode::Defender);
  if (!isOwnMode && !BattleController::IsMode(BattleMode::Campaign)) return;
  if (const DefenderGameState* defence = FindDefence()) {
    params[isOwnMode ? EventParam::tower_defense_hp_left : EventParam::boss_hp_left] =
        Format("{0}%", {defence->GetTowerHpLeft()});
  } else if (const auto* bosses = PVEManager::Exists() ? PVEManager::Instance()->BossFightManager() : nullptr;
             bosses && bosses->HasBoss()) {
    // The boss share is scaled for the percent sign, 0.25 becoming 25, while the tower's figure
    // above goes in as it is.
    params[EventParam::boss_hp_left] = Format("{0}%", {bosses->GetBossHpPercentage() * 100});
  }
}

static void AddPowerParams(CoreAnalytic::Parameters& params) {
  if (HeroCollectionManager::Exists())
    params[EventParam::attacker_power] = HeroCollectionManager::Instance()->GetTeamPower();
  MatchMakingManager::AddOpponentParams(params);
}

/// Each by its place in the team, from 1; 0 for whoever is none of it.
static void AddHeroParams(CoreAnalytic::Parameters& params, bool withLevels) {
  // The team list gives place and level, the heroes on the field give health. The third team
  // member fills the keys with 3; its level is added only on request, since outsiders have no
  // record to take it from.
  const HeroList team = ReportedTeam();
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC()) {
    auto record = std::ranges::find_if(team, [&](const auto& member) { return member && member->id == hero->id; });
    const bool isInTeam = record != team.end();
    const int place = isInTeam ? int(record - team.begin()) + 1 : 0;
    params[Format(EventParam::hero_name_end_game, {place})] = NameOf(*hero);
    // A share of the maximum, not points; the check avoids dividing by a maximum of 0.
    params[Format(EventParam::hero_hp_left, {place})] = hero->MaxHP() > 0 ? hero->GetCurrentHp() / hero->MaxHP() : 0;
    if (withLevels && isInTeam) params[Format(EventParam::hero_level, {place})] = (*record)->level;
  }
}

// Rounds 0 to 4 yield names from stage_1_start to stage_5_start, or the same with "end". Other
// modes, later rounds and the battle tutorial send nothing.
static void LogFirstTimeOfStage(const char* moment) {
  const VnUserProfile* profile = Campaigner();
  if (profile && profile->currentRpgRound < countedStages && !TutInHomeManager::IsInBattleTut())
    CoreAnalytic::SafeLogEvent(true, Format("stage_{0}_{1}", {profile->currentRpgRound + 1, moment}));
}

// Dereferenced without a check, so a BattleController must be reachable through Get whenever
// something is logged.
BattleController& BattleEventLogging::Battle() const { return *Get<BattleController>(); }

void BattleEventLogging::AddParamsBaseOnMapType(Parameters& params) const {
  const BattleMode mode = Battle().battleMode;
  if (const char* name = NamesOfMode(mode).first) params[EventParam::game_mode] = name;
  const std::optional<int> chapter = ChapterOf(mode);
  if (!chapter) return;
  // For a tower this undoes the + 1 of ChapterOf: level 4 is reported as 4 here, but as 5 in the
  // chapter events.
  params[EventParam::chapter] = mode == BattleMode::Tower ? *chapter - 1 : *chapter;
  // The default for modes without stages; campaign and Defender overwrite it below.
  params[EventParam::stage] = 1;
  if (const VnUserProfile* profile = Campaigner()) params[EventParam::stage] = profile->currentRpgRound + 1;
  // Step 3 is reported as stage 2; without a defence state the result is -1.
  if (mode == BattleMode::Defender) params[EventParam::stage] = (FindDefence() ? FindDefence()->currentStep : 0) - 1;
}

// The common base of most battle reports. gameNumber is set in PrepareStage, which therefore has
// to come before them.
CoreAnalytic::Parameters BattleEventLogging::BattleParams() const {
  Parameters params{{EventParam::chapter_id, Battle().chapterId}, {EventParam::game_number, Battle().gameNumber}};
  AddParamsBaseOnMapType(params);
  return params;
}

// With a total of 1000 and damage of 250 this is 0.75. Without any building health it is 0, not a
// division by zero.
float BattleEventLogging::BaseHealthLeft() const {
  const float total = Battle().totalBuildingHPReference.Value();
  return total > 0 ? (total - Battle().buildingDamagedAmountReference.Value()) / total : 0;
}

// ---- beginnings

void BattleEventLogging::LogChapterStartEvent() const {
  Parameters params{{EventParam::chapter_id, Battle().chapterId}};
  if (const auto chapter = ChapterOf(Battle().battleMode)) params[EventParam::chapter] = *chapter;
  if (const char* type = NamesOfMode(Battle().battleMode).second) params[EventParam::chapter_type] = type;
  CoreAnalytic::SafeLogEvent(false, EventName::chapter_start, params);
}

// Tells three cases of a campaign start apart: a chapter below the farthest one is a rematch, the
// first play of a chapter sends nothing, and the rest are retries.
void BattleEventLogging::LogChapterRetryRematchEvent() const {
  const VnUserProfile* profile = Campaigner();
  if (!profile) return;
  // Taken and cleared before the cases are told apart, so an old id can't leak into a later start,
  // whichever branch is used.
  const std::string lost =
      PVEDataManager::Exists() ? std::exchange(PVEDataManager::Instance()->CacheChapterId, "") : "";
  Parameters params{{EventParam::chapter, profile->currentRpgLevel + 1}};
  // With currentRpgLevel 2 and rpgLevel 5, chapter 3 is being played again.
  if (profile->currentRpgLevel < profile->rpgLevel) {
    params[EventParam::chapter_id] = Battle().chapterId;
    return CoreAnalytic::SafeLogEvent(false, EventName::chapter_rematch, params);
  }
  // Uses up the first-time flag, so the next start of this chapter gets past this line.
  if (PlayerPrefsData::IsFirstTimePlayingChapter()) return PlayerPrefsData::SetFirstTimePlayingChapter(false);
  if (!lost.empty()) params[EventParam::chapter_id] = lost;
  // A remembered chapter id means the retry came after a defeat; without one it is put down to the
  // PVE scene.
  params[EventParam::retry_location] = lost.empty() ? "pve_scene_retry" : "defeat_scene_retry";
  CoreAnalytic::SafeLogEvent(false, EventName::chapter_retry, params);
}

void BattleEventLogging::LogEventCountFistTimeEventGamePlayStart() const { LogFirstTimeOfStage("start"); }

void BattleEventLogging::LogBattleStartEvent() {
  // Without the reset, a last report at second 15 of one battle would swallow the report at second
  // 15 of the next.
  timeCheck = 0;
  CoreAnalytic::SafeLogEvent(false, EventName::battle_start, {{EventParam::loading_time, Battle().timeLoading}});
  CoreAnalytic::SafeLogEvent(false, EventName::start_battle, BattleParams());
}

// ---- in the fight

void BattleEventLogging::LogTeamInBattleEvent() {
  const int second = int(Battle().timePlay);
  // Meant to be called often: at 15.1 seconds the remainder is 0 and timeCheck changes from 0 to
  // 15, so it reports; at 15.6 the exchange returns 15 and it stops. Second 0 is ruled out first,
  // as its remainder is 0 too.
  if (second < 1 || second % healthReportInterval != 0 || std::exchange(timeCheck, second) == second) return;
  LogBaseHealth();
  LogTeamHealth();
}

// Builds its own map instead of using BattleParams(), so it carries a game mode for PVP and
// campaign only, and the stage as one string.
void BattleEventLogging::LogBaseHealth() const {
  Parameters params;
  if (Battle().battleMode == BattleMode::Pvp) params[EventParam::game_mode] = "PVP";
  if (const VnUserProfile* profile = Campaigner()) {
    params[EventParam::game_mode] = "PVE";
    params[EventParam::stage_number] = profile->GetCurrentRpgString();
  }
  params[EventParam::duration] = timeCheck;
  params[EventParam::game_number] = Battle().gameNumber;
  AddPowerParams(params);
  params[EventParam::hp_left] = BaseHealthLeft();
  CoreAnalytic::SafeLogEvent(false, EventName::base_hp, params);
}

void BattleEventLogging::LogTeamHealth() const {
  Parameters params = BattleParams();
  // Taken from the latest frame alone: 0.03 seconds give 33. Unscaled time keeps slow motion from
  // distorting it.
  params[EventParam::fps] = Time::FrameUnscaled() > 0 ? int(1 / Time::FrameUnscaled()) : 0;
  params[EventParam::duration] = timeCheck;
  AddHeroParams(params, false);
  // Health is pooled, not averaged per hero: 50 of 100 and 300 of 300 give 350 / 400 = 0.875,
  // where the mean of the shares would be 0.75.
  float left = 0, full = 0;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC()) {
    left += hero->GetCurrentHp();
    full += hero->MaxHP();
  }
  params[EventParam::hp_left] = full > 0 ? left / full : 0;
  AddSettingParams(params);
  CoreAnalytic::SafeLogEvent(false, EventName::team_hp, params);
}

void BattleEventLogging::LogGameApmEvent() const {
  Parameters params = BattleParams();
  // Reading also resets the counter, so each report covers the movement since the one before. The
  // method is const but changes the battle through Battle().
  params[EventParam::moving_duration] = std::exchange(Battle().movingDuration, 0.0f);
  AddSettingParams(params);
  CoreAnalytic::SafeLogEvent(false, EventName::game_apm, params);
}

void BattleEventLogging::LogLevelUpEvent(int level, const std::vector<std::string>& offered,
                                         const std::string& abilityChosenId, float timeShowUp) const {
  Parameters params = BattleParams();
  params[EventParam::level_no] = level;
  params[EventParam::level_time] = Battle().timePlay;
  // Offered abilities are numbered from 1, in the order in which they were offered.
  for (int place = 0; const std::string& slug : offered) params[Format(EventParam::ability_id, {++place})] = slug;
  params[EventParam::ability_chosen_id] = abilityChosenId;
  params[EventParam::chosen_time] = timeShowUp;
  CoreAnalytic::SafeLogEvent(false, EventName::level_up, params);
}

void BattleEventLogging::LogCharacterDiedEvent(const BaseHeroController& hero, int numHeroLeft) const {
  Parameters params = BattleParams();
  // Counted from the start of the stage, as ChangeToPlaying sets timePlay to 0.
  params[EventParam::time_die] = Battle().timePlay;
  params[EventParam::killed_by] = hero.LastAttackerName();
  params[EventParam::hero_name] = NameOf(hero);
  params[EventParam::hero_left] = numHeroLeft;
  CoreAnalytic::SafeLogEvent(false, EventName::character_died, params);
}

void BattleEventLogging::LogUltimateCastEvent(int currHeroShowingIndex) const {
  Parameters params = BattleParams();
  params[EventParam::cast_time] = Battle().timePlay;
  params[EventParam::hero_number] = currHeroShowingIndex;
  CoreAnalytic::SafeLogEvent(false, EventName::ultimate_cast, params);
}

// ---- ends

void BattleEventLogging::LogEventCountFistTimeEventGamePlayEnd() const { LogFirstTimeOfStage("end"); }

void BattleEventLogging::LogEventBattleOnEndGame(bool isWin) const {
  // Sent before the squad is checked, so the stage's end is reported even when the detailed event
  // is not.
  LogEventCountFistTimeEventGamePlayEnd();
  if (!CharacterGroupController::instance) return;
  Parameters params = BattleParams();
  AddParamStageMode(params);
  AddObjectiveParams(params);
  params[EventParam::battle_win] = isWin;
  params[EventParam::battle_time] = Battle().timePlay;
  AddPowerParams(params);
  // Only a raid has a base with a castle level; elsewhere the parameter is missing.
  if (const PlayerFormation* base = RaidedBase()) params[EventParam::base_level] = base->castleLevel;
  params[EventParam::base_hp_left] = BaseHealthLeft();
  AddHeroParams(params, true);
  params[EventParam::building_total] = Battle().GetTotalBuilding();
  params[EventParam::building_left] = Battle().GetBuildingLeft();
  CoreAnalytic::SafeLogEvent(false, EventName::end_battle, params);
}

// Sums up the whole chapter under an event name chosen by the caller. It takes totalTimePlay
// rather than the timePlay of one stage, and reads heroes from the collection, not from the field.
void BattleEventLogging::LogChapterEndEvent(const char* eventName) const {
  const BattleController& battle = Battle();
  Parameters params{{EventParam::chapter_id, battle.chapterId}};
  if (const auto chapter = ChapterOf(battle.battleMode)) params[EventParam::chapter] = *chapter;
  if (const VnUserProfile* profile = Campaigner()) params[EventParam::stage] = profile->currentRpgRound + 1;
  AddParamStageMode(params);
  params[EventParam::playtime] = battle.totalTimePlay;
  for (int place = 0; const auto& hero : ReportedTeam()) {
    // Counted before empty slots are skipped, so each hero keeps its slot number: with the second
    // slot empty, the others are reported as 1 and 3.
    ++place;
    if (!hero) continue;
    params[Format(EventParam::hero_name_end_game, {place})] = hero->name;
    params[Format(EventParam::hero_level, {place})] = hero->level;
    params[Format(EventParam::hero_power, {place})] = HeroCollectionDB::instance->GetHeroPower(hero.get());
  }
  params[EventParam::ability_list] = battle.abilityList;
  params[EventParam::team_level] = battle.currentLevel;
  params[EventParam::count_reroll] = battle.rerollCount;
  // LoadOldData restores this flag from the save, so a revive used before the game was closed
  // still counts.
  params[EventParam::revive_use] = battle.hasRevived;
  CoreAnalytic::SafeLogEvent(false, eventName, params);
}

}  // namespace Varnholt
