/*
 * Binds the widgets of the panel to one callback, which Show stores and Close runs once the player
 * leaves.
 */
#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

class GearItemUI;
class InforGearBuff;
struct GearData;

/// A piece of gear that has just become rarer.
class ShowEvolveComplete : public Component {
public:
  void Show(const std::shared_ptr<GearData>& gear, Callback<> callback);
  void Close();

  void OnStart() override;

private:
  // Waits before it turns btnClose on again, so Show has to hide the button before it starts this.
  Routine OfferClose();

  Ref<GearItemUI> gearItemUI;
  Ref<Label> txtNameGear, txtRarity;
  Ref<Panel> bgName;
  Ref<InforGearBuff> txtHpBuff, txtAtkBuff;
  Ref<Button> btnClose;
  FIELDS(ShowEvolveComplete, gearItemUI, txtNameGear, txtRarity, bgName, txtHpBuff, txtAtkBuff, btnClose)

  Callback<> onClose;
};

}  // namespace Varnholt
