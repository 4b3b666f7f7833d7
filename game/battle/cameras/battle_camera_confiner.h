#pragma once
#include "engine/data/curve.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class BoxCollider;
class CameraConfiner;
class VirtualCamera;
}  // namespace Engine

namespace Varnholt {

enum class BattleMode : int;

/// Keeps the virtual camera of its object in a box, so that it doesn't show more sea than land when the squad walks to
/// the rim of a map.
class BattleCameraConfiner : public Component {
public:
  /// How far the box reaches beyond the ground, in each kind of battle.
  struct MapTypeData {
    BattleMode mode{};
    Vec3 padding{0}, offset{0};
    FIELDS(MapTypeData, mode, padding, offset)
  };
  struct AnimData {
    float speed = 1;
    Curve curve;  // share of the way that is left, for each frame
    Vec3 target{0};
    bool isDone = true;
    float currentTime = 0;
    FIELDS(AnimData, speed, curve)
  };

  /// Once a map stands under the environment root: all of it.
  void Init();
  /// The box glides to other ground, from side to side as wide as that.
  void UpdateConfines(const Bounds& totalBounds);
  void ToggleConfiner(bool state);

  void OnFrame() override;

private:
  void UpdateAnim(AnimData& data, Vec3& target) const;

  std::vector<MapTypeData> mapTypeDatas;
  AnimData centerAnimData, sizeAnimData;
  Ref<BoxCollider> _collider;  // the box, for the camera's own place
  float _camDist = 0;          // how far the camera stands in front of what it shows
  FIELDS(BattleCameraConfiner, mapTypeDatas, centerAnimData, sizeAnimData, _collider, _camDist)

  MapTypeData _currentData;
};

}  // namespace Varnholt
