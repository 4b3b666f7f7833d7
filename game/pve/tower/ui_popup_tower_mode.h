#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseMonster;
class ItemRewardBattle;
class ModelView;

/// The menu of the boss tower, in a scene of its own: who waits on this floor, what it pays, and the way in.
class UIPopupTowerMode : public Component {
public:
  void OnClickCloseButton();
  /// One that was watched for a battle which never began.
  static void GiveVideoBack();

  void OnStart() override;
  void OnFrame() override;

private:
  static int NumAd();
  static void SetNumAd(int count);
  Task<> ShowDataTower();
  void ShowBoss(Node& model, float scale);
  void LoadDataTicket();
  void Challenge();
  void OnVideoEnd(bool isWatched);
  void LoadGameScene(const char* paramValue);
  void NotEnoughTicket();

  Ref<Button> btnChallenge, btnClose;
  Ref<Label> txtWave, txtChallenge, txtTicket;
  Ref<Node> adsChallenge, ticketChallenge;
  Ref<ItemRewardBattle> itemReward;
  Ref<Node> parentListRw;
  Ref<ModelView> view;
  Ref<Node> bossPlace;  // in the studio of the view
  FIELDS(UIPopupTowerMode, btnChallenge, btnClose, txtWave, txtChallenge, txtTicket, adsChallenge, ticketChallenge,
         itemReward, parentListRw, view, bossPlace)

  Ref<BaseMonster> boss;
  bool isLeaving = false, isAskingForVideo = false;
};

}  // namespace Varnholt
