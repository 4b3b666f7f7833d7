/*
 * Picks the shop's sprites and panel looks by product id, chapter index, currency or gear rarity.
 * The pack getters mostly hand a small table of ids and member pictures to PictureOf, which gives
 * null for an id it does not list. The gear getters share LookOf, which falls back to the look of
 * common gear, while GetIconBgReward ends at a general background. The getters change none of the
 * manager's fields, so they can be called in any order.
 */
#include "game/economy/shop/shop_sprite_manager.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/panel.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

// Holds views of the ids, not copies, so each id string must outlive the lookup. Nested braces at
// a call cannot tell the compiler the picture type, which is why callers spell out
// PictureOf<Sprite> or PictureOf<PanelLook>.
template <class Picture>
using PicturesById = std::initializer_list<std::pair<std::string_view, Ref<Picture>>>;

// Compares whole ids in table order and returns at the first match, so a repeated id gets the
// picture of its earlier row.
template <class Picture>
static Ref<Picture> PictureOf(std::string_view id, PicturesById<Picture> pictures) {
  for (const auto& [known, picture] : pictures)
    if (id == known) return picture;
  return nullptr;
}

// ---- packs

Ref<Sprite> ShopSpriteManager::GetIconPackAds(const std::string& id) const {
  return PictureOf<Sprite>(id, {{"qv.varnholt.freeshard", iconPackAdsShad},
                                {"qv.varnholt.freewood", iconPackAdsWood},
                                {"qv.varnholt.freesoul", iconPackAdsSoul},
                                {"qv.varnholt.freecoin", iconPackAdsCoin}});
}

// Lists the same ids as GetIconPackAds. A free pack added to only one of the two tables would get
// null from the other.
Ref<PanelLook> ShopSpriteManager::GetBgPackAds(const std::string& id) const {
  return PictureOf<PanelLook>(id, {{"qv.varnholt.freeshard", bgPackAdsShad},
                                   {"qv.varnholt.freewood", bgPackAdsWood},
                                   {"qv.varnholt.freesoul", bgPackAdsSoul},
                                   {"qv.varnholt.freecoin", bgPackAdsCoin}});
}

Ref<Sprite> ShopSpriteManager::GetIconPackFullSize(const std::string& id) const {
  // Read anew on each call, and kept in a named string because the table only views it. Without a
  // ShopDataManager the starter pack and the one-time offer still find their pictures.
  const std::string event = ShopDataManager::Exists() ? ShopDataManager::Instance()->currentEventPack : "";
  return PictureOf<Sprite>(id, {{ShopDataManager::starterPack, bgStarterPack},
                                {ShopDataManager::oneTimeOffer, bgLimitPack},
                                {event, bgEventPack}});
}

Ref<Sprite> ShopSpriteManager::GetIconPackGridBundle(const std::string& id) const {
  return PictureOf<Sprite>(
      id, {{"qv.varnholt.builderpack", iconPackBuilder}, {"qv.varnholt.leveluppack", iconPackLevelUp}});
}

Ref<Sprite> ShopSpriteManager::GetIconPackSupper(const std::string& id) const {
  return PictureOf<Sprite>(id, {{"qv.varnholt.5kcoin", iconCoinPack1},
                                {"qv.varnholt.50kcoin", iconCoinPack2},
                                {"qv.varnholt.320kcoin", iconCoinPack3},
                                {"qv.varnholt.litegem", iconGemPack1},
                                {"qv.varnholt.mediumgem", iconGemPack2},
                                {"qv.varnholt.largegem", iconGemPack3},
                                {"qv.varnholt.litesoul", iconSoulPack1},
                                {"qv.varnholt.mediumsoul", iconSoulPack2},
                                {"qv.varnholt.largesoul", iconSoulPack3}});
}

Ref<Sprite> ShopSpriteManager::GetIconPackCharacterPop(const std::string& id) const {
  return PictureOf<Sprite>(id, {{"qv.varnholt.gunpack", spriteNameGunPack},
                                {"qv.varnholt.icepack", spriteNameIcePack},
                                {"qv.varnholt.sandpack", spriteNameSandPack},
                                {"qv.varnholt.teslapack", spriteNameTeslaPack}});
}

