#pragma once
#include "engine/data/guid.h"
#include "engine/reflection/static.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/popups/base_popup.h"
#include "game/data/game_resource.h"

namespace Engine {
class Label;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;
struct PlayerDefenseBattleResponse;

/// What is claimed together. The backend pays it once, whichever device asks for it how often.
struct DefenceClaim {
  struct Raid {
    Guid match;
    std::vector<GameResource> rewards;
  };
  std::string id;  // none of notes from before there were any
  std::vector<Raid> raids;

  /// Whatever of these raids still pays.
  static std::vector<DefenceClaim> Of(const std::vector<PlayerDefenseBattleResponse>& raids);
  Qov::UnpaidClaims::Notes Notes() const;
  /// Of all together.
  std::vector<GameResource> Rewards() const;
};

/// What the island's defence has earned, twice as much for a video. The player gets it when it closes.
class PopupBattleLogRewards : public BasePopup {
public:
  /// Pays what is `offered` for so many raids that were withstood. Already doubled with `isX2`.
  void Show(std::vector<GameResource> listRewards, int timesHeld, bool isX2, std::vector<DefenceClaim> offered);
  void Close() override;
  static bool IsUnpaid(const PlayerDefenseBattleResponse& raid);
  /// The backend hasn't yet said whether it agrees.
  static bool IsClaiming() { return *claims > 0; }

  void OnStart() override;

private:
  void OnX2ButtonClicked();
  void OnDoubleReward(bool completed);
  static Task<> Claim(DefenceClaim claim);
  static void ReceiveRewards(const DefenceClaim& claim);
  static void AddCurrency(const GameResource& resource);
  /// That of the coin for whatever has none.
  Ref<PanelLook> GetRewardBackgroundSprite(CurrencyType type) const;

  Ref<Label> noteText;
  Ref<Node> rewardContent;
  Ref<ItemRewardShowUI> itemPrefab;
  Ref<Button> x2Button;
  Map<CurrencyType, Ref<PanelLook>> dictSprites;
  FIELDS(PopupBattleLogRewards, noteText, rewardContent, itemPrefab, x2Button, dictSprites)

  static inline Static<int> claims;  // under way
  std::vector<GameResource> _listRewards;
  int _timesHeld = 0;
  std::vector<DefenceClaim> _offered;
  bool isClaimed = false;  // since it was shown
};

}  // namespace Varnholt
