#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/events/shared.h"
#include "engine/format/number.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Canvas;
class Graphic;
class ImageView;
class Label;
class OutlineRenderer;
class Rectangle;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BattlePanel;
class ButtonAnimatorController;
class MatchMakingPanel;
class NoticeBoardPopup;
enum class CurrencyType : int;
enum class TabSelected : int;
struct FeatureShowcase;
struct GameResource;

/// Whether the home screen still has something new to present. Nothing else opens by itself before it is NotShow.
ENUM(ShowTutorialStatus, Checking, Show, NotShow)

/// The root of the home screen: the bar with what the player owns, the tabs at the bottom, and the panels behind them.
/// Whoever comes home sees first what the last battle brought, is asked about a run that was broken off, and is shown
/// what has just opened.
class HomeUI : public Singleton<HomeUI> {
public:
  static constexpr float ARROWS_MOVE_TIME = 0.4f;  // seconds

  ShowTutorialStatus showTutStatus = ShowTutorialStatus::Checking;
  // Its scene lies over the home screen, in place of the panel.
  bool isShowingGameMode = false, isShowingBase = false;
  Ref<BattlePanel> battlePanel;
  Ref<ButtonAnimatorController> relicButton;
  Ref<NoticeBoardPopup> noticeBoardPopup;
  Ref<OutlineRenderer> selectionOutlineController;  // around the team

  // Tabs.
  void ShowLocks();
  void ShowPanel(const Ref<Node>& panel);
  void ShowBattlePanel();
  void ShowHeroPanel();
  void ShowHeroManagementPanel();
  /// Also from screens that lie over this one. A tab that can't be touched stays closed.
  void ClickShop();
  void ClickGameMode();
  void ClickHeroPanel();
  /// The player's island. This screen's own land rests meanwhile.
  void ShowBase();
  /// From then on there are raids, and a league.
  static bool IsBaseOpen();
  static void ShowLockedBase();
  const Ref<ButtonAnimatorController>& BattleButton() const { return battleButton; }
  /// Gem and soul counter take turns.
  void ShowCurrencyHeroManager(bool isShow);
  int UpdateTeamCombatPower(int power);

  // For screens that open over this one, and give it back when they close.
  void HideContent();
  void ToggleTopBotContent(bool isEnable);
  /// Nothing of the shop shows while it is off, whichever tab is open.
  void ToggleShopPanel(bool isEnable);
  void ToggleDirectionalLight(bool isEnable);
  void ToggleCamRenderHero(bool isEnable);
  void BackFromBattleLog();
  void BackFromBattlePass();
  void BackFromLeague();
  void CloseGameModePopups();
  /// No search for an opponent lies over it.
  bool IsAtHome() const;
  /// The player looks at the first tab, and could begin a battle.
  bool IsFirstTabInFront() const;

  // Features.
  /// Opens a scene over this one. False when there is no such scene, or it can't be read.
  static Task<bool> Open(std::string scene);
  /// The content is back when it can't be had.
  static Task<> OpenOver(std::string scene);
  void ShowPopupSetting();
  void ShowBagPanel();
  void ShowGiftCodePanel();
  void ShowBlacksmithPanel();
  void ShowLeagueScene();
  /// Looks for somebody to raid.
  Task<> ShowMatchMaking();
  static void OpenQuestAndDailyReward(TabSelected tab);
  /// At that level, or with 0 where the player has come to.
  static void OpenAdventureLog(int level = 0);
  static void OnAFKCollectBtnClick();
  static void OnTrainingHeroBtnClick();
  static void OnQuest7DayBtnClick();

  /// Chapters count from 0.
  static void ShowLockedFeature(int chapter);
  static std::string BuildUnlockMessage(int chapterRequired, const std::string& feature, bool isInDevelopment);
  /// A message box with one button, in the player's language.
  static void Inform(const char* key, const char* answerKey, std::initializer_list<FormatArgument> args = {});
  /// Lets the arrows around the chosen button of the bottom bar move to another one.
  void SetArrowsPosition(const Ref<Rectangle>& buttonRect);

  // Keeps fingers away from the whole screen.
  void SetStatsBlock(bool isBlocked);
  void EnableBlockClick() { SetStatsBlock(true); }
  void DisableBlockClick() { SetStatsBlock(false); }

  /// Where a gain flies, in pixels.
  Vec3 GoldPosition() const;
  Vec3 SoulPosition() const;
  const Ref<Label>& GetText(CurrencyType type) const;
  const Ref<Rectangle>& GetTrans(CurrencyType type) const;
  const Ref<ImageView>& GetsSprite(CurrencyType type) const;

  void SaveChangedProfile();

  // What happens when the player comes home; see home_entry.cpp.
  void CheckShowTutInHome();
  /// Asks whether to go on with a run that was broken off. Where there is none, or on a no, the player stands before a
  /// new one, and `onCancelContinue` runs.
  void CheckShowProgress(Callback<> onCancelContinue);
  /// Or has been told to go on with it.
  bool IsAskingAboutRun() const { return isAskingAboutRun; }
  void SetNotShowTut() { showTutStatus = ShowTutorialStatus::NotShow; }

