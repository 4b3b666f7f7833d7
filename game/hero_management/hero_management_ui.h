#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// The heroes' tab: a card for every hero there is, those of the player first.
class HeroManagementUI : public Component {
public:
  void OnEnable() override { SetHeroCollectionUI(); }
  void SetHeroCollectionUI();

private:
  Ref<Node> collectionContent;
  Ref<Node> heroCardPrefab;
  Ref<Label> txtNumHero;
  FIELDS(HeroManagementUI, collectionContent, heroCardPrefab, txtNumHero)
};

}  // namespace Varnholt
