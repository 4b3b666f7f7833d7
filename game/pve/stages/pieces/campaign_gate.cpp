/*
 * Runs the portal from opening to departure. OpenGate fills in the title and backgrounds, starts
 * separate jobs for the sign and the view through the portal, and has LetIn enable the collider
 * after a delay; that collider doubles as the open flag. The first hero accepted by OnContactStay
 * starts LeadOn, which waits for the level-up panel, clears the enemies and fades out before
 * LeaveStage asks for the next round.
 */
#include "game/pve/stages/pieces/campaign_gate.h"

#include "engine/animation/animator.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/textures/texture.h"
#include "engine/physics/collider.h"
#include "engine/ui/label.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/map/themes/theme_config.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/pve_map_loader.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

// In the order of CampaignMapType.
constexpr const char* stageTitles[] = {"GATE_EXPLORE", "GATE_SURVIVAL", "GATE_DEFENSE", "GATE_BOSS",
                                       "GATE_DUNGEON", "GATE_BONUS",    "GATE_CAMP",    "GATE_ESCORT"};

void CampaignGate::OnWake() {
  FastSingleton::OnWake();
  // Off until LetIn, so that no hero sets the gate off early and IsOpen answers false.
  _col->SetEnabled(false);
}

/// In the tower another boss, on the same map.
static DataRound NextStage() {
  if (!BattleController::IsMode(BattleMode::Tower)) return PVEDataManager::GetNextRPGRound();
  // Only what SetData and ShowNextTheme read is filled in; isLastRound brings up the boss
  // background.
  DataRound round;
  round.isLastRound = true;
  round.mapType = CampaignMapType::Boss;
  round.mapName = PVEDataManager::TOWER_MAP;
  return round;
}

void CampaignGate::SetData() {
  const DataRound next = NextStage();
  normalStageBG->SetActive(!next.isLastRound);
  bossStageBG->SetActive(next.isLastRound);
  bossVFX->SetActive(next.isLastRound);
  // The cast turns a negative type into a huge number, so one test guards both ends of the table.
  // A type beyond it leaves the title as it was.
  if (size_t(next.mapType) < std::size(stageTitles)) titleText->SetText(Localized(stageTitles[int(next.mapType)]));
}

/// One looks through it into the next stage.
Task<> CampaignGate::ShowNextTheme() {
  static const Parameter ParallaxTextureId = "_ParallaxTexture";
  const std::string mapName = NextStage().mapName;
  const auto* loader = Find<PVEMapLoader>();
  const Ref<ThemeConfig> themes = loader ? loader->themeConfig : nullptr;
  if (!themes || !gateRenderer || !AssetExists<Node>(mapName)) co_return;
  const Node* map = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(mapName);
  const auto* state = map->Get<PVEGameState>();
  const Ref<PropConfig> props = state ? themes->GetThemeOrFirst(state->ThemeId()).propConfig : nullptr;
  // The gate can be destroyed while the map loads. Up to this test only locals are used after the
  // wait, and gateRenderer is touched only after the second test.
  if (!IsAlive() || !props || props->gateTextureRef.IsEmpty()) co_return;
  Texture* view = co_await InSceneAssetManager::Instance()->LoadAssetAsync(props->gateTextureRef);
  if (IsAlive()) gateRenderer->OwnMaterial().SetTexture(ParallaxTextureId, view);
}

void CampaignGate::OpenGate(float timeEnable) {
  SetData();
  ShowNextTheme();
  StartRoutine(ShowSign());
  animator->SetTrigger("OpenGate");
  if (SoundManager::instance) SoundManager::instance->PlayGateOpen();
  After("LetIn", timeEnable);
}

Routine CampaignGate::ShowSign() {
  // The bar is looked up anew on each check; if there is none, the wait ends and the sign appears.
  co_await While([] { return BattleProgressUI::Current() && BattleProgressUI::Current()->IsShowingStages(); });
  sign->SetActive(true);
}

void CampaignGate::LetIn() { _col->SetEnabled(true); }

bool CampaignGate::IsOpen() const { return _col->IsEnabled(); }

void CampaignGate::OnContactStay(Collider& other) {
  // The flag is set only once the other tests have passed, so a hero who stands here while the
  // game is not playing is taken by a later contact.
  if (_isActivated || !BattleController::IsGamePlaying() || !other.Get<BaseHeroController>()) return;
  _isActivated = true;
  StartRoutine(LeadOn());
}

Routine CampaignGate::LeadOn() {
  co_await While(BattleUIManager::IsShowingLevelUpPanel);
  if (EnemySpawner::instance) EnemySpawner::instance->KillAllOnEndGame();
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserPropertyNumberAscending(EventName::total_stage);
  if (SoundManager::instance) SoundManager::instance->PlayGateEnter();
  if (TransitionFX::Exists())
    TransitionFX::Instance()->StartFade({this, &CampaignGate::LeaveStage});
  else
    LeaveStage();
}

void CampaignGate::LeaveStage() {
  Destroy(node);
  BattleController::instance->CheckAndNextRound();
}

}  // namespace Varnholt
