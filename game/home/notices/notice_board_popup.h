#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/backend/services/notice_board_service.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class ItemRewardBattle;
class UpdateTextAndLayout;

/// What the backend has to tell, one letter after the other, and what comes with it.
class NoticeBoardPopup : public Component {
public:
  /// `onComplete` runs once: when no notice is left, or the player has put one aside.
  void CheckAndShowNotice(Callback<> onComplete);

  void OnStart() override;

private:
  void CheckAndShowNoticeBoard();
  void ShowNoticeBoard(Qov::NoticeBoardViewModel next);
  /// What comes with it, one after the other.
  Routine LayOut(std::vector<Ref<Node>> tiles);
  Task<> OnClickClaim();
  Task<bool> ReceiveRewards();
  /// Until the next sign-in.
  void PutAside();
  void Finish();

  Ref<Button> btnClaim;
  Ref<Button> btnLater;  // once a claim has failed
  Ref<UpdateTextAndLayout> textMessage;
  Ref<Node> parentItemReward;
  Ref<ItemRewardBattle> itemReward;  // a template
  FIELDS(NoticeBoardPopup, btnClaim, btnLater, textMessage, parentItemReward, itemReward)

  Qov::NoticeBoardViewModel notice;
  Callback<> onComplete;
  bool isClaiming = false;  // or has claimed: each letter pays once
};

}  // namespace Varnholt
