#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Engine {
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// Which picture goes with what: items, heroes, gear, players and their ranks. Icons are sprites, backgrounds surfaces.
/// What has no picture gets a fixed one, if its entry 0 or another below is there.
class SpriteDataManager : public Singleton<SpriteDataManager> {
public:
  Map<int, Ref<Sprite>> listCurrencySpr;
  Map<int, Ref<PanelLook>> listBgCurrencySpr;
  Map<int, Ref<Sprite>> listAvatarPlayerSpr;    // numbered from 0 without gaps
  Map<int, Ref<Sprite>> dictionLeagueRankIcon;  // by tier
  Map<int, Ref<PanelLook>> listFrameSpr;        // around avatars
  Map<int, Ref<Sprite>> listCountrySpr, listHeroShardSpr;
  Map<GameRarity, Ref<PanelLook>> listGearBg, listRarityTitle;
  Map<CharacterClass, Ref<PanelLook>> listCharacterClassSpr;
  Map<TypeGearBuff, Ref<Sprite>> dictTypeGearBuffSpr;

  Ref<Sprite> iconLeague, iconBase, iconDef, iconPvp, iconAttack, iconHp, iconStamina, iconBattlePassPoint, iconSubEpic,
      iconSubLegendary, iconSubMythic;
  Color colorNotEnough, colorEnough;  // of prices
  Color grayScaleColor;               // of what is locked
  Color colorCommon, colorRare, colorEpic, colorLegendary, colorMythic;

  /// By the gear's model.
  void LoadGearIcons(Map<int, std::string> icons) { dictGearIdName = std::move(icons); }
  /// None when the model is unknown or its picture can't be had.
  Task<Sprite*> GetIconGear(int id);
  Task<Sprite*> GetIconGamResource(GameResource item);
  Task<Sprite*> GetIconGamResource(ItemCategory category, int id);
  /// Common for whatever has none.
  GameRarity GetRarityGamResource(const GameResource& item) const;
  Ref<PanelLook> GetBgGamResource(const GameResource& item) const;
  Ref<PanelLook> GetBgGamResource(ItemCategory category, int id) const;

  Ref<Sprite> GetIconShardHero(int idHero) const;
  Ref<Sprite> GetAvatarPlayer(int avatarId) const;
  std::vector<int> GetListAvatarID() const;
  Ref<Sprite> GetIconRank(int id) const;
  // Throw for an unknown one.
  Ref<PanelLook> GetFrame(int id) const;
  Ref<Sprite> GetCountry(int id) const;
  Ref<Sprite> GetIconById(const std::string&) const { return nullptr; }
  /// "League", "Base", "DefenseLog" and "Pvp" have one.
  Ref<Sprite> GetIconFeature(std::string_view nameFeature) const;
  Color GetColorByRarity(GameRarity rarity) const;
  /// Of a price that can be paid, or can't.
  static Color PriceColor(bool isEnough);
  /// What is there of something that takes more, as part of a longer text.
  static std::string MarkAsTooLittle(const std::string& amount);
  /// Of gear that was merged beyond a plain tier.
  Ref<Sprite> GetIconSubRarity(GearMergeRarity mergeRarity) const;
  Ref<Sprite> GetTypeGearBuffSprite(TypeGearBuff type) const;
  Ref<PanelLook> GetBgHeroClass(CharacterClass characterClass) const;
  Ref<PanelLook> GetTitleHeroRarity(GameRarity rarity) const;

private:
  Map<int, std::string> dictGearIdName;
  FIELDS(SpriteDataManager, listCurrencySpr, listBgCurrencySpr, listAvatarPlayerSpr, dictionLeagueRankIcon,
         listFrameSpr, listCountrySpr, listHeroShardSpr, listGearBg, listRarityTitle, listCharacterClassSpr,
         dictTypeGearBuffSpr, iconLeague, iconBase, iconDef, iconPvp, iconAttack, iconHp, iconStamina,
         iconBattlePassPoint, iconSubEpic, iconSubLegendary, iconSubMythic, colorNotEnough, colorEnough, grayScaleColor,
         colorCommon, colorRare, colorEpic, colorLegendary, colorMythic)
};

/// What players may call themselves.
class TitleDataManager : public Singleton<TitleDataManager> {
public:
  Map<int, std::string> listTitle;
  /// Throws for an unknown one.
  const std::string& GetTitle(int id) const;

private:
  FIELDS(TitleDataManager, listTitle)
};

}  // namespace Varnholt
