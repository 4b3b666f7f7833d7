/*
 * Keeps a hero's gear slots in step with what GearManager says is worn. Events raise flags and
 * OnFrame does the work, so several changes in one frame cost one refresh. Slots whose type is in
 * `awaited` are drawn empty until Land takes the type out.
 */
#include "game/gear/views/load_hero_gear_equip.h"

#include "engine/ui/rectangle.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/item_gear_equip_ui.h"
#include "game/hero_management/details/hero_detail_ui.h"

namespace Varnholt {

void LoadHeroGearEquip::OnStart() {
  EventDispatcher::RegisterListener(EventID::ChangeGear, this, &LoadHeroGearEquip::OnPlayerChangeGear);
  if (GameEvent* changed = GameEventManager::Instance()->onCurrencyChangeEvent.Get())
    changed->AddListener(this, &LoadHeroGearEquip::OnUpdateCurrency);
}

void LoadHeroGearEquip::LoadData(int idHero) {
  hero = idHero;
  awaited.Clear();
  Refresh();
}

void LoadHeroGearEquip::Refresh() {
  isOld = false;
  const bool isOwned = HeroCollectionManager::Instance()->IsUnlockedHero(hero);
  for (const Ref<ItemGearEquipUI>& slot : listItemUI) {
    const bool isWaiting = awaited.Contains(slot->type);
    slot->LoadData(isWaiting ? nullptr : GearManager::Instance()->GetGearInSlot(slot->type, hero), hero);
    slot->SetInteractionButton(isOwned);
  }
}

Rectangle* LoadHeroGearEquip::GetRectTransform(GearType type) const {
  for (const Ref<ItemGearEquipUI>& slot : listItemUI)
    if (slot->type == type) return slot->Get<Rectangle>();
  return nullptr;
}

void LoadHeroGearEquip::Land(GearType type) {
  // A landing that comes after LoadData or OnDisable has cleared the set finds nothing to remove
  // and changes nothing.
  if (awaited.Remove(type)) Refresh();
}

void LoadHeroGearEquip::OnPlayerChangeGear() { isOld = isPowerOld = true; }

void LoadHeroGearEquip::OnFrame() {
  if (isOld) Refresh();
  // isPowerOld stays set on this early return, so the power is updated in a later frame, once the
  // last piece has landed and the details exist.
  if (!isPowerOld || !awaited.IsEmpty() || !HeroDetailUI::Exists()) return;
  isPowerOld = false;
  HeroDetailUI& detail = *HeroDetailUI::Instance();
  detail.UpdatePower(*HeroCollectionManager::Instance()->GetHeroData(detail.CurHeroId()));
}

void LoadHeroGearEquip::OnDisable() {
  awaited.Clear();
  // Awaited slots were drawn empty and need a refresh when frames resume. While hero is still -1
  // there is nothing to draw.
  isOld = hero >= 0;
}

}  // namespace Varnholt
