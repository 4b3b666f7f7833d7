/*
 * Plays the step from a won campaign stage to the next: the strip comes in, moves on, stays a
 * while and goes. IEShow runs these in order, waiting as long as Play returns for each clip, and
 * ends with IEHide. The items are filled once, before the first clip, and afterwards only the
 * stage number changes.
 */
#include "game/battle/hud/stage_group_ui.h"

#include "engine/animation/clip_player.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/pve_stage_item_ui.h"
#include "game/core/texts/localization_manager.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

constexpr const char *ANIM_SHOW_UI_BAR = "ShowUIBar", *ANIM_NEXT_ROUND = "NextRound", *ANIM_HIDE_UI_BAR = "HideUIBar",
                     *ANIM_CURRENT_ROUND = "CurrentRound";
constexpr float stripStays = 1.5f;  // seconds after it has moved; then it makes way for the gate, which lies under it

Routine StageGroupUI::IEShow() {
  const auto& profile = Qov::QovApp::Instance().profile;
  if (!profile || !BattleController::IsMode(BattleMode::Campaign)) co_return;
  const std::vector<DataRound>& stages = PVEDataManager::GetRPGLevelData(profile->currentRpgLevel).listRound;
  const int round = profile->currentRpgRound;
  // With 5 stages, round 3 goes on because 4 is below 5, while round 4 is the last and shows
  // nothing.
  if (round + 1 >= std::ssize(stages)) co_return;

  node->SetActive(true);
  LoadData(stages, round);
  co_await Seconds(Play(ANIM_SHOW_UI_BAR) + nextStageTime);
  co_await Seconds(Play(ANIM_NEXT_ROUND));
  ShowNumber(round + 1);
  co_await Seconds(stripStays);
  co_await IEHide();
}

Routine StageGroupUI::IEHide() {
  if (!node->IsActive()) co_return;
  co_await Seconds(Play(ANIM_HIDE_UI_BAR));
  co_await Seconds(Play(ANIM_CURRENT_ROUND));
  node->SetActive(false);
}

void StageGroupUI::LoadData(const std::vector<DataRound>& stages, int round) {
  // Must be set before ShowNumber, which prints it as the total, and before fill, which checks
  // against it.
  stageCount = int(stages.size());
  ShowNumber(round);
  auto fill = [&](PVEStageItemUI& item, int index) {
    const bool exists = index >= 0 && index < stageCount;
    exists ? item.Show() : item.Hide();
    if (exists) item.SetData(stages[index].mapType, index + 1);
    return exists;
  };
  // At round 0 the first item gets index -1, so it and its arrow are hidden. At round 3 of 5 the
  // same happens to the fourth item, with index 5.
  arrow1->SetActive(fill(*stage1, round - 1));
  fill(*stage2, round);
  fill(*stage3, round + 1);
  arrow3->SetActive(fill(*stage4, round + 2));
}

void StageGroupUI::ShowNumber(int round) { txtStage->SetText(Localized("BATTLE_STAGE", {round + 1, stageCount})); }

float StageGroupUI::Play(const char* clip) const { return Get<ClipPlayer>()->Play(clip); }

}  // namespace Varnholt
