/*
 * Drives what is shown over a rush: the icon of the gathered resource, its amount, and a text with
 * the monsters left. OnStart hides the bar of the count and ShowMonsterCount brings it in.
 */
#include "game/pve/rushes/farm_mode_ui.h"

#include "engine/animation/clip_player.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/data/currency_type.h"
#include "game/data/sprite_data_manager.h"
#include "game/pve/rushes/farm_tower_data.h"

namespace Varnholt {

void FarmModeUI::OnStart() { monsterCountAnim->node->SetActive(false); }

void FarmModeUI::SetData(FarmResourceType type, int numMonsters) {
  // Whatever is not Coin gets the icon of Soul, so a further resource type needs its own case
  // here.
  const CurrencyType currency = type == FarmResourceType::Coin ? CurrencyType::Coin : CurrencyType::Soul;
  imgResource->SetSprite(SpriteDataManager::Instance()->listCurrencySpr.Get(int(currency)));
  UpdateTextCount(numMonsters);
}

void FarmModeUI::UpdateTextCount(int num) { txtNumMonster->SetText(Localized("RUSH_CLEAR_ALL", {num})); }

void FarmModeUI::SetTextResource(int amount) { txtResource->Value(amount); }

void FarmModeUI::ShowMonsterCount() {
  monsterCountAnim->node->SetActive(true);
  monsterCountAnim->Play("ShowUIBar");
}

}  // namespace Varnholt
