#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Stands hidden on the map of a stage. When that is won it rises beside the squad, and the first hero who touches it
/// gets to spin.
class LuckyWheelController : public FastSingleton<LuckyWheelController> {
public:
  Task<> Show();
  void EnableCollider();
  bool IsTouchable() const;

  void OnStart() override;
  void OnContactEnter(Collider& other) override { OnContactStay(other); }
  void OnContactStay(Collider&) override;

private:
  void Hide();
  void StandBesideSquad();

  Ref<Node> renderer;  // what is seen of it
  FIELDS(LuckyWheelController, renderer)
  METHODS(LuckyWheelController, EnableCollider)
};

}  // namespace Varnholt
