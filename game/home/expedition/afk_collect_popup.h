#pragma once
#include "engine/format/date_time.h"
#include "engine/routines/task.h"
#include "game/home/expedition/expedition_popup.h"

namespace Engine {
class Bar;
}

namespace Varnholt {

class AfkQuickCollectPopup;

/// How long the squad has been on its way, what it has found, and the button that takes it.
class AfkCollectPopup : public ExpeditionPopup {
public:
  void LoadData() override;
  void UpdateHuntTime(TimeSpan time);
  Task<> ClaimReward();

  void OnWake() override;
  void OnStart() override;

private:
  void ShowQuickCollect();
  void OnClaimClick();
  std::string Written(TimeSpan time) const;

  Ref<Node> notiQuickHunt, notiClaim;
  Ref<Node> claimLight;  // around the button
  Ref<Label> txtHuntTime, txtNoteHunt, txtCoinPerHour, txtSoulPerHour, txtNoItemObtained;
  Color normalHuntTimeColor, alertHuntTimeColor{1, 0.6f, 0.2f, 1};  // below and at the limit
  Ref<Bar> barHunt;
  Ref<Button> btnOpenQuicCollect, btnClaim;
  Ref<AfkQuickCollectPopup> quickConnectPopup;
  std::string format = "{0:00}:{1:00}:{2:00}";  // of the time: hours, minutes and seconds
  FIELDS(AfkCollectPopup, notiQuickHunt, notiClaim, claimLight, txtHuntTime, txtNoteHunt, txtCoinPerHour,
         txtSoulPerHour, txtNoItemObtained, normalHuntTimeColor, alertHuntTimeColor, barHunt, btnOpenQuicCollect,
         btnClaim, quickConnectPopup, format)
};

}  // namespace Varnholt
