/*
 * Samples the curve at `segment` even steps of t, in the curve's own space, and hands the points
 * to the line.
 */
#include "game/core/motion/curves/bezier_curve_line_renderer.h"

#include "engine/particles/line.h"
#include "game/core/motion/curves/bezier_curve.h"

namespace Varnholt {

void BezierCurveLineRenderer::Pose() {
  std::vector<Vec3> points;
  for (int i = 0; i < segment; ++i) points.push_back(lineCurve->GetLocalPoint(float(i) / float(segment)));
  lineRenderer->SetPoints(std::move(points));
}

}  // namespace Varnholt
