/*
 * Starts a stage, from the opening dialogue to the state PLAYING, and restores a saved campaign
 * run on the way. CheckShowStartGame leads to ShowStartGame, a coroutine that prepares the stage,
 * waits for the squad, announces the fight and then switches the state. It asks again after its
 * waits whether the start still holds, because the battle can end or vanish meanwhile. LoadOldData
 * has to run before the switch, since ChangeToPlaying clears isNewStartGame. Relic bonuses follow
 * a path of their own, guarded by two flags.
 */
#include "engine/files/preferences.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/battle_scene_loader.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/count_down_clock_controller.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/buildings/base_building.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/devtools/hooks.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/hero_battle_particle_player.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/story/dialogue_showing_manager.h"
#include "game/pve/drop_tables.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_manager.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_cards.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr int landingTime = 500, announcementTime = 1000;  // milliseconds before and after "fight"

// ---- a continued run

static bool ContinuesRun() {
  // The mode is tested first, so the save is read in a campaign only.
  return BattleController::IsMode(BattleMode::Campaign) && !PVEDataManager::CurrentData().isNewData;
}

/// The squad, since before the game was closed.
static bool LiesFallen() {
  return BattleController::IsMode(BattleMode::Campaign) && PVEDataManager::CurrentData().hasFallen;
}

// Replaces what the system holds instead of adding to it, so taking up the same loot twice doesn't
// double the items. The caller makes sure that RoguelikeSystem exists.
static void TakeUpLoot(const LootOfRun& loot) {
  RoguelikeSystem& system = *RoguelikeSystem::instance;
  system.goldCollected = loot.gold, system.soulCollected = loot.soul;
  system.listItemCollectInMap.clear();
  for (const GameResource& item : loot.items) system.listItemCollectInMap.emplace_back().item = item;
}

void BattleController::LoadOldData() {
  // Stands above the return because a used revive is restored even when ContinuesRun() is false.
  if (isNewStartGame && battleMode == BattleMode::Campaign) hasRevived = PVEDataManager::CurrentData().hasRevived;
  if (!ContinuesRun()) return;
  const PVEPlayerData& run = PVEDataManager::CurrentData();
  currentLevel = run.level;
  if (auto* bar = BattleProgressUI::Current()) bar->SetCurrentExp(run.exp);
  if (!RoguelikeSystem::instance) return;
  RoguelikeSystem::instance->SetLevelExp(run.level, run.expVar);
  if (isNewStartGame) TakeUpLoot(run.loot);  // else this battle has it, and perhaps more
}

// Puts a saved card back on the squad, tells the random rule that it was chosen, then makes up
// hero by hero for what the squad call leaves out.
static void TakeAgain(BaseCard& card) {
  card.ApplyToSquad(false);
  RoguelikeRandomRule::Instance()->ChooseCard(card);
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC()) {
    // Team cards pass over the fallen, who would get up without all that they had.
    if (hero->IsDead() && dynamic_cast<BaseNeutralCard*>(&card)) card.Apply(*hero, false);
    // CanApply keeps an ultimate card from unlocking the skill of a hero it doesn't fit.
    if (card.subCardType != SubCardType::Ultimate || !card.CanApply(*hero)) continue;
    HeroUtilSkillActionPanel::UnlockUltimate(hero->id);
    hero->StopVFXReady();
  }
}

// Restores kills, cards and health in that order, with the heroes' stage clean-up before the
// health. Consumable cards are left out, so loading a run doesn't apply them again.
void BattleController::ContinueRun() {
  SetKillCount(PVEDataManager::CurrentData().KillCount);
  for (const Ref<BaseCard>& card : RoguelikeRandomRule::GetCardData(PVEDataManager::CurrentData().listAbility))
    if (!card->isConsumeableCard) TakeAgain(*card);
  for (const Ref<BaseHeroController>& hero : ListHeroesNoNPC()) hero->UnloadStuffWhenChangeStage();
  // The health that was saved has the cards' share in it already.
  if (const auto& squad = CharacterGroupController::instance) squad->GetBattleHeroFactory().CheckLoadOldHeroData();
}