Ref<Sprite> ShopSpriteManager::GetIconPackCharacter(const std::string& id) const {
  // Heroes are sold by their name, their weapons by any id that holds the word.
  if (Ref<Sprite> icon = PictureOf<Sprite>(id, {{"qv.varnholt.arthur_unlock", iconPackSword},
                                                {"qv.varnholt.lunar_unlock", iconPackBowl},
                                                {"qv.varnholt.ariel_unlock", iconPackStaff},
                                                {"qv.varnholt.icebear_unlock", iconPackIce},
                                                {"qv.varnholt.bladedancer_unlock", iconPackSand},
                                                {"qv.varnholt.gunmaster_unlock", iconPackGun},
                                                {"qv.varnholt.tesla_unlock", iconPackTesla}}))
    return icon;
  // The order of the rows decides, not the place of the word in the id: one holding both "staff"
  // and "ice" gets iconPackStaff. For "qv.varnholt.icepack" the first four words miss and "ice"
  // gives iconPackIce.
  for (const auto& [word, icon] : PicturesById<Sprite>{{"sword", iconPackSword},
                                                       {"bow", iconPackBowl},
                                                       {"staff", iconPackStaff},
                                                       {"gun", iconPackGun},
                                                       {"ice", iconPackIce},
                                                       {"sand", iconPackSand},
                                                       {"tesla", iconPackTesla}})
    if (id.find(word) != std::string::npos) return icon;
  return iconPackSand;
}

Ref<Sprite> ShopSpriteManager::GetBgPackChapter(int index) const {
  if (listBgChapterPack.empty()) return nullptr;
  // A negative index falls back to the first picture too: with four in the list, 3 gives the last,
  // while 4 and -1 both give the first.
  return listBgChapterPack[index >= 0 && index < int(listBgChapterPack.size()) ? index : 0];
}

Ref<PanelLook> ShopSpriteManager::GetBgPackSupper(int id) const {
  return id == int(CurrencyType::Gem) ? bgGemPack : bgCoinPack;
}

// ---- gear and rewards

using LookByRarity = Map<GameRarity, Ref<PanelLook>>;

static Ref<PanelLook> LookOf(const LookByRarity& table, GameRarity rarity) {
  // Find gives null for a rarity without an entry, so each table needs one for Common to fall back
  // on.
  const Ref<PanelLook>* look = table.Find(rarity);
  return look ? *look : table.Get(GameRarity::Common);
}

Ref<PanelLook> ShopSpriteManager::GetGearBg(GameRarity rarity) const { return LookOf(listGearBg, rarity); }
Ref<PanelLook> ShopSpriteManager::BgRarityNewGear(GameRarity rarity) const { return LookOf(listGearRarityBg, rarity); }
Ref<PanelLook> ShopSpriteManager::GetGearBgReward(GameRarity rarity) const { return LookOf(listGearBgReward, rarity); }
Ref<PanelLook> ShopSpriteManager::GetGearBgName(GameRarity rarity) const { return LookOf(listGearBgName, rarity); }

Ref<PanelLook> ShopSpriteManager::GetIconBgReward(ItemCategory category, int id) const {
  // An exception from the rarity lookup is swallowed and control goes on to the general
  // background, so an unknown gear id does not break the caller.
  try {
    if (category == ItemCategory::Gear) return GetGearBgReward(GearManager::Instance()->GetModelInitialRarity(id));
  } catch (const std::exception&) {  // a model that the tables don't know
  }
  // The table is keyed by currency, so ids of other categories skip the search; otherwise an item
  // numbered 3 could take the background of currency 3.
  const Ref<PanelLook>* look = category == ItemCategory::Currency ? dictBgRewardSpr.Find(id) : nullptr;
  return look ? *look : dictBgRewardSpr.Get(0);
}

}  // namespace Varnholt
