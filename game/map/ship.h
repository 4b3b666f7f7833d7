#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Brings the squad: waits out at sea, sails to where it was placed, and starts the fight there.
class Ship : public Component {
public:
  void MoveTo();

  void OnStart() override;
  void OnFrame() override;
  void OnLate() override;

private:
  void PutToSea();
  float Wave() const;
  void OnUpdatePosition();
  void OnMovementComplete();

  float moveTime = 1;    // seconds
  Vec3 offset{0};        // from its start to its berth
  float waveHeight = 1;  // is added in every frame
  float waveFrequency = 1;
  FIELDS(Ship, moveTime, offset, waveHeight, waveFrequency)

  Vec3 targetPos{0};
  float elapsedTime = 0;
  bool knowsBerth = false, isMoveDone = false;
};

}  // namespace Varnholt
