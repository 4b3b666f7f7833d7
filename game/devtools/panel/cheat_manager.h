#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/currency_type.h"

namespace Engine {
class Button;
class DropDown;
class InputField;
class Label;
class Toggle;
}  // namespace Engine

namespace Varnholt {

class BuildingDataRenderer;
class CompleteChapterShortcut;
class LogWindow;
class TestCardUIController;
class TextPage;

ENUM(CheatTab, None, TabGame, TabResource, TabAds, TabDebug, TabCheatHero)

/// The panel for testers: whatever they want to see is a tap away. Every action runs at once and costs nothing. A
/// floating button opens it while developer mode is on.
class CheatManager : public Singleton<CheatManager> {
public:
  CheatManager();
  ~CheatManager() override;

  /// The floating button.
  void ShowOnBtn(bool show);
  void Open();
  void Close();
  void OpenTab(CheatTab tab);
  /// Nobody wins a battle lying on the ground.
  void GetUp();
  /// Shows or hides the panel of a battle for testers from which monsters and buildings are placed.
  void ShowObjectSpawn();
  /// Three heroes, and a billion of all that heroes are raised with.
  static Task<> OnAddResources();

  void OnWake() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLate() override;

private:
  struct Tab {
    CheatTab tab;
    const Ref<Node>& page;
    const Ref<Button>& button;
  };
  std::array<Tab, 5> Tabs() const;

  // ---- cheat_manager_figures.cpp
  void BuildFigures();
  Label* AddLine(int column, const std::string& text);
  void ShowFigures();

  // ---- cheat_manager_game.cpp
  void CallWin();
  void CallWinChapter();
  void CallLose();
  void LevelUp();
  void ShowListCard();
  void Add5Cards();
  void ApplySpeed(float val);
  void FillChapters();
  void SetCompleteChapter();
  void MatchUser();
  void EnterRaid();
  void GiveUpRaid();

  // ---- cheat_manager_resource.cpp
  void FillResources();
  void GetHeroes() { OnAddResources(); }
  void AddResource();
  void ClearResource();
  void AddFullGear();
  void AddGear();
  void AddTrophy();
  void AddCheatMinus();
  void NextDailyShop();

  // ---- cheat_manager_ads.cpp
  void ListenToAds();
  void ShowPopup(const std::string& sceneName);
  void AdsDebug(bool isOn);
  void ShowMediationDebug();
  void ShowCreativeDebug();

  // ---- cheat_manager_debug.cpp
  void NewDay();
  void ClearTut();
  Task<> ClearPlayerPrefs();
  void ShowLog();
  void CheckShowLog();
  void ShowEntity(bool isOn) { _showEntityData = isOn; }
  void ShowFrameRate();
  void Set60FrameRate();
  void LoadNewScene(const std::string& sceneName);
  void LoadSceneDirectly(const std::string& sceneName);

  // ---- cheat_manager_hero.cpp
  void PlayBook2();
  void KillHeroes();
  void ClearAllHero();
  void AllTower1Hp();
  void Revival();
  void SpeedUp();
  void Add10KHp();
  void Add10KDmg();
  void UnlockCards(int count);
  void ApplyLastDebugCard();

  Ref<Node> tabGame, tabResource, tabAds, tabDebug, tabTestHero;
  Ref<Button> btnbGame, btnResource, btnAds, btnDebug, btnHero;
  Ref<Node> content, onBtn;
  Ref<Node> parentGui;                      // two columns of figures
  Ref<Label> figureModel;                   // of a line there
  Ref<TestCardUIController> popSelectCard;  // only battles have one
  Ref<CompleteChapterShortcut> completeChapterData;
  Ref<DropDown> dropListResource, dropListGear, dropListCompleteChapter;
  Ref<InputField> inputCountResource, inputCountGear, inputTrophy, inputMinusTraining, inputIdUser;
  Ref<Toggle> adsDebug;
  Ref<TextPage> adDebugger;
  FIELDS(CheatManager, tabGame, tabResource, tabAds, tabDebug, tabTestHero, btnbGame, btnResource, btnAds, btnDebug,
         btnHero, content, onBtn, parentGui, figureModel, popSelectCard, completeChapterData, dropListResource,
         dropListGear, dropListCompleteChapter, inputCountResource, inputCountGear, inputTrophy, inputMinusTraining,
         inputIdUser, adsDebug, adDebugger)
  METHODS(CheatManager, Open, Close, OpenTab, ShowObjectSpawn, GetHeroes, CallWin, CallWinChapter, CallLose, LevelUp,
          ShowListCard, Add5Cards, AllTower1Hp, ApplySpeed, SetCompleteChapter, MatchUser, AddResource, ClearResource,
          AddFullGear, AddGear, AddTrophy, AddCheatMinus, NextDailyShop, ShowPopup, AdsDebug, ShowMediationDebug,
          ShowCreativeDebug, NewDay, ClearTut, ClearPlayerPrefs, ShowLog, CheckShowLog, ShowEntity, ShowFrameRate,
          Set60FrameRate, LoadNewScene, LoadSceneDirectly, PlayBook2, KillHeroes, ClearAllHero, Revival, SpeedUp,
          Add10KHp, Add10KDmg, UnlockCards, ApplyLastDebugCard)

  CheatTab tabCheat = CheatTab::None;
  CurrencyType typeSelected = CurrencyType::Coin;
  std::string gearName;
  int completeChapterOption = 0;  // the id of a shortcut

  std::unique_ptr<BuildingDataRenderer> buildingData;
  bool _showEntityData = false, isForgetting = false;
  float _avgFps = 0;  // the usual length of a frame, in seconds
  Ref<Label> memUsed, reserved, systemMem, graphicsMem, txtFps, txtFpsAvg, txtSetPass, txtDrawCalls, txtVertices;
};

}  // namespace Varnholt
