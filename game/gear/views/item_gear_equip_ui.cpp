/*
 * Shows one gear slot in one of two looks, filled or empty, and remembers the gear so that a tap
 * can hand the slot's type and its content to HeroManagementUI. LoadData turns to SetNotEquip when
 * it gets no gear.
 */
#include "game/gear/views/item_gear_equip_ui.h"

#include "engine/ui/controls/control.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/hero_management/hero_management_ui.h"

namespace Varnholt {

void ItemGearEquipUI::OnStart() { Get<Button>()->clicked.Add(this, &ItemGearEquipUI::Tap); }

void ItemGearEquipUI::Tap() { HeroManagementUI::instance->OnSelectGearSlot(type, dataInSlot); }

void ItemGearEquipUI::LoadData(const std::shared_ptr<GearData>& data, int hr) {
  if (!data) return SetNotEquip(hr);
  dataInSlot = data;
  hero = hr;
  contentEquip->node->SetActive(true);
  contentNotEquip->SetActive(false);
  contentEquip->Setup({.hideIconHero = true});
  contentEquip->LoadData(data);
}

void ItemGearEquipUI::SetNotEquip(int id) {
  // Dropped as well, so that a tap on the emptied slot passes null and not the gear shown before.
  dataInSlot = nullptr;
  hero = id;
  contentEquip->node->SetActive(false);
  contentNotEquip->SetActive(true);
}

void ItemGearEquipUI::SetInteractionButton(bool state) { Get<Button>()->SetInteractable(state); }

}  // namespace Varnholt
