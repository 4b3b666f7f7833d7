#pragma once
#include "engine/base/map.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Engine {
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// The pictures of the shop, and the backgrounds of gear and rewards. Stands at home only.
class ShopSpriteManager : public Singleton<ShopSpriteManager> {
public:
  // By a pack's product id; none for another.
  Ref<Sprite> GetIconPackAds(const std::string& id) const;
  Ref<PanelLook> GetBgPackAds(const std::string& id) const;
  Ref<Sprite> GetIconPackFullSize(const std::string& id) const;
  Ref<Sprite> GetBgPackFullSize(const std::string& id) const { return GetIconPackFullSize(id); }
  Ref<Sprite> GetIconPackGridBundle(const std::string& id) const;
  Ref<Sprite> GetIconPackSupper(const std::string& id) const;
  /// The hero's name as it is drawn on an offer.
  Ref<Sprite> GetIconPackCharacterPop(const std::string& id) const;
  /// Any pack gets one: by the class of weapon that its id names.
  Ref<Sprite> GetIconPackCharacter(const std::string& id) const;

  /// The first one for a chapter beyond the list.
  Ref<Sprite> GetBgPackChapter(int index) const;
  /// By the currency that the pack gives.
  Ref<PanelLook> GetBgPackSupper(int id) const;

  // That of common gear for a rarity that has none.
  Ref<PanelLook> GetGearBg(GameRarity rarity) const;
  Ref<PanelLook> BgRarityNewGear(GameRarity rarity) const;
  Ref<PanelLook> GetGearBgReward(GameRarity rarity) const;
  Ref<PanelLook> GetGearBgName(GameRarity rarity) const;
  /// A general one for whatever has none.
  Ref<PanelLook> GetIconBgReward(ItemCategory category, int id) const;

private:
  Ref<Sprite> iconPackAdsCoin, iconPackAdsSoul, iconPackAdsWood, iconPackAdsShad;
  Ref<PanelLook> bgPackAdsCoin, bgPackAdsSoul, bgPackAdsWood, bgPackAdsShad;
  Ref<Sprite> iconPackBuilder, iconPackLevelUp;
  Ref<Sprite> iconPackSword, iconPackBowl, iconPackStaff, iconPackIce, iconPackSand, iconPackGun, iconPackTesla;
  Ref<PanelLook> bgCoinPack, bgGemPack;
  Ref<Sprite> iconCoinPack1, iconCoinPack2, iconCoinPack3, iconGemPack1, iconGemPack2, iconGemPack3, iconSoulPack1,
      iconSoulPack2, iconSoulPack3;
  Ref<Sprite> bgStarterPack, bgLimitPack, bgEventPack;
  std::vector<Ref<Sprite>> listBgChapterPack;
  Ref<Sprite> spriteNameIcePack, spriteNameSandPack, spriteNameGunPack, spriteNameTeslaPack;
  Map<GameRarity, Ref<PanelLook>> listGearBg, listGearRarityBg, listGearBgReward, listGearBgName;
  Map<int, Ref<PanelLook>> dictBgRewardSpr;  // by currency; 0 is the general one
  FIELDS(ShopSpriteManager, iconPackAdsCoin, iconPackAdsSoul, iconPackAdsWood, iconPackAdsShad, bgPackAdsCoin,
         bgPackAdsSoul, bgPackAdsWood, bgPackAdsShad, iconPackBuilder, iconPackLevelUp, iconPackSword, iconPackBowl,
         iconPackStaff, iconPackIce, iconPackSand, iconPackGun, iconPackTesla, bgCoinPack, bgGemPack, iconCoinPack1,
         iconCoinPack2, iconCoinPack3, iconGemPack1, iconGemPack2, iconGemPack3, iconSoulPack1, iconSoulPack2,
         iconSoulPack3, bgStarterPack, bgLimitPack, bgEventPack, listBgChapterPack, spriteNameIcePack,
         spriteNameSandPack, spriteNameGunPack, spriteNameTeslaPack, listGearBg, listGearRarityBg, listGearBgReward,
         listGearBgName, dictBgRewardSpr)
};

}  // namespace Varnholt