// ---- relics

Task<> BattleController::CheckApplyBattleStartCardRelicEffect() {
  co_await Delay(delayActivateRelicCard);
  // Keeps the relic's panel from opening over the level-up panel. The wait also ends when the
  // controller is gone, hence the second IsAlive() below.
  co_await Until([this] { return !IsAlive() || !BattleUIManager::IsShowingLevelUpPanel(); });
  if (IsAlive()) ApplyRelicEffect();
}

void BattleController::ApplyRelicEffectToRisen() {
  // A bonus that was merely skipped is marked completed too, but hasApplyRelicBonusCardEffect is
  // still false then. Copying that flag reopens a skipped bonus and leaves one already claimed
  // closed.
  completedApplyRelicCardEffect = hasApplyRelicBonusCardEffect;
  ApplyRelicEffect();
}

void BattleController::ApplyRelicEffect() {
  if (ContinuesRun() || LiesFallen()) completedApplyRelicCardEffect = true;
  // The exchange claims the bonus before a panel opens, so a second call returns here even while
  // the first is still waiting for the player.
  if (completedApplyRelicCardEffect || std::exchange(hasApplyRelicBonusCardEffect, true)) return;

  const Callback<> complete{this, [this] { completedApplyRelicCardEffect = true; }};
  // Completes even if nothing can be shown, so that nobody waits for the flag in vain.
  if (!RelicDatabase::Exists() || !BattleUIManager::instance || !RoguelikeSystem::instance) return complete();
  const RelicRootData& bonus = RelicDatabase::RootData();
  const RelicCardDB& relics = *RelicDatabase::Instance()->relicCardDB;
  auto present = [&](const Ref<BaseRelicCard>& relic, const std::string& text, std::function<void()> payOut) {
    CardActivatePanel::ShowCardActivatePanel(relic ? relic->id : -1, text, Callback<>{this, std::move(payOut)});
  };
  // With picks = 2 the text gets the number 2 and the player chooses 2 skills. The inner lambda
  // copies picks and complete, as it may run after this method has returned.
  auto givePicks = [&](int picks, const char* text) {
    present(relics.bonusLevelTowerMode, Localized(text, {picks}),
            [=] { BattleUIManager::instance->ShowChooseMultipleSkill(picks, false, complete); });
  };

  // At most one branch pays out. A boss stage whose bonus is 0 falls through to the others and, if
  // none fits, completes at once.
  if (IsStage(CampaignMapType::Boss) && bonus.numBonusLevelInBossChapter > 0)
    givePicks(bonus.numBonusLevelInBossChapter, "BATTLE_RELIC_BOSS");
  else if (IsStage(CampaignMapType::Survival) && bonus.numBonusLevelInSurvivalChapter > 0)
    givePicks(bonus.numBonusLevelInSurvivalChapter, "BATTLE_RELIC_SURVIVAL");
  else if (IsStage(CampaignMapType::Explorer) && bonus.numBonusLevelInCampaignMode > 0)
    present(relics.bonusLevelCampaignCard, "", [=] { RoguelikeSystem::instance->ForceLevelUpImmediately(complete); });
  else if (battleMode == BattleMode::Defender && bonus.numBonusLevelInDefenderMode > 0)
    present(relics.bonusLevelDefenderMode, Localized("BATTLE_RELIC_DEFENDER"), [=] {
      // Completes before the level-up, because ForceLevelUp() is given no callback that could do
      // it afterwards.
      complete();
      RoguelikeSystem::instance->ForceLevelUp();
    });
  else
    complete();
}

// ---- "fight"

void BattleController::CheckShowStartGame() {
  // Once the dialogue has been passed, later starts skip it.
  if (hasShowDialog) return void(ShowStartGame());
  DialogueShowingManager::CheckShowDialogueAtStart({this, [this] {
                                                      ShowStartGame();
                                                      hasShowDialog = true;
                                                    }});
}

