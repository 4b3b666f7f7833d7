#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/data/game_resource.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Particles;
}  // namespace Engine

namespace Varnholt {

/// The menu of the crystal defence, over the home screen: raises the crystal's level, starts a game for a ticket, or
/// for a video once a day, and sells what one stage of rounds pays for another ticket.
class UIPopupDefenderMode : public Component {
public:
  // What the card that leads here shows, too.
  static int CurrentStage();
  static int CountStages();
  /// There is no ticket, but still today's video.
  static bool IsForVideo();
  /// Today's was watched for a battle that never began.
  static void GiveVideoBack();

  void OnClickCloseButton();

  void OnStart() override;

private:
  void ShowTowerData();
  static bool CanUpgrade();
  void ShowWhetherPayable();
  Task<> ShowUpgradeOffer();
  Task<> ShowPrice(GameResource price, Ref<Label> amount, Ref<ImageView> icon);
  void Upgrade();
  void ShowLevelUp();
  void ReportMissingResources();

  void ShowChallengeLook();
  void Challenge();
  void OnVideoEnd(bool isWatched);
  Task<> EnterByVideo();
  void StartBattle();
  void ShowNotEnoughTickets();

  void SetUpQuickRaid();
  void QuickRaid();
  Task<> Claim(std::vector<GameResource> rewards, int round);

  Ref<Button> btnLevelUp, btnQuickRaid, btnChallenge, btnClose;
  Ref<Label> txtWave, txtLevel, txtHp, txtResourceLevelUp1, txtResourceLevelUp2, txtCurrentStageClaim;
  Ref<ImageView> iconResourceLevelUp1, iconResourceLevelUp2;
  Ref<Node> updateAble;  // shows that the next level can be paid
  Ref<Particles> vfxLevelUp;
  Ref<Node> adsChallenge, ticketChallenge;  // what a game costs today
  FIELDS(UIPopupDefenderMode, btnLevelUp, btnQuickRaid, btnChallenge, btnClose, txtWave, txtLevel, txtHp,
         txtResourceLevelUp1, txtResourceLevelUp2, txtCurrentStageClaim, iconResourceLevelUp1, iconResourceLevelUp2,
         updateAble, vfxLevelUp, adsChallenge, ticketChallenge)

  bool isBusy = false;     // with a video or a raid
  bool isLeaving = false;  // for a game, or because it closes
  Tween pulse;             // of the health, when the crystal has risen
};

}  // namespace Varnholt
