#pragma once
#include "engine/base/map.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

class ItemGearEquipUI;

/// The four slots of a hero. They follow what the hero wears, and what the player could raise of it.
class LoadHeroGearEquip : public Component {
public:
  void LoadData(int idHero);
  /// Where gear of that type flies.
  Rectangle* GetRectTransform(GearType type) const;
  /// Something is on its way to that slot, which stays empty until it lands. Another hero's slots wait for nothing.
  void AwaitLanding(GearType type) { awaited.Add(type); }
  void Land(GearType type);

  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void Refresh();
  void OnUpdateCurrency() { isOld = true; }
  void OnPlayerChangeGear();

  std::vector<Ref<ItemGearEquipUI>> listItemUI;
  FIELDS(LoadHeroGearEquip, listItemUI)

  int hero = -1;
  Set<GearType> awaited;
  bool isOld = false, isPowerOld = false;
};

}  // namespace Varnholt