/// A stage that can't be played doesn't begin behind the question what to do now.
Task<> BattleController::ShowStartGame() {
  if (battleState == BattleState::PLAYING || IsDecided() || BattleSceneLoader::HasGivenUp()) co_return;
  // A second call during the waits below ends here, so the stage isn't prepared twice.
  if (std::exchange(isStarting, true)) co_return;
  // Clearing isStarting from elsewhere also calls the start off.
  const auto isCalledOff = [this] { return !IsAlive() || IsDecided() || !isStarting; };
  PrepareStage();
  const auto& squad = CharacterGroupController::instance;
  // A missing squad ends the wait as well; squad is a reference, so it shows the instance as it is
  // now.
  co_await Until([&] { return !IsAlive() || !squad || squad->IsFactoryInited(); });
  co_await Delay(landingTime);
  if (isCalledOff()) co_return;
  AnnounceStage();
  co_await Delay(announcementTime);
  if (isCalledOff()) co_return;

  isStarting = false;
  if (BattleUIManager::instance) BattleUIManager::instance->StartGame();
  if (auto* clockController = Get<CountDownClockController>()) clockController->ManualStart();
  // Listeners run before the state is PLAYING and hear of one start only; for the next they must
  // register again.
  onBattleStart();
  onBattleStart.RemoveAll();
  ChangeToPlaying();
  // Has to follow ChangeToPlaying, which may just have restored the saved health of a continued
  // run.
  if (squad && IsGamePlaying()) squad->GetBattleHeroFactory().EndFightWhenAllFell();
}

void BattleController::PrepareStage() {
  DevTools::StartRound();
  if (const auto& squad = CharacterGroupController::instance) {
    squad->SetAgentState(true);
    squad->ToggleAttackChecker(true);
  }
  // The home screen may show its offers again after a battle.
  PlayerPrefsData::SetIsShowStater(false);
  if (ShopDataManager::Exists())
    PlayerPrefsData::SetIsShowEventPack(ShopDataManager::Instance()->currentEventPack, false);
  isNewEndGame = false;
  // With 7 stored, this battle reports itself as number 7 throughout and leaves 8 for the next.
  gameNumber = Preferences::GetInt(EventParam::game_number);
  battleEventLogging->LogEventCountFistTimeEventGamePlayStart();
  Preferences::SetInt(EventParam::game_number, gameNumber + 1);
}

void BattleController::AnnounceStage() {
  destroyedBuilding = totalBuilding = 0;
  if (endGameByClearBuildings) {
    // Buildings already destroyed are not counted, so the objective covers only what still stands.
    totalBuilding = int(std::ranges::count_if(FindAll<BaseBuilding>(), [](const BaseBuilding* building) {
      return building->isCalculateToTotalDamage && !building->IsDead();
    }));
    UpdateBuildingObjective();
  }
  for (const Ref<BaseHeroController>& hero : ListHeroesAll()) hero->LoadHeroGearSetEffect();
  // A fallen squad gets tombs instead of the start effect and the shout.
  if (LiesFallen()) {
    for (const Ref<BaseHeroController>& hero : ListHeroesAll()) hero->heroBattleParticlePlayer->SpawnTomb();
    return;
  }
  if (const auto& effects = BattleStartVFXManager::instance) {
    if (battleMode == BattleMode::Campaign && PVEManager::Exists())
      effects->PlayStartVFX(PVEManager::Instance()->currentMapType);
    else
      effects->PlayStartVFX(battleMode);
  }
  if (SoundManager::instance) SoundManager::instance->PlayTextFight();
}

void BattleController::ChangeToPlaying() {
  // Reset before the state changes, so the new stage's reports count from 0.
  timePlay = 0;
  ChangeGameState(BattleState::PLAYING);
  battleEventLogging->LogBattleStartEvent();
  // In a campaign the chapter events are sent at the first stage only, since the flag is cleared
  // below. Other modes leave it set here.
  if (!isNewStartGame) return;
  battleEventLogging->LogChapterStartEvent();
  battleEventLogging->LogChapterRetryRematchEvent();
  if (battleMode != BattleMode::Campaign) return;
  isNewStartGame = false;
  if (ContinuesRun()) ContinueRun();
}

}  // namespace Varnholt
