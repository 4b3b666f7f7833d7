/*
 * Draws the curve once at the start. A later change to the curve or to segment shows only after
 * another call of Pose.
 */
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Line;
}

namespace Varnholt {

class BezierCurve;

/// Draws a curve.
class BezierCurveLineRenderer : public Component {
public:
  void OnStart() override { Pose(); }
  /// Draws it anew.
  void Pose();

private:
  Ref<BezierCurve> lineCurve;
  Ref<Line> lineRenderer;
  // More points make a smoother line; 0 gives it none.
  int segment = 20;
  FIELDS(BezierCurveLineRenderer, lineCurve, lineRenderer, segment)
  METHODS(BezierCurveLineRenderer, Pose)
};

}  // namespace Varnholt
