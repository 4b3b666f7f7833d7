/*
 * Finds pictures, colours and rarities for items, heroes, gear and players in maps keyed by id or
 * enum. Two helpers decide what a missing entry means: Known throws std::out_of_range, KnownOr
 * tries a fixed second key first. The rarity and background look-ups of items go through RarityOf
 * and turn its exception into a plain default. Gear icons are the exception to the ready-made
 * maps: only their names are kept, and the sprite is loaded when it is asked for.
 */
#include "game/data/sprite_data_manager.h"

#include "engine/base/color.h"
#include "engine/base/log.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/panel.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/profile/profile_records.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

namespace {

// The reference points into the table, so it lasts only as long as the entry does. Callers catch
// exactly std::out_of_range, so another exception type here would get past their defaults.
template <class Key, class Entry>
const Entry& Known(const Map<Key, Entry>& table, Key key) {
  if (const Entry* entry = table.Find(key)) return *entry;
  throw std::out_of_range("there is no picture or title " + std::to_string(int(key)));
}

// The entry for the second key has to exist, or this throws as well. With keys 0 and 3 in the
// table, asking for 7 with 0 as the second key gives entry 0.
template <class Key, class Entry>
const Entry& KnownOr(const Map<Key, Entry>& table, Key key, Key otherwise) {
  const Entry* entry = table.Find(key);
  return entry ? *entry : Known(table, otherwise);
}

// Gear that carries its own record answers with its present rarity, other gear with the one its
// model starts at. A currency takes the first row of the asset table with its category and id.
GameRarity RarityOf(const GameResource& item) {
  if (item.itemCategory == ItemCategory::Gear)
    return item.gear ? item.gear->rarity : GearManager::Instance()->GetModelInitialRarity(item.id);
  if (item.itemCategory == ItemCategory::Currency)
    for (const GameAssetAnalyticDto& asset : CacheGameConfigs::Get().gameAssetAnalyticDtos)
      if (asset.itemCategory == item.itemCategory && asset.iId == item.id) return asset.analyticRarity;
  // Reached by every other category and by a currency that has no row.
  throw std::out_of_range("an item without rarity");
}

}  // namespace

Task<Sprite*> SpriteDataManager::GetIconGear(int id) {
  const std::string* icon = dictGearIdName.Find(id);
  if (!icon) co_return nullptr;
  try {
    // Awaited inside the try, so that a load that fails is caught here and gives no picture.
    // Returning the loader's task unawaited would let the failure out to the caller.
    co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync<Sprite>(*icon);
  } catch (const std::exception&) {
    co_return nullptr;
  }
}

Task<Sprite*> SpriteDataManager::GetIconGamResource(GameResource item) {
  return GetIconGamResource(item.itemCategory, item.id);
}

Task<Sprite*> SpriteDataManager::GetIconGamResource(ItemCategory category, int id) {
  if (category == ItemCategory::Gear) co_return co_await GetIconGear(id);
  // Anything that is neither gear nor currency shows entry 0, as does a currency without a picture
  // of its own.
  co_return KnownOr(listCurrencySpr, category == ItemCategory::Currency ? id : 0, 0).Get();
}

Ref<PanelLook> SpriteDataManager::GetBgGamResource(ItemCategory category, int id) const {
  // Only category and id are filled in; the other members of the resource keep their defaults.
  return GetBgGamResource({.itemCategory = category, .id = id});
}

GameRarity SpriteDataManager::GetRarityGamResource(const GameResource& item) const {
  try {
    return RarityOf(item);
  } catch (const std::out_of_range&) {
    return GameRarity::Common;
  }
}

Ref<PanelLook> SpriteDataManager::GetBgGamResource(const GameResource& item) const {
  try {
    // Two things can throw here: the item has no rarity, or its rarity has no background. Both end
    // at currency background 0, which must exist, since nothing catches a throw from the handler.
    return Known(listGearBg, RarityOf(item));
  } catch (const std::out_of_range&) {
    return Known(listBgCurrencySpr, 0);
  }
}

