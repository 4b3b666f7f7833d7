#pragma once
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

struct GearData;

/// What a cell of gear leaves out, and how much it draws by itself.
struct GearItemOptions {
  bool hideUpgradeTag = false, hideIconHero = false, hidetxtLevel = false;
  bool loadStaticOnSetData = false;
};

/// A cell with a piece of gear: its picture before the colour of its rarity, its merges, its level.
class GearItemUI : public Component {
public:
  std::shared_ptr<GearData> data;

  void Setup(const GearItemOptions& shownParts) { options = shownParts; }
  /// Only the picture may come later.
  void LoadOnlyVisual(std::shared_ptr<GearData> gear);
  /// The badge of gear that was merged beyond a plain tier.
  void LoadGearMergeRarityVisual(GearMergeRarity rarity);

private:
  Task<> LoadIcon();

  Ref<ImageView> iconGear;
  Ref<Panel> gearBG;
  Ref<Node> subRarityContainer;
  Ref<ImageView> iconSubRarity;
  Ref<Label> txtSubRarity, txtLevel;
  FIELDS(GearItemUI, iconGear, gearBG, subRarityContainer, iconSubRarity, txtSubRarity, txtLevel)

  GearItemOptions options;
};

}  // namespace Varnholt
