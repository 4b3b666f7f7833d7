#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Bar;
class Button;
class Rectangle;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class BtnSelectDayCarnival;
class ButtonTapQuestCarnival;
class ItemUICarnivalWelfare;
class ItemUIQuest7DayCarnival;
class ItemUiQuest7DayCarnivalPoint;
enum class DayCarnivalQuestType : int;

ENUM(TabQuestCarnivalType, Reward, Welfare)

/// The screen of the seven-day event, over the home screen: the way to the big box, and for each day its quests and its
/// packs.
class UIQuest7DayCarnivalManager : public Singleton<UIQuest7DayCarnivalManager> {
public:
  Ref<Sprite> iconQuestCarnivalPoint;

  /// Opens on the event's own day.
  void ShowDataDefault();
  void SwitchTab(TabQuestCarnivalType type, const Ref<ButtonTapQuestCarnival>& button);
  void ShowDay(int day);
  /// The points of a quest have reached the bar.
  void OnQuestClaim();
  /// The first one, where the player's points are counted.
  const Ref<ItemUiQuest7DayCarnivalPoint>& Start() const { return listQuestPoint.front(); }
  /// Only one milestone tells what it pays.
  void ShowInPlaceOfLast(const Ref<Node>& reward);
  void Close();

  void OnStart() override;
  void OnEnable() override;

private:
  void InitListBtnSelectDay();
  void ReloadData();
  void InitListQuest(int day);
  void InitListWelfare();
  void LoadDataQuestPoint();
  void ShowWhetherClaimable();
  void OnClaimClicked();
  void PosEventQuestStatus(int day, DayCarnivalQuestType type, int value);
  Task<> Leave();

  Ref<Button> btnClose, btnClaim;
  Ref<Node> content;
  Ref<BtnSelectDayCarnival> btnSelectDay;
  Ref<Node> parentListContentListBtn;
  Ref<ItemUIQuest7DayCarnival> itemUIQuest7DayCarnival;
  Ref<ItemUICarnivalWelfare> itemUICarnivalWelfare;
  Ref<Node> parentListContent;
  Ref<ButtonTapQuestCarnival> btnDefault;
  Ref<Bar> sliderQuestPoint;
  std::vector<Ref<ItemUiQuest7DayCarnivalPoint>> listQuestPoint;
  Ref<Node> claimCall;  // there while a milestone can be claimed
  FIELDS(UIQuest7DayCarnivalManager, iconQuestCarnivalPoint, btnClose, btnClaim, content, btnSelectDay,
         parentListContentListBtn, itemUIQuest7DayCarnival, itemUICarnivalWelfare, parentListContent, btnDefault,
         sliderQuestPoint, listQuestPoint, claimCall)

  std::vector<Ref<BtnSelectDayCarnival>> listBtnSelectDay;
  TabQuestCarnivalType tabQuestCarnivalType = TabQuestCarnivalType::Reward;
  int currentDay = 0;
  Ref<ButtonTapQuestCarnival> currentButton;
  Ref<Node> currentReward;
  bool isLeaving = false;
};

}  // namespace Varnholt
