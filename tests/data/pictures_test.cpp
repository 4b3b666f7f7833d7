/*
 * Checks that the pictures, models and tables shipped with the game fit together, and what is
 * shown when something is unknown. Each test begins with a Gallery, which copies the core/managers
 * node and takes the picture and hero managers from it. Loading tasks go through Gallery::KeyOf,
 * which turns a loaded thing, nothing or an exception into one string to compare. The test of
 * rewards adds its own gear and currency rows before it asks for pictures.
 */
#include "engine/assets/text_asset.h"
#include "engine/format/number.h"
#include "engine/graphics/material.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/panel.h"
#include "game/data/currency_type.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/character_pack.h"
#include "game/gear/gear_manager.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

/// The pictures that come with the game.
struct Gallery {
  // Declared first, so the loop exists before the managers are copied and is the last member to
  // go.
  TestLoop loop;
  SpriteDataManager* pictures = nullptr;
  HeroCollectionDB* heroes = nullptr;

  Gallery() {
    Node* managers = Copy(GetAsset<Node>("core/managers"));
    loop.Frame();
    pictures = managers->GetInChildren<SpriteDataManager>();
    heroes = managers->Get<HeroCollectionDB>();
  }
  /// "" when there is none, "error" when the task throws.
  template <class T>
  std::string KeyOf(Task<T*> task) {
    try {
      T* loaded = loop.Await(std::move(task));
      // The overloads below choose the name: an asset goes by its key, a node by its name.
      return loaded ? NameOf(*loaded) : "";
    } catch (const std::exception&) {
      return "error";
    }
  }

private:
  static std::string NameOf(const Asset& asset) { return asset.key; }
  static std::string NameOf(const Node& node) { return node.name; }
};

}  // namespace

TEST_CASE("everything that players can own or be has a picture") {
  Gallery all;
  SpriteDataManager& pictures = *all.pictures;
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) {
    CAPTURE(name);
    CHECK(pictures.listCurrencySpr.Contains(int(id)));
  }
  // Works for tables keyed by int as well as by enum, since the key type is taken from the table's
  // entries at compile time. Values below `lowest` need no picture.
  auto covers = [](const auto& table, const Type& type, int lowest) {
    for (const auto& [name, value] : type.names) {
      CAPTURE(name);
      using Key = std::decay_t<decltype(table.At(0).first)>;
      if (value >= lowest) CHECK(table.Contains(Key(value)));
    }
  };
  covers(pictures.listGearBg, TypeOf<GameRarity>(), 0);
  covers(pictures.listRarityTitle, TypeOf<GameRarity>(), 0);
  covers(pictures.listCharacterClassSpr, TypeOf<CharacterClass>(), 0);
  covers(pictures.dictTypeGearBuffSpr, TypeOf<TypeGearBuff>(), 0);
  const std::vector<int> avatars = pictures.GetListAvatarID();
  // The ids run 0, 1, 2 and so on without a gap, in that order.
  for (size_t i = 0; i < avatars.size(); ++i) CHECK(avatars[i] == int(i));
  CHECK(avatars.size() >= 20);
}

TEST_CASE("what has no picture of its own gets a fixed one") {
  Gallery all;
  SpriteDataManager& pictures = *all.pictures;
  // Three answers to the unknown are kept apart below: a fixed picture for avatars, ranks and the
  // like, nothing for features and ids, and an exception for frames, countries and titles.
  CHECK(pictures.GetAvatarPlayer(99) == pictures.GetAvatarPlayer(0));
  CHECK(pictures.GetIconShardHero(99) == pictures.GetIconShardHero(0));
  CHECK(pictures.GetIconRank(99) == pictures.GetIconRank(0));
  CHECK(pictures.GetIconRank(7) != pictures.GetIconRank(0));
  CHECK(pictures.GetTypeGearBuffSprite(TypeGearBuff::None)->key == "attack_speed");
  CHECK(pictures.GetBgHeroClass(CharacterClass(9))->key == "classes/knight");
  CHECK(pictures.GetTitleHeroRarity(GameRarity::None)->key == "titles/common");
  CHECK(pictures.GetIconSubRarity(GearMergeRarity::Mythic2) == pictures.iconSubMythic);
  CHECK(pictures.GetIconSubRarity(GearMergeRarity::Rare) == pictures.iconSubMythic);
  CHECK(pictures.GetIconSubRarity(GearMergeRarity::Epic1) == pictures.iconSubEpic);
  CHECK(pictures.GetColorByRarity(GameRarity::None) == pictures.colorCommon);
  CHECK(pictures.GetIconFeature("Pvp") == pictures.iconPvp);
  CHECK(!pictures.GetIconFeature("Shop"));
  CHECK(!pictures.GetIconById("coin"));
  CHECK(pictures.GetFrame(4)->key == "frames/gold");
  CHECK(pictures.GetCountry(1));
  CHECK_THROWS(pictures.GetFrame(99));
  CHECK_THROWS(pictures.GetCountry(99));
  CHECK(!TitleDataManager::Instance()->GetTitle(1).empty());
  CHECK_THROWS(TitleDataManager::Instance()->GetTitle(99));
}

