/*
 * Shows one hero pack that can still be bought and opens its offer on a tap. The pack offered last
 * is preferred; if it is bought or no longer on offer, the first one left takes its place, and
 * with none left the button hides. Open forces the chosen pack before it loads the scene, so that
 * the window shows the pack named on the button.
 */
#include "game/home/offers/iap_button_character_pack.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_texts.h"
#include "game/home/home_ui.h"
#include "game/home/offers/character_pack_controller.h"
#include "game/home/offers/character_pack_handler.h"

namespace Varnholt {

constexpr const char* packIdDefault = "qv.varnholt.sandpack";

void IapButtonCharacterPack::OnStart() {
  const std::string last = CharacterPackHandler::LastPack();
  packId = last.empty() ? packIdDefault : last;
  Get<Button>()->clicked.Add(this, &IapButtonCharacterPack::Open);
  // The name is set as finished text, so it has to be written again when the language changes.
  LocalizationManager::instance->onLanguageChange.Add(this, &IapButtonCharacterPack::ShowName);
  CheckShowBtn();
}

void IapButtonCharacterPack::CheckShowBtn() {
  const ShopDataManager& shop = *ShopDataManager::Instance();
  const auto& offered = CharacterPackController::OfferedPacks();
  auto isLeft = [&](const CharacterPack& pack) { return !shop.IsPurchased(pack.packId); };
  const auto left = std::ranges::find_if(offered, isLeft);
  if (left == offered.end()) return node->SetActive(false);
  const auto last = std::ranges::find(offered, packId, &CharacterPack::packId);
  // With packs 1, 2 and 3 on offer and 1 bought, a packId of 1 becomes 2, while 3 stays. The test
  // for the end comes first, since there is no pack to look at there.
  if (last == offered.end() || !isLeft(*last)) packId = left->packId;
  // An id other than the three named here gets the blade art.
  const Ref<Node>& art = packId == "qv.varnholt.icepack"     ? icePack
                         : packId == "qv.varnholt.gunpack"   ? gunPack
                         : packId == "qv.varnholt.teslapack" ? teslaPack
                                                             : bladePack;
  art->SetActive(true);
  ShowName();
}

void IapButtonCharacterPack::ShowName() {
  const ShopPackData* pack = ShopDataManager::Instance()->GetPackData(packId);
  txtNamePack->SetText(ShopTexts::PackName(pack ? pack->name : "Hero Pack"));
}

void IapButtonCharacterPack::Open() {
  CharacterPackHandler::ForcePack(packId);
  HomeUI::Open(SceneName::CharacterPack);
}

}  // namespace Varnholt
