#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

/// The stars of a raid, in a row: the more of the base lies in ruins, the more of them.
class StarUIGroup : public Component {
public:
  int currentStar = 0;

  void UpdateUI();
  /// The newest one flies to its place from the middle of the screen.
  void ShowStarEffect();

  void OnStart() override { onBattleProgressUpdate->AddListener(this, &StarUIGroup::CountStars); }
  void OnDestroy() override { onBattleProgressUpdate->RemoveListeners(this); }

private:
  void CountStars();

  std::vector<Ref<Node>> starsActiveImg;
  Ref<Sprite> starSprite;
  Ref<GameEvent> onBattleProgressUpdate;
  FIELDS(StarUIGroup, starsActiveImg, starSprite, onBattleProgressUpdate)
};

}  // namespace Varnholt
