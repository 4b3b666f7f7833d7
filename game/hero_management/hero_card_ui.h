#pragma once
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class Bar;
class ImageView;
class Label;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

struct HeroData;

/// A hero wherever the hero screens show one: portrait, frame of the rarity, level, shards, and what can be raised now.
/// What its template leaves out isn't shown.
class HeroCardUI : public Component {
public:
  int Id() const { return _id; }

  // Only the portrait may come later.
  void SetData(int id, bool isUnlocked);
  /// Of a hero who is only announced.
  void SetData(int id, const Ref<Sprite>& iconSpr);
  /// Whoever it belongs to, without a lock.
  void SetData(int id, GameRarity rarity, Color textColor);
  /// Everything but the portrait.
  void UpdateAllUIs();
  virtual void UpdateUpgradeUI(const HeroData& hero);

  bool CheckLevelUpAvailable() const;
  bool CheckEvolveAvailable() const;

  void OnEnable() override;
  void OnDisable() override;

private:
  void OnCurrencyChange();
  void SetId(int id);
  Task<> LoadPortrait(int id);
  void ShowWords(const HeroData& hero);
  void ShowShards(int owned, int needed);  // none are needed once all limits are broken
  void ShowClass(CharacterClass kind);

  Ref<ImageView> icon;
  Ref<Panel> imgFrame;
  Ref<Label> txtName, txtLevel, txtPower;
  Ref<Bar> sliderAmountCardUpdate;  // shards for the next limit break
  Ref<Panel> imgSliderProgress;
  Ref<PanelLook> progressNotFullSprite, progressFullSprite;
  Ref<Label> txtAmountCard;
  Ref<Node> levelUpgradeIcon, limitBreakUpgradeIcon;
  Ref<Node> lockObj;
  Ref<PanelLook> lockFrameSprite;
  Ref<Panel> imgCharacterClassIcon;
  Ref<Label> txtLabelCharacterClass;
  Ref<Node> trainingTag;
  FIELDS(HeroCardUI, icon, imgFrame, txtName, txtLevel, txtPower, sliderAmountCardUpdate, imgSliderProgress,
         progressNotFullSprite, progressFullSprite, txtAmountCard, levelUpgradeIcon, limitBreakUpgradeIcon, lockObj,
         lockFrameSprite, imgCharacterClassIcon, txtLabelCharacterClass, trainingTag)

  int _id = 0;  // 0 for nobody
};

}  // namespace Varnholt
