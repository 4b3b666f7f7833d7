#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// Moves the mythic phoenix in a widening spiral around somebody.
class PhoenixMovement : public Component {
public:
  Ref<Node> centerTarget;

  void OnStart() override;
  void OnFrame() override;

private:
  // Metres, and degrees a second.
  float spiralRadius = 2, spiralSpeed = 2, spiralTightness = 1, rotateSmooth = 5, radiusExpandSpeed = 0.5f;
  std::vector<Ref<Node>> child;  // lean into the curve
  float zRotation = 12;
  FIELDS(PhoenixMovement, spiralRadius, spiralSpeed, spiralTightness, rotateSmooth, radiusExpandSpeed, child, zRotation)

  float angle = 0, localAngle = 0;
  Vec3 middle{0}, lastPosition{0};
};

/// A phoenix: hits everybody that it flies through.
class FirePhoenixAttackBox : public ArrowAttackBox {
public:
  void Scale(float scale);
  void SetMythicAttack(bool isMythic);
  void StartMythicMovement();
  /// It spirals around this.
  void SetOwner(Node* center);

  void OnFrame() override;

private:
  Ref<PhoenixMovement> phoenixMovement;  // off on the template of the plain one
  float scaleTime = 1;                   // seconds in which it grows
  FIELDS(FirePhoenixAttackBox, phoenixMovement, scaleTime)
};

}  // namespace Varnholt
