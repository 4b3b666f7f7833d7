/*
 * Shows a question with the name and portrait of a hero, and runs the caller's callback if the
 * player confirms. Load opens it at once and lets the portrait follow when its sprite is there.
 */
#include "game/gear/views/popup_gear_change.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

void PopupGearChange::OnStart() {
  btnConfirmChange->clicked.Add(this, &PopupGearChange::Confirm);
  btnCancelChange->clicked.Add(this, &PopupGearChange::Hide);
}

void PopupGearChange::Load(const std::string& actionMsg, int ownerId, Callback<> onConfirm) {
  node->SetActive(true);
  txtActionMsg->SetText(actionMsg);
  onConfirmChange = std::move(onConfirm);
  const GameCharacterConfig* owner = CacheGameConfigs::Get().FindCharacter(ownerId);
  txtChangeHeroName->SetText(owner ? Localized(owner->slug) : "");
  LoadPortrait(ownerId).Forget();
}

Task<> PopupGearChange::LoadPortrait(int heroId) {
  heroShown = heroId;
  sprChangeHero->SetSprite(nullptr);
  const Ref<Sprite> portrait = co_await HeroCollectionDB::instance->GetCooldownIconHero(heroId);
  // The wait may outlast this popup or a second Load. After a Load for hero 3 and then one for 5,
  // the late portrait of 3 finds heroShown at 5 and is dropped.
  if (IsAlive() && heroShown == heroId) sprChangeHero->SetSprite(portrait);
}

void PopupGearChange::Confirm() {
  // A second click after the popup is hidden must not run the callback again.
  if (!node->IsActive()) return;
  // Hidden before the callback runs, so that a callback which calls Load again leaves the popup
  // open.
  Hide();
  onConfirmChange();
}

void PopupGearChange::Hide() { node->SetActive(false); }

}  // namespace Varnholt
