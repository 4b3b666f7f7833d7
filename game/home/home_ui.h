#pragma once
#include "engine/events/callback.h"
#include "engine/format/number.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Graphic;
class ImageView;
class Label;
class OutlineRenderer;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

class BattlePanel;
class ButtonAnimatorController;
enum class CurrencyType : int;
struct GameResource;

/// The root of the home screen: the bar with what the player owns, the tabs at the bottom, and the panels behind them.
class HomeUI : public Singleton<HomeUI> {
public:
  static constexpr float ARROWS_MOVE_TIME = 0.4f;  // seconds

  bool isShowingGameMode = false;  // its scene lies over the home screen
  Ref<BattlePanel> battlePanel;
  Ref<OutlineRenderer> selectionOutlineController;  // around the team

  void ShowPanel(const Ref<Node>& panel);
  void ShowBattlePanel();
  void ClickShop();
  /// Gem and soul counter take turns.
  void ShowCurrencyHeroManager(bool isShow);
  int UpdateTeamCombatPower(int power);

  // For screens that open over this one.
  void HideContent();
  void ToggleTopBotContent(bool isEnable);
  /// Nothing of the shop shows while it is off, whichever tab is open.
  void ToggleShopPanel(bool isEnable);
  void BackFromBattleLog();
  void BackFromBattlePass();

  void ShowPopupSetting();
  static void OpenQuestAndDailyReward();
  static void OnAFKCollectBtnClick();
  static void OnTrainingHeroBtnClick();
  static void OnQuest7DayBtnClick();

  /// Chapters count from 0.
  static void ShowLockedFeature(int chapter);
  /// A message box with one button, in the player's language.
  static void Inform(const char* key, const char* answerKey, std::initializer_list<FormatArgument> args = {});
  /// Lets the arrows around the chosen button of the bottom bar move to another one.
  void SetArrowsPosition(const Ref<Rectangle>& buttonRect);

  const Ref<Label>& GetText(CurrencyType type) const;
  const Ref<Rectangle>& GetTrans(CurrencyType type) const;
  const Ref<ImageView>& GetsSprite(CurrencyType type) const;

  void OnEnable() override;
  void OnStart() override;

  /// The campaign stands anywhere but before its newest chapter. Going on from there costs nothing.
  static bool IsRunUnderWay();
  static void ContinueRun();
  /// Asks whether to go on with the run; a no ends it.
  void CheckShowProgress(Callback<> onCancelContinue);

private:
  static void ForgetRun();
  void OnClickedBottomButton(int index);
  void OnClickedShopButton();
  void OnClickedHeroButton();
  void OnClickedBattleButton();
  void OnClickedGameModeButton();
  void OnClickedRelicButton();
  Task<> ShowGameModeScene();
  Routine MoveArrows(Ref<Rectangle> buttonRect);

  void ShowAvatar();
  void SaveChangedProfile();
  Routine IEFadeOutIfNeeded();
  void OpenWhatWasAskedFor();
  /// What the last battle brought flies to its counters.
  Routine IEShowCurrencyEffect();
  void ShowEffCurrency(const GameResource& won);

  Ref<Node> bottomButtonsContainer;
  Ref<ButtonAnimatorController> shopButton, heroButton, battleButton, gameModeBtn, relicButton;
  Ref<Rectangle> arrowsRect;
  Ref<Node> shopPanel, heroManagementPanel, relicCardPanel;
  Ref<Node> popupSetting;
  Ref<Node> topBarContent;
  Ref<Graphic> bgTopbar;
  Ref<Button> btnProfile;
  // The counters of the wallet.
  Ref<Rectangle> goldTransform, diamondTransform, woodTransform, soulTransform;
  Ref<Label> goldText, diamondText, woodText, soulText;
  Ref<ImageView> goldSprite, diamondSprite, woodSprite, soulSprite;
  Ref<Node> soul, gem;  // one of them shows
  Ref<Label> txtTeamCombatPower;
  FIELDS(HomeUI, battlePanel, selectionOutlineController, bottomButtonsContainer, shopButton, heroButton, battleButton,
         gameModeBtn, relicButton, arrowsRect, shopPanel, heroManagementPanel, relicCardPanel, popupSetting,
         topBarContent, bgTopbar, btnProfile, goldTransform, diamondTransform, woodTransform, soulTransform, goldText,
         diamondText, woodText, soulText, goldSprite, diamondSprite, woodSprite, soulSprite, soul, gem,
         txtTeamCombatPower)
  METHODS(HomeUI, ClickShop)

  std::vector<Ref<ButtonAnimatorController>> buttonAnimators;
  Ref<ButtonAnimatorController> chosenBtnAnimator;
  Ref<Node> _currentPanel;
  RoutineHandle _arrowsMoveCoroutine;
};

}  // namespace Varnholt
