#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ClipPlayer;
}

namespace Varnholt {

class BaseHeroController;
class TriggerChecker;

/// Holds a hero, who joins the squad when that touches it.
class Cage : public Component {
public:
  void Init(BaseHeroController& hero);
  /// From now on it can be opened.
  void EnableTrigger();
  bool CanBeOpened() const;
  void EndVfx();

  void OnWake() override;

private:
  void Open(Collider& other);
  void ReleaseHero();

  Ref<TriggerChecker> trigger;
  Ref<ClipPlayer> vfxAnim;
  Ref<Node> heroTransform;
  Ref<Node> invitation;  // shows while it can be opened
  FIELDS(Cage, trigger, vfxAnim, heroTransform, invitation)
  METHODS(Cage, EnableTrigger, EndVfx, ReleaseHero)

  Ref<Collider> _triggerCol;
  Ref<BaseHeroController> _heroNPC;
  bool isOpening = false;
};

}  // namespace Varnholt
