#pragma once
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/home/expedition/expedition_popup.h"

namespace Varnholt {

/// Eight periods at once, for a video or for energy, a few times a day.
class AfkQuickCollectPopup : public ExpeditionPopup {
public:
  void LoadData() override;
  /// Uses a chance of the day on which those came, though it be over by now.
  Task<> ClaimReward(bool isAds, std::optional<DateTime> chancesSince);

  void OnStart() override;
  void OnEnable() override;

private:
  Task<> CollectByAds();
  void CollectByStamina();
  static bool TakeStaminaAndChance(int price, const std::optional<DateTime>& chancesSince);

  Ref<Node> notiAds;
  Ref<Label> txtSlotQuickCollectByAds, txtSlotQuickCollectByStamina, txtCostQuickCollectByStamina;
  Ref<Button> btnCollectByAds, btnCollectByStamina;
  FIELDS(AfkQuickCollectPopup, notiAds, txtSlotQuickCollectByAds, txtSlotQuickCollectByStamina,
         txtCostQuickCollectByStamina, btnCollectByAds, btnCollectByStamina)

  bool isAskingForVideo = false;
  int price = 0;  // in energy, as the button says
};

}  // namespace Varnholt
