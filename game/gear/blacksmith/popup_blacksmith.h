#pragma once
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class BtnOnOffStatus;
class ShowMergeGear;
class ShowScrapGear;

/// The blacksmith: one tab merges gear, the other scraps it.
class PopupBlacksmith : public FastSingleton<PopupBlacksmith> {
public:
  void ShowMergeGear();
  void ShowScrapGear();
  /// With that one picked already.
  void ShowScrapGear(const std::shared_ptr<GearData>& data);
  void OnClickBackButton();
  void OnClickHomeButton();

  void OnStart() override;

private:
  void ShowTab(bool isMerging);

  Ref<BtnOnOffStatus> btnMergeGear, btnScrapGear;
  Ref<Varnholt::ShowMergeGear> showMergeGear;
  Ref<Varnholt::ShowScrapGear> showScrapGear;
  Ref<Button> btnBack, btnHome;
  FIELDS(PopupBlacksmith, btnMergeGear, btnScrapGear, showMergeGear, showScrapGear, btnBack, btnHome)
};

}  // namespace Varnholt
