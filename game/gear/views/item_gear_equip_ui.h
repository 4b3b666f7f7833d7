#pragma once
#include "engine/scenes/component.h"
#include "game/data/gear/gear_data.h"

namespace Varnholt {

class GearItemUI;

/// A slot of a hero, with what is worn there. A tap opens it, and the gear that would fit.
class ItemGearEquipUI : public Component {
public:
  GearType type = GearType::Weapon;

  /// None for an empty slot.
  void LoadData(const std::shared_ptr<GearData>& data, int hr);
  void SetNotEquip(int id);
  void SetInteractionButton(bool state);
  void OnStart() override;

private:
  void Tap();

  Ref<GearItemUI> contentEquip;
  Ref<Node> contentNotEquip;
  FIELDS(ItemGearEquipUI, type, contentEquip, contentNotEquip)

  std::shared_ptr<GearData> dataInSlot;
  int hero = -1;
};

}  // namespace Varnholt
