#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

struct FormationData {
  float startAngle = 0;
  float distanceFromCenter = 0;  // metres
  FIELDS(FormationData, startAngle, distanceFromCenter)
};

/// How the squad walks, stands and looks out. A battle works on a copy.
class CharacterGroupConfig : public Asset {
public:
  static constexpr float MAX_BUFF_SPEED_STACK = 0.5f;

  float speed = 0;        // metres each second, while it is steered
  float returnSpeed = 0;  // back to a slot, and after the others
  float scanRadius = 0;
  Color safeColor, dangerColor;               // of the scan's marker
  std::vector<FormationData> formationsData;  // for one hero, for two, and so on

  CharacterGroupConfig* Clone() const;
  /// By a share of the speeds it began with.
  void IncreaseSpeed(float buffSpd);
  bool HasReachMaxBuffSpeed() const { return currBuffSpeedStack >= MAX_BUFF_SPEED_STACK; }
  /// From the squad's middle: x to its right, z ahead. Throws for more heroes than there are formations.
  Vec3 CalculateFormationPosition(int total, int index) const;

private:
  FIELDS(CharacterGroupConfig, speed, returnSpeed, scanRadius, safeColor, dangerColor, formationsData)

  float originSpeed = 0, originReturnSpeed = 0;
  float currBuffSpeedStack = 0;
};

}  // namespace Varnholt
