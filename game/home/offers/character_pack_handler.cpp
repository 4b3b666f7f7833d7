/*
 * Chooses a hero's pack, fills the popup with its art, prices and texts, and keeps the hero's
 * model moving while it is open. A forced pack beats the one whose turn it is, and a random one
 * steps in when neither is found. Whether the player owns the hero then decides between the unlock
 * and the upgrade look, which use different products.
 */
#include "game/home/offers/character_pack_handler.h"

#include "engine/animation/animator.h"
#include "engine/files/preferences.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/economy/shop/ui_shop_manager.h"
#include "game/home/offers/character_pack_controller.h"

namespace Varnholt {

constexpr int timeBetweenShows = 5000;  // milliseconds
// The first key holds a pack's id, not a flag.
constexpr const char *forcedPackKey = "hasForceShowPack", *lastPackKey = "LastCharacterPack";

// ---- which one

void CharacterPackHandler::ForcePack(const std::string& packId) { Preferences::SetText(forcedPackKey, packId); }
std::string CharacterPackHandler::LastPack() { return Preferences::GetText(lastPackKey); }

void CharacterPackHandler::ShowPack() {
  CharacterPackController& packs = *CharacterPackController::Instance();
  // Runs even when a forced pack replaces the result, so the chosen hero's turn may be used up
  // unseen.
  std::optional<CharacterPack> pack = packs.GetCharacterPackToShow();
  if (const auto forced = packs.GetCharacterPack(Preferences::GetText(forcedPackKey))) pack = forced;
  // Cleared at once, so a forced pack applies to one opening only.
  ForcePack("");
  // Bought packs may turn up here too; the popup closes only when nothing is offered at all.
  if (!pack) pack = packs.GetRandomCharacterPackToShow();
  if (!pack) {
    node->SetActive(false);
    return Close();
  }
  PlayerPrefsData::SetIsLoseBattle(false);
  Preferences::SetText(lastPackKey, pack->packId);
  Preferences::Flush();
  ShowOffer(pack->packId);
}

// ---- its looks

struct CharacterPackHandler::Offer {
  std::string packId;
  Ref<Node> CharacterPackHandler::* art;
  int heroId;
  // As the products around the hero are called: the pack that brings them, and whose promotion lends the crossed-out
  // price.
  std::string name, promotedName;
};

CharacterPackHandler::Offer CharacterPackHandler::OfferOf(const std::string& packId) {
  for (const Offer& offer :
       {Offer{"qv.varnholt.icepack", &CharacterPackHandler::icePack, 10, "icebear", "icebear"},
        {"qv.varnholt.gunpack", &CharacterPackHandler::gunPack, 12, "gunmaster", "gunmaster"},
        {"qv.varnholt.sandpack", &CharacterPackHandler::bladePack, 11, "bladedancer", "bladedancer"},
        {"qv.varnholt.teslapack", &CharacterPackHandler::teslaPack, 13, "tesla", "bladedancer"}})
    if (offer.packId == packId) return offer;
  // An unknown id borrows the ice pack's art and hero. Its empty name makes ShowOffer use the
  // upgrade look and report an empty name.
  return {packId, &CharacterPackHandler::icePack, 10, "", ""};
}

void CharacterPackHandler::ShowOffer(const std::string& packId) {
  const Offer offer = OfferOf(packId);
  (this->*offer.art)->SetActive(true);
  iconName->SetSprite(ShopSpriteManager::Instance()->GetIconPackCharacterPop(packId));
  // Not awaited: prices and texts below appear while the model still loads.
  ShowHero(offer.heroId);

  const bool isNew = !offer.name.empty() && !HeroCollectionManager::Instance()->IsUnlockedHero(offer.heroId);
  unlockBanner->SetActive(isNew);
  for (const Ref<Node>& part : {parentListReward, sale}) part->SetActive(!isNew);
  // For the tesla pack without its hero this loads the product ending in tesla_unlock, takes the
  // crossed-out price from bladedancer and reports popup_home_unlock_tesla. With the hero owned it
  // loads the pack's own id, its _fake price and popup_home_upgrade_tesla.
  LoadData(isNew ? "qv.varnholt." + offer.name + "_unlock" : packId);
  txtPriceIapFake->SetText(ShopDataManager::PriceText(
      isNew ? "qv.varnholt." + offer.promotedName + "_unlock_promotion_price" : packId + "_fake"));
  ReportAppearance(offer.name.empty() ? "" : (isNew ? "popup_home_unlock_" : "popup_home_upgrade_") + offer.name);
}

Task<> CharacterPackHandler::ShowHero(int heroId) {
  const Ref<Node> model = co_await HeroCollectionDB::instance->GetHeroManagementRef(heroId);
  if (!IsAlive()) co_return;
  const Ref<Animator> hero = view->Put(*model, *heroParent)->GetInChildren<Animator>(true);
  hero->SetTrigger("Intro");
  // Repeats every 5 seconds after the intro. The check after each wait is the only way out, once
  // the popup or the model has gone.
  for (;;) {
    co_await Delay(timeBetweenShows);
    if (!IsAlive() || !hero) co_return;
    hero->SetTrigger("HomeAnim");
  }
}

// ---- bought

void CharacterPackHandler::OnBuySuccess() {
  // The offer can be bought without the shop's manager being there, so it is refreshed only if it
  // exists.
  if (UIShopManager::Exists()) UIShopManager::Instance()->UpdateCharacterPacks();
}

}  // namespace Varnholt
