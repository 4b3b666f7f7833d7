#pragma once
#include "engine/data/curve.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Camera;
class VirtualCamera;
}  // namespace Engine

namespace Varnholt {

/// Widens the lens as the squad and a boss move apart, until their fight ends.
class BossCamFOVController : public Component {
public:
  float minFOV = 35, maxFOV = 60;  // degrees; the remote values replace both

  /// Also for the second boss of a battle.
  void SetTargets(Node* playerT, Node* bossT);
  static float SmoothDampWithMaxSpeed(float current, float target, float& velocity, float smoothTime, float maxSpeed);

  void OnStart() override;
  void OnLate() override;

private:
  float TargetFOV() const;

  Ref<VirtualCamera> vcam;
  Ref<Camera> occlusionCam;
  Ref<Node> player, boss;
  float minDistance = 3, maxDistance = 20;
  float smoothTime = 0.15f;  // seconds
  float maxFOVSpeed = 0;     // degrees each second; 0: any
  bool useCurve = false;
  Curve distanceToFOVCurve;
  float extraFOVPadding = 0;
  FIELDS(BossCamFOVController, vcam, occlusionCam, player, boss, minDistance, maxDistance, minFOV, maxFOV, smoothTime,
         maxFOVSpeed, useCurve, distanceToFOVCurve, extraFOVPadding)

  float _fovVelocity = 0;
};

}  // namespace Varnholt
