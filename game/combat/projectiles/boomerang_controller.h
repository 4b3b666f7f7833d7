#pragma once
#include "engine/events/event.h"
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

struct SkillData;

/// Flies a thrown attack box out, lets it halt, perhaps hop on to further targets, and brings it back to its thrower.
class BoomerangController : public Component {
public:
  enum class BoomerangState { STOP, GOING, STAY, RETURN };

  /// Throws it the way it faces.
  void SetData(const SkillData& skillData, Node* thrower, LayerMask targetLayerMask, std::function<void(Vec3)> onCatch,
               float stayDuration = 0);
  /// How many flights it makes before it returns.
  void SetMoveNumber(int count) { numMove = count; }
  void SetScale(float scale);
  BoomerangState State() const { return curState; }

  void ChangeGoingState();
  void ChangeStayState();
  void ChangeReturnState();
  /// False, and it flies on, while it has not left that shield since it last halted there.
  bool HaltAt(Collider& shield);

  void OnStart() override { col = Get<Collider>(); }
  void OnFrame() override;
  void OnDestroy() override;

  Event<> onReachTarget, onChangeStayState, onExitStayState;

private:
  /// True when it has arrived.
  bool MoveToward(Vec3 point, bool turns, float stopDistance);
  void FlyBack();
  void HitAnew();
  Node* FindNearestTarget() const;
  bool Touches(const Collider& shield) const;

  float distanceToStop = 0.8f;  // from the thrower
  bool returnImmediatelyOnLastMove = false;
  FIELDS(BoomerangController, distanceToStop, returnImmediatelyOnLastMove)
  METHODS(BoomerangController, ChangeGoingState, ChangeReturnState)

  BoomerangState curState = BoomerangState::STOP;
  Vec3 destination{0};
  float speed = 0, range = 0, stayDuration = 0;
  int numMove = 1;
  Ref<Node> thrower;
  LayerMask targetLayerMask;
  std::function<void(Vec3)> onCatch;
  Ref<Collider> col;
  std::vector<Ref<Collider>> haltedBy;
};

}  // namespace Varnholt
