/*
 * Checks which background a reward gets: the category decides in which table the id is looked up,
 * the rarity found there picks the picture, and an id without a rarity falls back to the common
 * one. The gear table must be loaded before gears are looked up.
 */
#include "game/economy/shop/shop_sprite_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/ui/panel.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/rewards/rarity_color.h"
#include "game/startup/data_loader.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("rewards lie on the colour of their rarity, and whatever has none on a general one") {
  TestLoop loop;
  Copy(GetAsset<Node>("core/managers"));
  Copy(GetAsset<Node>("economy/shop/shop_sprite_manager"));
  loop.Frame();
  DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
  const ShopSpriteManager& pictures = *ShopSpriteManager::Instance();
  // Takes the last legendary gear of the table, so the test depends on no particular id. Should
  // the table hold none, the id stays 0.
  int legendaryGear = 0;
  for (const GearModel& model : CacheGameConfigs::Get().gearConfigs.gears)
    if (model.initialRarity == GameRarity::Legendary) legendaryGear = model.id;

  struct {
    ItemCategory category;
    int id;
    const char* look;
  } cases[] = {
      {ItemCategory::Currency, int(CurrencyType::Gem), "rarities/epic"},
      {ItemCategory::Currency, 123456, "rarities/common"},
      {ItemCategory::Character, int(CurrencyType::Gem), "rarities/common"},
      {ItemCategory::Gear, legendaryGear, "rarities/legendary"},
      {ItemCategory::Gear, -1, "rarities/common"},
  };
  for (const auto& [category, id, look] : cases) {
    CAPTURE(id);
    CHECK(pictures.GetIconBgReward(category, id)->key == look);
  }
  CHECK(pictures.GetGearBg(GameRarity::None) == pictures.GetGearBg(GameRarity::Common));
  CHECK(pictures.GetIconPackAds("qv.varnholt.swordpack") == nullptr);

  const RarityColor& colors = GetAsset<RarityColor>("rarity_colors");
  // For no rarity the text colour is a default one, whereas the gear background above falls back
  // to common.
  CHECK(colors.GetRarityColor(GameRarity::None) == Color());
  CHECK(colors.GetRarityBackground(GameRarity::Mythic)->key == "rarities/mythic");
}
