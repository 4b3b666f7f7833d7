/*
 * Applies the horizontal FitSize in the label's beforeDrawing event, subscribed from OnEnable to
 * OnDisable; without a label or a FitSize nothing happens.
 */
#include "game/core/widgets/prefer_min_size.h"

#include "engine/ui/label.h"

namespace Varnholt {

void PreferMinSize::OnEnable() {
  richLabel = Get<Label>();
  csf = Get<FitSize>();
  if (richLabel) richLabel->beforeDrawing.Add(this, &PreferMinSize::Fit);
}

void PreferMinSize::OnDisable() {
  if (richLabel) richLabel->beforeDrawing.Remove(this, &PreferMinSize::Fit);
}

void PreferMinSize::Fit() {
  if (csf) csf->Apply(Axis::Horizontal);
}

}  // namespace Varnholt
