#pragma once
#include "engine/assets/asset.h"
#include "engine/base/map.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
class Button;
class Label;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

class LoadPlayerInfo;

/// Looks for an opponent, presents them, and counts down to the raid.
class MatchMakingPanel : public Component {
public:
  /// The one under `parent`, made at the first call; none when it can't be had, or there is no ticket for a raid.
  static Task<MatchMakingPanel*> BringIn(Ref<Node> parent, AssetId<Node> model);

  void ShowStartMatchMaking();
  /// By name or id.
  void ShowStartMatchMakingWithUser(const std::string& searchText);
  /// Back to the home screen, from anywhere before the countdown has ended.
  void CancelFinding();

  /// Somebody else, for free or for a video.
  void RematchClick(bool isAds);
  void PrevHintClick() { ShowHint(_curHintIndex - 1); }
  void NextHintClick() { ShowHint(_curHintIndex + 1); }

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void ShowStartMatchMakingShare();
  void ShowTickets();
  void EndSearch();
  void ShowSearchingPanel();
  void CountTimeFinding();
  Routine Roam();
  void ShowHint(int index);

  void ShowMatchFound();
  void LoadMatchData();
  void ShowButtonRematch();
  void StartCountdown();
  void CountTimeMatching();
  void BeginBattle();
  Routine HideBehindCurtain();

  void SetupRematch();
  void InitRematch(const std::string& today);
  void ShowRematchesLeft(bool isOffered);
  void OnRematchClick(bool completed, bool isAds);

  void CountSearch();
  float TimeShown() const;

  Ref<Node> panelFindingMatch;
  Ref<Animator> panelFindingSuccess;
  Ref<Label> txtTimeMatching, txtTip;
  Ref<LoadPlayerInfo> targetPlayer, myPlayer;
  Ref<Button> btnRematch, btnRematchAds, btnPrevHint, btnNextHint, btnCancel;
  Ref<Label> txtRematch, txtRematchAds;             // how many are left today
  int totalTimeMatching = 5;                        // seconds of the countdown
  int maxFreeRematch = 3, maxAdsRematch = 3;        // a day
  int minSearchingTime = 3, maxSearchingTime = 15;  // seconds
  Ref<Rectangle> findingIc;                         // roams between these:
  std::vector<Ref<Rectangle>> listTrans;
  Map<int, Ref<Node>> islands;  // by theme; that of the opponent comes into sight
  Ref<Node> tickets, nextTickets;
  Ref<Label> txtNextTickets;
  FIELDS(MatchMakingPanel, panelFindingMatch, panelFindingSuccess, txtTimeMatching, txtTip, targetPlayer, myPlayer,
         btnRematch, btnRematchAds, btnPrevHint, btnNextHint, btnCancel, txtRematch, txtRematchAds, totalTimeMatching,
         maxFreeRematch, maxAdsRematch, minSearchingTime, maxSearchingTime, findingIc, listTrans, islands, tickets,
         nextTickets, txtNextTickets)
  METHODS(MatchMakingPanel, CancelFinding, RematchClick, PrevHintClick, NextHintClick, CountTimeFinding, ShowMatchFound,
          ShowSearchingPanel, ShowButtonRematch, StartCountdown, CountTimeMatching)

  int _freeRematch = 0, _adsRematch = 0;
  int _timeFinding = 0, _timeMatching = 0;
  int _countdownSoundChannel = -1;
  Cancellation _matchMakingCts;
  std::vector<std::string> _listHints;
  int _curHintIndex = 0;
  double shownSince = 0;
  bool isAskingForVideo = false;  // meanwhile the countdown waits
  bool hasBegun = false;          // from here on only the battle can follow
};

}  // namespace Varnholt
