#pragma once
#include "game/backend/services/leaderboard_service.h"
#include "game/core/singleton.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class PlayerBoard;

/// The board of the strongest teams, over the home screen.
class UILeaderboardManager : public Singleton<UILeaderboardManager> {
public:
  /// Once for each opening.
  Task<> LoadData();
  void InitListRank(const std::vector<Qov::UserLeaderboardViewModel>& data);
  void HideListRank();
  void OnBtnCloseClick();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  Ref<PlayerBoard> scrollRect;
  Ref<Button> btnClose;
  Ref<Node> loading;
  FIELDS(UILeaderboardManager, scrollRect, btnClose, loading)

  bool isLoadingData = false;
};

}  // namespace Varnholt
