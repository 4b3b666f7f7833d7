#include "game/pve/defence/defender_mode_ui.h"

#include "engine/animation/animator.h"
#include "engine/ui/label.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

constexpr float alarmingPercentage = 30;
constexpr Color alarm{1, 0, 0, 1};

void DefenderModeUI::OnWake() {
  for (const auto& [objective, icon] : dictIcons) icon->SetActive(false);
}

void DefenderModeUI::OnStart() {
  animatorNextRound->node->SetActive(false);
  txtRound->node->Parent()->SetActive(false);  // until it has a text
}

void DefenderModeUI::Init(DefenseObjective objective) {
  if (const Ref<Node>& icon = dictIcons.Get(objective)) icon->SetActive(true);
}

void DefenderModeUI::SetHpTowerText(float percentageHp) {
  if (percentageHp < alarmingPercentage) txtHpTower->SetColor(alarm);
  txtHpTower->SetText(std::to_string(int(percentageHp)) + "%");
}

void DefenderModeUI::ShowNextRoundText(int currentStep, int totalRound) {
  animatorNextRound->node->SetActive(true);
  if (totalRound > 1) {
    txtNextRound->SetText(currentStep == totalRound ? Localized("DEFENCE_FINAL_WAVE")
                                                    : Localized("LEARNED_WAVE", {currentStep}));
    animatorNextRound->SetTrigger(NextRoundId);
  }
  txtRound->SetText(Localized("DEFENCE_WAVE_OF", {currentStep, totalRound}));
  txtRound->node->Parent()->SetActive(true);
  After("ShowBonusSkillPopup", delayShowBonusSkillPopup);
}

void DefenderModeUI::ShowBonusSkillPopup() {
  if (BattleUIManager::instance) BattleUIManager::instance->ShowBonusSkillPopup();
}

}  // namespace Varnholt
