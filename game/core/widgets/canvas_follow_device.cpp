/*
 * Measures the view of the camera on waking, looks for the two neighbours in the table that
 * enclose its shape, and applies their values, blended, to the canvas and, if wanted, to the
 * camera.
 */
#include "game/core/widgets/canvas_follow_device.h"

#include "engine/base/log.h"
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"

namespace Varnholt {

void CanvasFollowDevice::OnWake() {
  FastSingleton::OnWake();
  // Only the instance that holds the singleton may change the camera.
  if (instance != this) return;
  if (!camera) camera = MainCamera();
  if (IsEnabled() && camera) Fit();
  Log("Resolution: " + std::to_string(Window::Size().x) + "/" + std::to_string(Window::Size().y));
}

void CanvasFollowDevice::Fit() {
  Vec2 pixels = camera->GetView().pixels;
  aspect = isInvert ? pixels.y / pixels.x : pixels.x / pixels.y;
  // Neighbours enclose a shape only if the table rises by aspect.
  for (size_t i = 0; i + 1 < resolutions.size(); ++i) {
    const ResolutionInfor &lower = resolutions[i], &upper = resolutions[i + 1];
    if (std::abs(aspect - lower.aspect) < 1e-5f) return Apply(lower, false);
    if (aspect <= lower.aspect || aspect >= upper.aspect) continue;
    // A shape of 1.5 lies between 1.333984 and 1.777778: 0.166 / 0.444 gives about 0.37, so 37
    // percent of the way to the upper entry.
    float part = (aspect - lower.aspect) / (upper.aspect - lower.aspect);
    ResolutionInfor between = lower;
    between.scaler = glm::mix(lower.scaler, upper.scaler, part);
    between.camSize = glm::mix(lower.camSize, upper.camSize, part);
    return Apply(between, true);
  }
}

void CanvasFollowDevice::Apply(const ResolutionInfor& shape, bool isBetween) {
  if (Canvas* canvas = Get<Canvas>()) canvas->SetMatch(std::clamp(shape.scaler, 0.0f, 1.0f));
  if (changeCamSize && camera->isFlat) camera->halfHeight = shape.camSize;
  // A blend still carries the angle of the lower entry, so the angle is set only on an exact
  // match.
  if (changeCamSize && !camera->isFlat && !isBetween) camera->angle = shape.perspectiveSize;
  curCamSize = camera->halfHeight;
}

std::vector<ResolutionInfor> CanvasFollowDevice::OrderResolutions() const {
  std::vector<ResolutionInfor> ordered = resolutions;
  std::stable_sort(ordered.begin(), ordered.end(), [](auto& a, auto& b) { return a.aspect < b.aspect; });
  return ordered;
}

}  // namespace Varnholt
