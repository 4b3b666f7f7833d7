#pragma once
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class BtnOnOffStatus;
class GearListScrollView;
class PopupGearDetail;

/// All that the player owns: gear, and materials.
class BagUI : public FastSingleton<BagUI> {
public:
  void OnClickGearBtn() { ShowTab(true); }
  void OnClickMaterialBtn() { ShowTab(false); }
  void OnGearSelected(const std::shared_ptr<GearData>& gear);
  void Close();
  /// For ways that lead elsewhere, from whatever lies over it.
  static void CloseIfThere() {
    if (instance) instance->Close();
  }

  void OnWake() override;
  void OnStart() override;

private:
  void ShowTab(bool isGear);

  Ref<Button> closeBtn;
  Ref<BtnOnOffStatus> gearBtn, materialBtn;  // on while the other tab shows
  Ref<Node> gearTab, materialTab;
  Ref<Varnholt::GearListScrollView> gearListScrollView;
  Ref<Node> container;
  Ref<PopupGearDetail> popupGearDetail;
  FIELDS(BagUI, closeBtn, gearBtn, materialBtn, gearTab, materialTab, gearListScrollView, container, popupGearDetail)
};

}  // namespace Varnholt
