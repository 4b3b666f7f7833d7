/*
 * Fills one level of the ladder and its two rewards. SetData sets what belongs to the level itself
 * and ends in UpdateUIs, which can then run alone whenever trophies, claims or the premium pass
 * change.
 */
#include "game/progression/battle_pass/battle_pass_milestone_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/battle_pass/battle_pass_reward_ui.h"

namespace Varnholt {

Vec3 BattlePassMilestoneUI::LinePos() const { return line->Position(); }

void BattlePassMilestoneUI::SetData(const BattlePassMilestoneData& data) {
  freeRewardUI->SetData(data, true);
  premiumRewardUI->SetData(data, false);
  txtLevel->SetText(std::to_string(data.level));
  const bool isFirst = data.level == 1;
  imgChain->SetSprite(isFirst ? anchorSprite : chainSprite);
  line->SetActive(!isFirst);
  UpdateUIs(data);
}

void BattlePassMilestoneUI::UpdateUIs(const BattlePassMilestoneData& data) {
  const bool isPass = data.IsPass(), isDone = data.free.hasClaimed && data.premium.hasClaimed;
  freeRewardUI->UpdateUI(isPass, data.free.hasClaimed);
  premiumRewardUI->UpdateUI(isPass && BattlePassManager::instance->HasBattlePassPremium(), data.premium.hasClaimed);
  // A reached level keeps claimSprite until both rewards are claimed, so also while the premium
  // one is left because the player has no premium pass.
  imgMilestone->SetLook(isPass && !isDone ? claimSprite : notClaimSprite);
  reached->SetActive(isPass);
}

}  // namespace Varnholt
