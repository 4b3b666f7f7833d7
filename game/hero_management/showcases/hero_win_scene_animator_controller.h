#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

class ModelView;

/// Puts the squad that fought on the stage of the victory panel, where all begin to cheer together.
class HeroWinSceneAnimatorController : public Component {
public:
  static constexpr const char* TRIGGER_SHOP_ANIM = "ShopAnim";

  void OnStart() override;

private:
  Task<> InstantiateHero(int heroId, Ref<Node> slot);
  Routine PlayAnim(std::vector<Task<>> arrivals);

  Ref<ModelView> view;
  float delayPlayAnim = 0.5f;                     // seconds
  std::vector<Ref<Node>> team3Slots, team2Slots;  // inactive; a hero alone takes the first of three
  FIELDS(HeroWinSceneAnimatorController, view, delayPlayAnim, team3Slots, team2Slots)

  std::vector<Ref<Animator>> _heroAnimators;
};

}  // namespace Varnholt
