#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Texture;
}

namespace Varnholt {

/// Shows a hero outside of battle in the look that it has earned.
class HeroSkinChooser : public Component {
public:
  std::vector<Ref<Node>> listHeroSkins;
  int heroId = 0;
  Ref<Node> limitBreakObj;

  void UpdateVisual();
  void HideAllVisual();
  /// As it will look after its limit break.
  void PreviewNextLevel();
  /// The last look from the first limit break on, until then the first.
  Node* GetCurrenSkin() const;
  /// None for a look that is painted with plain colours.
  Texture* GetCurrentRarityTexture() const;
  bool IsLoaded() const { return isLoaded; }

  void OnWake() override { UpdateVisual(); }

private:
  FIELDS(HeroSkinChooser, listHeroSkins, heroId, limitBreakObj)

  bool isLoaded = false;
};

}  // namespace Varnholt
