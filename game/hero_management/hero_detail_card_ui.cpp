/*
 * Wraps a hero card for the collection and adds the tap, the mark for new heroes and the one for
 * team members. SetData must come first, since it stores the screen that taps and the team mark
 * rely on. A tap selects the card on that screen, and if the hero was new, it also clears his mark
 * in the saved preferences and tells the listeners.
 */
#include "game/hero_management/hero_detail_card_ui.h"

#include "engine/animation/clip_player.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/button_tap_sound.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/hero_management_ui.h"

namespace Varnholt {

int HeroDetailCardUI::Id() const { return heroCardUI->Id(); }

void HeroDetailCardUI::SetData(int index, int id, HeroManagementUI* management, bool isFake, bool isUnlocked,
                               const Ref<Sprite>& iconSpr) {
  _index = index;
  screen = management;
  // A real hero's tap plays its sound in OnCardClicked, which a fake one never gets, so only the
  // fake one uses this component.
  tapSound->SetIsOn(isFake);
  tagNew->SetActive(PlayerPrefsData::CheckNewHeroUnlocked(id));
  if (isFake) {
    heroCardUI->SetData(id, iconSpr);
  } else {
    heroCardUI->SetData(id, isUnlocked);
    button->clicked.Add(this, &HeroDetailCardUI::OnCardClicked);
  }
  ShowEquipStatus();
}

void HeroDetailCardUI::OnCardClicked() {
  if (SoundManager::instance) SoundManager::instance->PlayButtonSound2(true);
  screen->SetSelectedItemUI(*this);
  if (!PlayerPrefsData::CheckNewHeroUnlocked(Id())) return;
  // Cleared before the event goes out, so that listeners who read the preference find the new
  // state.
  PlayerPrefsData::SetNewHeroUnlocked(Id(), false);
  tagNew->SetActive(false);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
}

void HeroDetailCardUI::UpdateAllUIs() {
  heroCardUI->UpdateAllUIs();
  tagNew->SetActive(PlayerPrefsData::CheckNewHeroUnlocked(Id()));
  ShowEquipStatus();
}

void HeroDetailCardUI::UpdateUpgradeUI() {
  heroCardUI->UpdateUpgradeUI(*HeroCollectionManager::Instance()->GetHeroData(Id()));
  // The team may have changed as well, and the inner card knows nothing of it.
  ShowEquipStatus();
}

void HeroDetailCardUI::ShowEquipStatus() {
  if (imgEquipStatus) imgEquipStatus->SetActive(screen->IsInTeam(Id()));
}

void HeroDetailCardUI::ShowSelecting(bool isShown) { vfxSelected->SetActive(isShown); }
void HeroDetailCardUI::ShowSelectable() { anim->Play("CardVibrate"); }

void HeroDetailCardUI::Stop() {
  ShowSelecting(false);
  // Ends the shaking that ShowSelectable started.
  anim->Play("Rest");
}

}  // namespace Varnholt
