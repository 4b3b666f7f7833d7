/*
 * Shows one of a hero's skins and hides the rest, choosing by the limit break in the player's
 * collection. Every change hides all skins first, so at most one of the list is left on.
 */
#include "game/heroes/hero_skin_chooser.h"

#include "engine/graphics/renderer.h"
#include "game/battle/global_game_state_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_data.h"

namespace Varnholt {

void HeroSkinChooser::UpdateVisual() {
  // Where this manager exists, the skins stay as they are and IsLoaded remains false.
  if (GlobalGameStateManager::instance) return;
  HideAllVisual();
  if (Node* skin = GetCurrenSkin()) skin->SetActive(true);
  isLoaded = true;
}

void HeroSkinChooser::HideAllVisual() {
  for (const Ref<Node>& skin : listHeroSkins)
    if (skin) skin->SetActive(false);
}

void HeroSkinChooser::PreviewNextLevel() {
  HideAllVisual();
  if (limitBreakObj) limitBreakObj->SetActive(true);
}

Node* HeroSkinChooser::GetCurrenSkin() const {
  if (listHeroSkins.empty()) return nullptr;
  auto hero = HeroCollectionManager::Exists() ? HeroCollectionManager::Instance()->GetHeroData(heroId) : nullptr;
  // Of three skins, the first serves until the first limit break and the third after it; the
  // middle one is never chosen. A hero missing from the collection gets the first.
  return (hero && hero->limitBreak > GameLimitBreak::LB0 ? listHeroSkins.back() : listHeroSkins.front()).Get();
}

Texture* HeroSkinChooser::GetCurrentRarityTexture() const {
  Node* skin = GetCurrenSkin();
  auto* renderer = skin ? skin->GetInChildren<Renderer>(true) : nullptr;
  return renderer ? renderer->GetMaterial().GetTexture("_MainTex") : nullptr;
}

}  // namespace Varnholt
