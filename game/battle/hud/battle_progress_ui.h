#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ClipPlayer;
class Label;
}  // namespace Engine

namespace Varnholt {

class BossHealthUIShake;
class NumberCounter;
class RoguelikeConfig;
class StageGroupUI;

/// The top of the battle's screen: level, kills, objective, stages, boss. Its experience runs behind the real one, and
/// each level that it fills slows the time and asks for a card offer.
class BattleProgressUI : public Component {
public:
  float curExpInCurrentLevel = 0;  // as shown, within the shown level
  Ref<Button> btnContinue;         // hidden; for the camp

  /// That of the HUD; none without one.
  static BattleProgressUI* Current();
  /// It is hidden until then.
  void Show();

  /// From the real level and experience after a gain.
  void CalculateExpGainAmount(int level, float exp);
  void UpdateExperienceProgress();
  void SetCurrentExp(float exp);
  void SetFakeProgressInTutorial(float progress);
  bool IsMaxLevel() const;
  /// False where the bar moves no more: waiting for it to reach the real level would be for ever.
  bool CanShowMoreLevels() const;
  /// From a full bar until its offer opens.
  bool IsShowingChooseSkillPopup() const { return _isShowingChooseSkillPopup; }

  /// The boss's bar takes the place of the experience.
  void ToggleTopUIs(bool isKillCountOn, bool isObjectiveOn, bool isBossHpOn);
  void UpdateTextKillCount(int killCount);
  void SetTextObjective(const std::string& text);
  /// Sets the battle's clock, which writes into the objective once the fight begins.
  void SetSurvivalTime(int time, Callback<> onEnd);
  void HideObjectiveGroup();
  void ShowNextStageUI();
  void HideNextStageUI();
  /// From a stage's end until the strip of stages has come and gone.
  bool IsShowingStages() const { return movingStrip.IsRunning(); }

  void SetBossHpProgress(float fillAmount);
  void ShakeBossHealthUI();
  void ToggleBossWarning(bool isOn) { bossWarning->SetActive(isOn); }
  void ToggleBossFires(bool isOn);

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  float NeededExp(int level) const;
  void AnimateWhenUpdate();
  void LevelUp();
  Routine IESlowdown();
  Routine HideObjective();
  Routine IEHideBuildingCount();
  void RefreshKillCount();

  Ref<RoguelikeConfig> config;
  float expProgressAnimTime = 0.5f;  // seconds in which any gain is shown
  float speedSlowDown = 2;
  Ref<Label> txtLevel;
  float scaleUp = 2, scaleDown = 1, duration = 0.5f;  // of the level's pop; seconds each way
  Ref<Node> expBG;
  Ref<Bar> imgExpProgress;
  Ref<Label> textObjective;
  Ref<ClipPlayer> objectiveGroup;
  Ref<StageGroupUI> stageGroupUI;
  Ref<Node> killCountUI;
  Ref<NumberCounter> txtKillCount;  // may be absent
  Ref<BossHealthUIShake> bossHP;
  Ref<Node> bossWarning;
  FIELDS(BattleProgressUI, config, expProgressAnimTime, speedSlowDown, txtLevel, scaleUp, scaleDown, duration, expBG,
         imgExpProgress, textObjective, objectiveGroup, stageGroupUI, killCountUI, txtKillCount, bossHP, bossWarning,
         btnContinue)
  METHODS(BattleProgressUI, SetTextObjective, HideObjectiveGroup, ShowNextStageUI, HideNextStageUI, SetBossHpProgress,
          ShakeBossHealthUI, ToggleBossWarning, ToggleBossFires, ToggleTopUIs)

  int lastLevel = -1;        // none was shown yet
  float _expGainAmount = 0;  // a second
  bool _isShowingChooseSkillPopup = false, isShown = false;
  RoutineHandle hidingObjective, movingStrip;
  Tween levelPop;
};

}  // namespace Varnholt
