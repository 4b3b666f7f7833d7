#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
class OutlineRenderer;
}  // namespace Engine

namespace Varnholt {

class ModelView;

/// The team on pedestals in the shop, where one after the other shows what they can.
class HeroShopAnimController : public Component {
public:
  static constexpr const char* TRIGGER_SHOP_ANIM = "ShopAnim";

  /// Brings the team, each to the pedestal of their place in it; they appear when their look has loaded.
  void Init();
  /// Draws a line around those who stand there, once all have come.
  void AddOutlineRenderers();
  void PlayAnim();
  void DestroyHero(int slotIndex);

private:
  struct Slot {
    Ref<Animator> hero;
    bool isAwaited = false;
    int visit = 0;  // grows with each hero who is sent for or away
  };

  Task<> InstantiateHero(int heroId, int slotIndex);
  Routine OutlineAll();
  Routine TakeTurns();

  Ref<ModelView> view;
  Ref<OutlineRenderer> outlineRenderer;
  std::vector<Ref<Node>> heroSlots;                             // as many as a team has places
  float delayPlayAnim = 0.8f, delayPlayAnimBetweenHero = 0.4f;  // seconds
  std::vector<float> heroShopAnimTime;                          // seconds, for each pedestal
  FIELDS(HeroShopAnimController, view, outlineRenderer, heroSlots, delayPlayAnim, delayPlayAnimBetweenHero,
         heroShopAnimTime)

  std::vector<Slot> slots;
  RoutineHandle outlining, turns;
};

}  // namespace Varnholt
