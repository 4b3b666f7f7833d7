#include "engine/figures/on_joint.h"

namespace Engine {

void OnJoint::OnEnable() {
  figure = node->Parent() ? node->Parent()->GetInParents<Figure>() : nullptr;  // not one that it carries itself
  if (!figure && node->Parent()) figure = node->Parent()->GetInChildren<Figure>(true);  // a figure beside it
  OnLate();
}

void OnJoint::OnLate() {
  if (!figure) return;
  Affine at = figure->JointPlace(joint);
  if (!turns) return node->SetPosition(at.Point(place));
  node->SetPlace(at.Point(place), glm::quat_cast(glm::mat3(Normalized(at.x), Normalized(at.y), Normalized(at.z))));
}

}  // namespace Engine
