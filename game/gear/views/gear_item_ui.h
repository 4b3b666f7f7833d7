#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

struct GearData;

/// What a cell of gear leaves out, how much it draws by itself, and who hears of its taps, if it has a button.
struct GearItemOptions {
  bool hideUpgradeTag = false, hideIconHero = false, hidetxtLevel = false;
  bool loadStaticOnSetData = false;
  Callback<const std::shared_ptr<GearData>&> onClick;
};

/// A cell with a piece of gear: its picture before the colour of its rarity, its merges, its level, and who wears it.
/// Pictures may come later, and only while the cell still shows what they belong to.
class GearItemUI : public Component {
public:
  std::shared_ptr<GearData> data;

  void Setup(GearItemOptions shownParts);
  /// All of it, unmarked.
  void LoadData(std::shared_ptr<GearData> gear);
  void LoadOnlyVisual(std::shared_ptr<GearData> gear);
  /// As it would look at that rarity.
  void LoadOnlyVisual(std::shared_ptr<GearData> gear, GearMergeRarity nextRarity);
  /// A model that nobody has to own.
  void LoadOnlyVisual(int modelId, GearMergeRarity nextRarity);
  /// Level, wearer, and whether it can be raised. From then on it follows what becomes of its gear.
  void LoadNonStaticData();
  /// The badge of gear that was merged beyond a plain tier.
  void LoadGearMergeRarityVisual(GearMergeRarity rarity);
  void Unload();

  // ---- marks
  void ShowForeground(bool isShaded);
  void ShowBlock() { ShowForeground(true); }
  void ShowToggle();
  void HideToggle();
  void ShowNoti(bool isShown);

  void OnStart() override;
  void OnFrame() override;

private:
  void Tap();
  void OnChangeGear(const GearType& changed);
  void ShowRarity(GearMergeRarity rarity);
  Task<> LoadIcon(int modelId);
  Task<> LoadWearer(int heroId);

  Ref<ImageView> iconGear;
  Ref<Panel> gearBG, gearShadowFG;
  Ref<Node> subRarityContainer;
  Ref<ImageView> iconSubRarity, gearSubRarityShadowFG;
  Ref<Label> txtSubRarity, txtLevel;
  Ref<Node> tagEquipped, tagUpgradeable, noti, toggle;
  Ref<ImageView> iconHero;
  FIELDS(GearItemUI, iconGear, gearBG, gearShadowFG, subRarityContainer, iconSubRarity, gearSubRarityShadowFG,
         txtSubRarity, txtLevel, tagEquipped, tagUpgradeable, noti, toggle, iconHero)

  GearItemOptions options;
  int modelShown = 0, wearerShown = 0;  // whose pictures it has, or waits for
  bool followsGear = false, isOld = false;
};

}  // namespace Varnholt
