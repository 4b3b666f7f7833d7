#pragma once
#include "engine/events/callback.h"
#include "engine/events/shared.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Joystick;
}  // namespace Engine

namespace Varnholt {

class BattleProgressUI;
class ChooseSkillPopup;

/// The root of all that lies over a battle. It decides nothing: it shows the controls, the offers and the result.
class BattleUIManager : public FastSingleton<BattleUIManager> {
public:
  BattleProgressUI* GetBattleProgressUI() const;
  /// Under which a mode places pieces of its own.
  Node* SpecifyUI() const { return specifyUI.Get(); }

  /// The fight begins.
  void StartGame();
  /// It is over. Nobody may pause and quit a battle that is decided, either.
  void HideControls();

  // An offer waits for whatever holds the time, for the curtain, and for a fallen squad to get up.
  /// One pick, for a level that was given already.
  void ShowChooseSkillPopup(Callback<> onComplete = nullptr);
  /// Each pick gives a level.
  void ShowChooseMultipleSkill(int numSkill, bool isOnlyMythicCard, Callback<> onComplete = nullptr);
  Routine IEShowChooseSkillPopup(int numSkill, bool isOnlyMythicCard, Callback<> onComplete = nullptr);
  void ShowBonusSkillPopup();
  /// False where there is no HUD.
  static bool IsShowingLevelUpPanel();
  static bool IsPaused();
  /// An offer would open at once.
  static bool CanOffer();

  /// Without a target of its own it finds one.
  void ShowLastBuildingIndicator(const Ref<Node>& customTarget = nullptr);
  void HideLastBuildingIndicator();
  void OnBuildingDestroy();

  /// Whether it answers; it stays in sight.
  void TogglePauseButton(bool state);
  void HideExpBarOnBossRaid() { expBar->SetActive(false); }
  void ShowExpBar() { expBar->SetActive(true); }
  void ToggleJoystick(bool isOn);
  void ToggleUIGamePlay(bool isOn) { gamePlayUI->SetActive(isOn); }

  bool HasShownResult() const { return isShowedResultPopup; }
  /// Neither one that is due nor one that the story still holds up.
  void LeaveOutResult();
  /// For whoever doesn't wait for the end. A battle without a result is quit.
  static void LeaveBattle(std::function<void()> way);

  // For developers.
  void UpLevel();
  void UpLevelMythic() { ShowChooseMultipleSkill(1, true); }

  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool isAway) override;

private:
  void ShowJoystickHint();
  void OnJoyStickPointDown();
  void OnJoyStickPointUp() { _isDragging = false; }
  void Quit();
  void Pause();
  Routine OfferForLevel(Callback<> onComplete);
  Routine OfferBonus();
  void ShowVictory();
  void ShowLoose();
  void ShowVictoryPanel() { ShowResult(*victoryPanel); }
  void ShowLoosePanel() { ShowResult(*loosePanel); }
  void ShowResult(Node& panel);

  Ref<Node> victoryPanel, loosePanel, pausePanel;
  Ref<ChooseSkillPopup> chooseSkillPopup;
  Ref<Button> pauseButton;
  float timeShowAnimVictoryCharacter = 1.5f;  // seconds until the result
  Ref<Joystick> joy;
  Ref<Node> lastBuildingIndicator;  // may be absent
  Ref<Node> expBar;
  Ref<BattleProgressUI> battleProgressUI;
  Ref<Node> specifyUI, gamePlayUI;
  Ref<GameEvent> onUiSetupStart, onUiSetupComplete;  // may be absent
  FIELDS(BattleUIManager, victoryPanel, loosePanel, pausePanel, chooseSkillPopup, pauseButton,
         timeShowAnimVictoryCharacter, joy, lastBuildingIndicator, expBar, battleProgressUI, specifyUI, gamePlayUI,
         onUiSetupStart, onUiSetupComplete)
  METHODS(BattleUIManager, StartGame, ShowVictoryPanel, ShowLoosePanel, ShowBonusSkillPopup, UpLevel, UpLevelMythic)

  float _timeTrack = 0;  // seconds since the last report
  int countBd = 0;       // buildings destroyed in the tutorial
  bool _isDragging = false, isShowedResultPopup = false;
};

}  // namespace Varnholt
