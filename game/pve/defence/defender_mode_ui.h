#pragma once
#include "engine/base/map.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Varnholt {

/// What a squad defends.
ENUM(DefenseObjective, Tower, Girl, Cannon, Lane)

/// Over a defence: how much is left of what is defended, which wave it is, and a banner for the next one.
class DefenderModeUI : public Component {
public:
  void Init(DefenseObjective objective);
  void SetHpTowerText(float percentageHp);
  /// Steps count from 1. Each brings a card.
  void ShowNextRoundText(int currentStep, int totalRound);
  void ShowBonusSkillPopup();

  void OnWake() override;
  void OnStart() override;

private:
  static constexpr const char* NextRoundId = "nextRound";

  Ref<Label> txtRound, txtHpTower, txtNextRound;
  Ref<Animator> animatorNextRound;
  float delayShowBonusSkillPopup = 1;  // seconds
  Map<DefenseObjective, Ref<Node>> dictIcons;
  FIELDS(DefenderModeUI, txtRound, txtHpTower, txtNextRound, animatorNextRound, delayShowBonusSkillPopup, dictIcons)
  METHODS(DefenderModeUI, ShowBonusSkillPopup)
};

}  // namespace Varnholt