TEST_CASE("rewards show as what they are") {
  // Gear 12 names a sprite that doesn't exist, so loading its icon logs this error, which has to
  // be announced beforehand.
  ExpectError("there is no Sprite \"lost\"");
  Gallery all;
  SpriteDataManager& pictures = *all.pictures;
  GearManager::Instance()->SetupConfig(
      {}, {},
      {{.id = 11, .iconName = "gear/militia_sword", .initialRarity = GameRarity::Epic}, {.id = 12, .iconName = "lost"}},
      {}, {}, {}, {}, {}, {});
  GameAssetAnalyticDto& gem = CacheGameConfigs::Get().gameAssetAnalyticDtos.emplace_back();
  gem.iId = 2, gem.analyticRarity = GameRarity::Legendary;
  struct Case {
    ItemCategory category;
    int id;
    std::string icon, background;
  };
  using enum ItemCategory;
  // Icon and background are found separately. Currency 1 has an icon but gets no rarity row here,
  // so its background is common; 777 is no known currency and shows a gift. Gear 12 is known but
  // its sprite isn't, gear 99 has no row, and both give no icon.
  for (const Case& c : {Case{Currency, 2, "gem", "rarities/legendary"}, Case{Currency, 1, "coin", "rarities/common"},
                        Case{Currency, 777, "gift", "rarities/common"}, Case{Character, 1, "gift", "rarities/common"},
                        Case{Gear, 11, "gear/militia_sword", "rarities/epic"}, Case{Gear, 12, "", "rarities/common"},
                        Case{Gear, 99, "", "rarities/common"}}) {
    CAPTURE(c.id);
    CHECK(all.KeyOf(pictures.GetIconGamResource(c.category, c.id)) == c.icon);
    CHECK(pictures.GetBgGamResource(c.category, c.id)->key == c.background);
  }
  GameResource item{.itemCategory = Gear, .id = 11, .gear = std::make_shared<PlayerGearViewModel>()};
  // The item's own rarity goes before the one in the table, which is Epic for gear 11.
  item.gear->rarity = GameRarity::Mythic;
  CHECK(pictures.GetBgGamResource(item)->key == "rarities/mythic");
}

TEST_CASE("heroes are shown by their own pictures") {
  Gallery all;
  HeroCollectionDB& heroes = *all.heroes;
  for (int id : {1, 2, 3, 10, 11, 12, 13}) CHECK(heroes.CheckHeroExist(id));
  CHECK(!heroes.CheckHeroExist(4));
  CHECK(all.KeyOf(heroes.GetIconHero(10)) == "heroes/ice_bear");
  // These three kinds of icon fall back to Arthur for the missing hero 4; the unlock icon below
  // logs an error and gives nothing instead.
  for (auto icon :
       {&HeroCollectionDB::GetIconHero, &HeroCollectionDB::GetCooldownIconHero, &HeroCollectionDB::GetIconHeroInSkill})
    CHECK(all.KeyOf((heroes.*icon)(4)) == "heroes/arthur");
  CHECK(all.KeyOf(heroes.GetUnlockIconHero(13)) == "heroes/tesla");
  ExpectError("Hero with ID 4 not found.");
  CHECK(all.KeyOf(heroes.GetUnlockIconHero(4)) == "");
  for (const auto& hero : ReadTable<std::vector<GameCharacterConfig>>("characters")) {
    for (size_t skill = 0; heroes.CheckHeroExist(hero.id) && skill < hero.skills.size(); ++skill) {
      // The keys are the skill names in lower case, without apostrophes and with underscores for
      // spaces: "Bear's Roar" would be bears_roar.
      std::string name = ToLower(hero.skills[skill].name);
      std::erase(name, '\'');
      std::ranges::replace(name, ' ', '_');
      CHECK(all.KeyOf(heroes.GetIconSkill(hero.id, int(skill))) == name);
    }
  }
  CHECK(all.KeyOf(heroes.GetIconSkill(3, 4)) == "error");
  for (auto model : {&HeroCollectionDB::GetHeroVictoryRef, &HeroCollectionDB::GetHeroHomeRef}) {
    CHECK(all.KeyOf((heroes.*model)(12)).starts_with("gun_master"));
    // -1 gives no model, while an id that isn't there throws. GetHeroManagementRef below throws
    // for -1 as well.
    CHECK(all.KeyOf((heroes.*model)(-1)) == "");
    CHECK(all.KeyOf((heroes.*model)(4)) == "error");
  }
  CHECK(all.KeyOf(heroes.GetHeroManagementRef(-1)) == "error");
  CHECK(all.KeyOf(heroes.GetBannerUltimate(1)) == "arthur_ultimate");
  CHECK(all.KeyOf(heroes.GetUnlockVFXRef(1)) == "arthur_joins");
  CHECK(all.KeyOf(heroes.GetGlowingMaterialRef(1)) == "glow");
}

TEST_CASE("every hero's pack that is offered is in the shop") {
  Gallery all;
  const std::string& shop = ServiceContainer::instance->embedShopConfigs->text;
  for (const CharacterPack& pack : GetAsset<DataShowCharacterPack>("character_packs").dataShowPack) {
    CAPTURE(pack.packId);
    // The quotes keep a pack from being found inside a longer id, as pack_1 would be in pack_10.
    CHECK(shop.find('"' + pack.packId + '"') != shop.npos);
    CHECK(all.heroes->CheckHeroExist(pack.characterId));
  }
}
