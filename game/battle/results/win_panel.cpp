/*
 * Fills the victory screen in one of two layouts, one for ordinary battles and one for the game
 * modes. OnEnable chooses the layout, starts the badge for the best hero and calls Open of the
 * base class, which picks the loader. Each loader writes its heading from what is known locally,
 * waits for the pay and then starts ShowRewards. The way home opens after the building bar has
 * run, or earlier if the base class finds nothing to load or the loading fails.
 */
#include "game/battle/results/win_panel.h"

#include "engine/graphics/camera.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/battle_settlement.h"
#include "game/battle/results/battle_stats_controller.h"
#include "game/core/analytics/event_name.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/home/offers/event_pack_popup_showing_manager.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"

namespace Varnholt {

constexpr float mvpDelay = 1;      // seconds
constexpr float mvpVolume = 0.3f;  // of its sound

void WinPanel::OnEnable() {
  // Enabling the node again must not count the victory twice or start the rewards anew.
  if (std::exchange(hasOpened, true)) return;
  btnHome->node->SetActive(false);
  const bool isNormal = !IsGameMode();
  for (const Ref<Node>& part : {winNormal, outline, renderHero}) part->SetActive(isNormal);
  winGameMode->SetActive(!isNormal);
  // ShowMVP asks this controller for the best hero a second later, so the heroes are loaded before
  // it starts.
  battleStatsController->LoadHero();
  StartRoutine(ShowMVP());
  EventPackPopupShowingManager::isBackFromBattle = true;
  Open(EventName::battle_victory_scene_appear, EventName::victory_count);
}

void WinPanel::HideBattle() {
  ResultPanel::HideBattle();
  if (PvPMapManager::Exists()) PvPMapManager::Instance()->HideAll();
  // Only the ordinary layout turns the main camera off; in the game modes it goes on drawing.
  if (Camera* camera = MainCamera(); camera && !IsGameMode()) camera->SetEnabled(false);
}

// An id of the hero, while ShowMVP works with the index, which is the place in the squad.
int WinPanel::GetMvpId() const { return battleStatsController->GetMVPId(); }

// ---- what is shown

/// The first raids belong to the prologue. League points are left alone until there is a league.
static bool IsOfPrologue(const GameResource& reward) {
  const bool isLeaguePoint =
      reward.itemCategory == ItemCategory::Currency && reward.id == int(CurrencyType::LeaguePoint);
  return !isLeaguePoint || ServiceContainer::instance->IsFeatureUnlock("League");
}

Task<> WinPanel::LoadData() {
  const std::vector<GameResource>& paid = BattleController::instance->settlement->Paid();
  if (BattleSettlement::IsLocalRaid()) {
    // If a local raid paid nothing, or only league points while the league is locked, the heading
    // keeps the text it had.
    if (std::ranges::any_of(paid, IsOfPrologue)) txtChapter->SetText(Localized("RESULT_PROLOGUE_COMPLETED"));
  } else if (BattleController::IsMode(BattleMode::Pvp)) {
    txtChapter->node->SetActive(false);
  } else {
    // Levels count from zero: level 4 is shown as chapter 5.
    txtChapter->SetText(Localized("RESULT_CHAPTER_COMPLETED", {PVEDataManager::GetCurrentRPGLevel().level + 1}));
  }
  if (co_await AwaitPay()) StartRoutine(ShowRewards(parentListRw));
}

/// As each mode counts: the game of a defence, the floor of a tower, the level of a rush.
static int StageWon() {
  if (BattleController::IsMode(BattleMode::Tower)) return BattleController::Standing()->currentTowerBossLevel;
  if (BattleController::IsMode(BattleMode::FarmResources)) return FarmModeManager::Instance()->Level();
  const int roundsPerGame = PVEDataManager::GetDefenderLevelToSave();
  // Only the defence is left here, since the caller runs in game modes alone. Round 15 at 5 rounds
  // per game gives 3, and zero rounds per game gives 0 instead of a division by zero.
  return roundsPerGame == 0 ? 0 : Qov::QovApp::Instance().profile->defenderRound / roundsPerGame;
}

Task<> WinPanel::LoadDataGameMode() {
  txtStage->SetText(NameOfStage(StageWon()));
  if (co_await AwaitPay()) StartRoutine(ShowRewards(parentListRwGameMode));
}

Routine WinPanel::ShowRewards(Ref<Node> row) {
  // Runs beside the bar, and the buttons wait for the bar alone. With ten tiles the last one comes
  // after about 1.7 seconds, when a bar of one second has already opened the way home.
  StartRoutine(InitRewardUIs(row));
  co_await IERunProgressBar();
  ShowButtons();
}

void WinPanel::PlayTileSound() const {
  if (SoundManager::instance) SoundManager::instance->PlayRewards();
}

Routine WinPanel::ShowMVP() {
  co_await RealSeconds(mvpDelay);
  const int index = battleStatsController->GetMVPIndex();
  const size_t squad = BattleController::ListHeroesNoNPC().size();
  // There are badges for squads of two and of three only, so a lone hero gets none. The index is
  // checked before it picks a badge, and the game modes, where winNormal is off, show none.
  if (index < 0 || index >= int(squad) || (squad != 2 && squad != 3) || !winNormal->IsActive()) co_return;
  const Ref<Node>& badge = (squad == 3 ? mvpIcons_team3 : mvpIcons_team2)[index];
  badge->SetActive(true);
  mvpVFX->SetParent(badge.Get(), false);
  mvpVFX->SetChildIndex(0);
  mvpVFX->SetActive(true);
  if (SoundManager::instance) SoundManager::instance->PlayStarPop(mvpVolume);
}

}  // namespace Varnholt