  void OnEnable() override;
  void OnStart() override;

private:
  /// Shows or hides a part of this screen. A clean picture is undone before and made again after, so that it remembers
  /// the right state.
  void Show(const Ref<Node>& part, bool isShown);
  void OnClickedBottomButton(int index);
  void ChooseTabOf(const Ref<Node>& panel);
  void OnClickedShopButton();
  void OnClickedHeroButton();
  void OnClickedBattleButton();
  void OnClickedGameModeButton();
  void OnClickedRelicButton();
  void OnClickedProfileButton();
  void ShowIsland();
  Task<> ShowGameModeScene();
  Task<> ShowBaseScene();
  Task<bool> ShowInPlaceOfPanel(const char* scene, bool HomeUI::* isShowing);
  void CloseWhatTookItsPlace(const Ref<Node>& nextPanel);
  Task<> LeaveBase();
  void ChooseNoTab();
  Routine MoveArrows(Ref<Rectangle> buttonRect);
  void ShowAvatar();

  Routine IEFadeOutIfNeeded();
  void OpenWhatWasAskedFor();
  /// What the last battle brought flies to its counters.
  Routine IEShowCurrencyEffect(Callback<> onDone);
  void ShowEffCurrency(const GameResource& won, Callback<> onDone);
  Task<> AskAboutRun(Callback<> onCancelContinue);
  void ContinueRun();
  void BeginNewRun(const Callback<>& showcase);

  // Each presents a feature that has just opened; a tap on its button is the first step of its tutorial.
  void ShowHeroFeature();
  void ShowRelicFeature();
  void ShowBattlePassFeature();
  void ShowShopFeature();
  void ShowTrainingFeature();
  void ShowNewTeamSlotFeature();
  void ShowEventFeature();
  void ShowDefenseFeature();
  FeatureShowcase ShowcaseOf(const char* feature, const ButtonAnimatorController& tab, float scale,
                             const Ref<Node>& glow);

  Ref<Node> bottomButtonsContainer;
  Ref<ButtonAnimatorController> shopButton, heroButton, battleButton, gameModeBtn;
  Ref<Rectangle> arrowsRect;
  Ref<Node> shopPanel, heroManagementPanel, relicCardPanel;
  Ref<Canvas> shopPanelCanvas;
  Ref<Node> popupProfile, popupSetting, bagPanel, giftCodePanel;
  Ref<Node> topBarContent;
  Ref<Graphic> bgTopbar;
  Ref<Button> btnProfile;
  // The counters of the wallet.
  Ref<Rectangle> goldTransform, diamondTransform, woodTransform, soulTransform;
  Ref<Label> goldText, diamondText, woodText, soulText;
  Ref<ImageView> goldSprite, diamondSprite, woodSprite, soulSprite;
  Ref<Node> soul, gem;  // one of them shows
  Ref<Label> txtTeamCombatPower;
  Ref<Node> land;  // with its sun and camera
  Ref<Node> shipCamera, directionalLight, block;
  Ref<Canvas> backgroundCanvas;
  AssetId<Node> matchMakingPanelRef;
  AssetId<Sprite> iconTowerDefender, iconNewTeamSlot;
  Ref<Node> heroGlowVfx, relicGlowVfx, eventGlowVfx;  // around their tabs
  Ref<GameEvent> onUiSetupStart, onUiSetupComplete;   // may be absent
  FIELDS(HomeUI, battlePanel, selectionOutlineController, bottomButtonsContainer, shopButton, heroButton, battleButton,
         gameModeBtn, relicButton, arrowsRect, shopPanel, heroManagementPanel, relicCardPanel, shopPanelCanvas,
         popupProfile, popupSetting, bagPanel, giftCodePanel, noticeBoardPopup, topBarContent, bgTopbar, btnProfile,
         goldTransform, diamondTransform, woodTransform, soulTransform, goldText, diamondText, woodText, soulText,
         goldSprite, diamondSprite, woodSprite, soulSprite, soul, gem, txtTeamCombatPower, land, shipCamera,
         directionalLight, matchMakingPanelRef, block, backgroundCanvas, iconTowerDefender, iconNewTeamSlot,
         heroGlowVfx, relicGlowVfx, eventGlowVfx, onUiSetupStart, onUiSetupComplete)

  Ref<MatchMakingPanel> matchMakingPanel;  // none until it was needed
  std::vector<Ref<ButtonAnimatorController>> buttonAnimators;
  Ref<ButtonAnimatorController> chosenBtnAnimator;
  Ref<Node> _currentPanel;
  RoutineHandle _arrowsMoveCoroutine;
  int _countShowEff = 0, _totalShowed = 0;  // gains that set out, and those that have landed
  bool isAskingAboutRun = false;
};

}  // namespace Varnholt
