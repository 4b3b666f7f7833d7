#pragma once
#include "game/core/singleton.h"
#include "game/data/profile/league_records.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class InfoLeagueManager;
class LeagueConditionNotSatisfiedPanel;
class ListLeagueRankManager;
class PlayerBoard;
class ShowRwLeague;

/// The league, over the home screen: the player's tier, and who is near them on the board. What the player has reached
/// up to this tier is paid by itself; the chests on the way to the next one wait for a tap.
class UILeagueManager : public Singleton<UILeagueManager> {
public:
  static constexpr float InitDelayTime = 0.3f;  // seconds until the list is filled, at least

  Task<> LoadData();
  void InitListRank(const std::vector<LeagueParticipantViewModel>& data);
  void HideListRank();
  /// One popup after the other.
  void HandleShowListReward(const LeagueSeasonViewModel& season, std::vector<GameLeagueRank> ranks);
  void ShowAllTableLeague();
  void OnBtnCloseClick();
  const Ref<ShowRwLeague>& RewardPopup() const { return showRwLeagueLog; }
  /// Only one list of rewards is open at a time.
  void ShowInPlaceOfLast(const Ref<Node>& rewardInfo);

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  bool IsOpen() const { return IsAlive() && IsActive(); }
  void ShowSeason(const CurrentLeagueParticipantViewModel& me);
  Task<> ClaimReached(LeagueSeasonViewModel season, std::vector<GameLeagueRank> ranks);

  Ref<ShowRwLeague> showRwLeagueLog;
  Ref<PlayerBoard> scrollRect;
  Ref<Button> btnMyLeague, btnClose;
  Ref<InfoLeagueManager> infoLeagueManager;
  Ref<ListLeagueRankManager> listLeagueRankManager;
  Ref<LeagueConditionNotSatisfiedPanel> conditionPanel;
  Ref<Node> loading;
  FIELDS(UILeagueManager, showRwLeagueLog, scrollRect, btnMyLeague, btnClose, infoLeagueManager, listLeagueRankManager,
         conditionPanel, loading)

  bool isLoadingData = false;
  Ref<Node> cacheObject;  // the list of rewards that is open
};

}  // namespace Varnholt
