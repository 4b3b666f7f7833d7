#pragma once
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class CurrencyText;
class ItemRewardBattle;
enum class FarmResourceType : int;

/// The menu of gold rush and soul rush: the next stage and what it pays, and the ways to get that.
class PopupResourceRush : public PopupUI<PopupResourceRush> {
public:
  void Show(FarmResourceType type);
  /// The ways that tickets and videos leave open.
  void UpdateUIs();

  // What the hub's cards show, too.
  /// Those that can be played. One that the tables or the design lack isn't offered, and neither is the last.
  static int CountStages(FarmResourceType type);
  /// The next one, from 1.
  static int NextStage(FarmResourceType type);
  static int Tickets(FarmResourceType type);
  static int VideosLeft(FarmResourceType type);

  void OnStart() override;

private:
  /// So many are won.
  int GetStage() const;
  /// The one that a quick raid pays once more; 0 while there is none.
  int StageOfRaid() const { return std::min(GetStage(), CountStages(_type)); }
  void ShowRewards(int stage);
  Task<> ShowTicketIcons();

  void QuickRaidClick();
  void ChallengeClick();
  void AdClick();
  void OnVideoEnd(FarmResourceType type, bool isWatched);
  void LoadBattleScene();
  bool CheckEnoughTicket(const char* refusal);
  static void ShowNotif(const char* message);

  Ref<ImageView> imgBackground;
  Ref<Node> listRewardsContent;
  Ref<ItemRewardBattle> itemReward;
  Ref<Label> txtTitle, txtStage, txtPower, txtQuickRaidStage, txtQuickRaidTicket, txtChallengeTicket;
  Ref<CurrencyText> currencyTextTicket;
  Ref<Button> btnQuickRaid, btnChallenge, btnAd;
  std::vector<Ref<ImageView>> imgTickets;
  Ref<Sprite> goldRushBgSprite, soulRushBgSprite;
  FIELDS(PopupResourceRush, imgBackground, listRewardsContent, itemReward, txtTitle, txtStage, txtPower,
         txtQuickRaidStage, txtQuickRaidTicket, txtChallengeTicket, currencyTextTicket, btnQuickRaid, btnChallenge,
         btnAd, imgTickets, goldRushBgSprite, soulRushBgSprite)

  FarmResourceType _type{};
  bool isLeaving = false, isAskingForVideo = false;
};

}  // namespace Varnholt
