/*
 * Declares a component that reflects three popup references and three methods, so that scene data
 * can fill the popups and buttons can call the methods; gear stays unreflected and is set at run
 * time.
 */
#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class PopupGearEvolve;
class PopupGearLimitBreak;
class PopupInfoGearSet;
struct GearData;

/// For developers: the cards around a piece of gear.
class GearCards : public Component {
public:
  void OnStart() override;
  void ShowSet();
  void ShowEvolve();
  void ShowLimitBreak();

private:
  Ref<PopupInfoGearSet> popupInfoGearSet;
  Ref<PopupGearEvolve> popupGearEvolve;
  Ref<PopupGearLimitBreak> popupGearLimitBreak;
  FIELDS(GearCards, popupInfoGearSet, popupGearEvolve, popupGearLimitBreak)
  METHODS(GearCards, ShowSet, ShowEvolve, ShowLimitBreak)

  std::shared_ptr<GearData> gear;
};

}  // namespace Varnholt
