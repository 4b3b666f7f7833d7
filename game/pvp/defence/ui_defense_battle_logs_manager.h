#pragma once
#include "game/core/singleton.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

class ItemUIDefenseBattleLog;
class PopupBattleLogRewards;

/// The defence log: who raided the player's island, newest first, what its defence has earned, and a chance for
/// revenge.
class UIDefenseBattleLogsManager : public Singleton<UIDefenseBattleLogsManager> {
public:
  Task<> LoadData();
  void HandleBack();
  // All at once: one raid at a time.
  void DisableAllRevenges();
  void EnableAllRevenges();
  /// Once the opponent has been found.
  void StartRevengeBattle();

  void OnStart() override;
  void OnDestroy() override;

private:
  void ShowRewards(const std::vector<PlayerDefenseBattleResponse>& records);

  Ref<Node> textNoLogsObject, parentListPlayer;
  Ref<ItemUIDefenseBattleLog> itemPrefab;
  Ref<PopupBattleLogRewards> popupBattleLogRewards;
  FIELDS(UIDefenseBattleLogsManager, textNoLogsObject, parentListPlayer, itemPrefab, popupBattleLogRewards)
  METHODS(UIDefenseBattleLogsManager, HandleBack)

  std::vector<Ref<ItemUIDefenseBattleLog>> _itemBattleLogs;
};

}  // namespace Varnholt
