#include "game/gear/views/gear_item_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/shop_sprite_manager.h"

namespace Varnholt {

void GearItemUI::LoadOnlyVisual(std::shared_ptr<GearData> gear) {
  data = std::move(gear);
  const GameRarity rarity = data->GearRarity();
  gearBG->SetLook(ShopSpriteManager::Exists() ? ShopSpriteManager::Instance()->GetGearBg(rarity)
                                              : SpriteDataManager::Instance()->listGearBg.Get(rarity));
  LoadGearMergeRarityVisual(data->mergeRarity);
  txtLevel->node->SetActive(!options.hidetxtLevel);
  txtLevel->SetText(Localized("LEVEL_SHORT", {data->level}));
  LoadIcon().Forget();
}

void GearItemUI::LoadGearMergeRarityVisual(GearMergeRarity rarity) {
  const int steps = GameLimitBreakConfig::ToRarityRanking(rarity);
  subRarityContainer->SetActive(steps > 0);
  if (steps <= 0) return;
  txtSubRarity->SetText(std::to_string(steps));
  iconSubRarity->SetSprite(SpriteDataManager::Instance()->GetIconSubRarity(rarity));
}

Task<> GearItemUI::LoadIcon() {
  const std::shared_ptr<GearData> shown = data;
  Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGear(shown->id);
  if (IsAlive() && shown == data) iconGear->SetSprite(icon);
}

}  // namespace Varnholt