Ref<Sprite> SpriteDataManager::GetIconShardHero(int idHero) const { return KnownOr(listHeroShardSpr, idHero, 0); }

Ref<Sprite> SpriteDataManager::GetAvatarPlayer(int avatarId) const {
  const Ref<Sprite>* avatar = listAvatarPlayerSpr.Find(avatarId);
  // An entry whose sprite is empty counts as missing too and gives avatar 0.
  return avatar && *avatar ? *avatar : Known(listAvatarPlayerSpr, 0);
}

std::vector<int> SpriteDataManager::GetListAvatarID() const {
  std::vector<int> ids;
  // Ids with an empty sprite are listed as well; GetAvatarPlayer shows avatar 0 for them.
  for (const auto& [id, avatar] : listAvatarPlayerSpr) ids.push_back(id);
  return ids;
}

Ref<Sprite> SpriteDataManager::GetIconRank(int id) const {
  if (const Ref<Sprite>* icon = dictionLeagueRankIcon.Find(id)) return *icon;
  Log("cant get icon rank");
  return Known(dictionLeagueRankIcon, 0);
}

Ref<PanelLook> SpriteDataManager::GetFrame(int id) const { return Known(listFrameSpr, id); }
Ref<Sprite> SpriteDataManager::GetCountry(int id) const { return Known(listCountrySpr, id); }

Ref<Sprite> SpriteDataManager::GetIconFeature(std::string_view nameFeature) const {
  // Names must match exactly, upper and lower case included; others get an empty Ref.
  if (nameFeature == "League") return iconLeague;
  if (nameFeature == "Base") return iconBase;
  if (nameFeature == "DefenseLog") return iconDef;
  if (nameFeature == "Pvp") return iconPvp;
  return nullptr;
}

Color SpriteDataManager::GetColorByRarity(GameRarity rarity) const {
  // OfRarity gives null for None and for numbers beyond Mythic, which then take the common colour.
  const Color* color = OfRarity(rarity, colorCommon, colorRare, colorEpic, colorLegendary, colorMythic);
  return color ? *color : colorCommon;
}

Color SpriteDataManager::PriceColor(bool isEnough) {
  // Being static, this can be asked while there is no manager; it then gives a default Color.
  if (!Exists()) return {};
  return isEnough ? Instance()->colorEnough : Instance()->colorNotEnough;
}

std::string SpriteDataManager::MarkAsTooLittle(const std::string& amount) {
  // Wraps the amount in a colour tag, so the text has to go to something that reads such tags.
  return "<color=" + ToText(PriceColor(false)) + ">" + amount + "</color>";
}

Ref<Sprite> SpriteDataManager::GetIconSubRarity(GearMergeRarity mergeRarity) const {
  // The steps within a tier fall together here. Whatever is neither Epic nor Legendary gets the
  // mythic icon, so callers should ask only for gear of those three tiers.
  const GameRarity rarity = GameLimitBreakConfig::ToGameRarity(mergeRarity);
  if (rarity == GameRarity::Epic) return iconSubEpic;
  return rarity == GameRarity::Legendary ? iconSubLegendary : iconSubMythic;
}

Ref<Sprite> SpriteDataManager::GetTypeGearBuffSprite(TypeGearBuff type) const {
  return KnownOr(dictTypeGearBuffSpr, type, TypeGearBuff::AttackSpeed);
}

Ref<PanelLook> SpriteDataManager::GetBgHeroClass(CharacterClass characterClass) const {
  return KnownOr(listCharacterClassSpr, characterClass, CharacterClass::Knight);
}

Ref<PanelLook> SpriteDataManager::GetTitleHeroRarity(GameRarity rarity) const {
  return KnownOr(listRarityTitle, rarity, GameRarity::Common);
}

const std::string& TitleDataManager::GetTitle(int id) const { return Known(listTitle, id); }

}  // namespace Varnholt
