#pragma once
#include "game/map/land/land_shape.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

/// Shows the land of a plan with all that grows on it. In a stage it takes the theme of the stage, whose state brings
/// the sea; elsewhere it has its own theme and sea.
class Landscape : public Component {
public:
  void OnStart() override;

  Ref<LandShape> shape;
  Ref<ThemeConfig> themes;
  int themeId = ThemeConfig::firstTheme;
  bool isIsland = true;  // else a part of one, without shore, sea and weather of its own
  FIELDS(Landscape, shape, themes, themeId, isIsland)

private:
  void LayGround();
  void LayShore();
  void Plant(const LandShape::Prop& prop);
  void StandOnTile(Node& tree);
  Node* Bring(const AssetId<Node>& model);

  Ref<PropConfig> theme;
};

}  // namespace Varnholt
