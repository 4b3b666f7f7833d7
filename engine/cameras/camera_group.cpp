/*
 * Each late update puts the object at the weighted mean of the members that still have a target.
 */
#include "engine/cameras/camera_group.h"

namespace Engine {

void CameraGroup::Remove(Node* target) {
  std::erase_if(members, [target](const Member& member) { return member.target == target; });
}

void CameraGroup::OnLate() {
  Vec3 sum{0};
  float weight = 0;
  for (const Member& member : members) {
    if (!member.target) continue;
    sum += member.target->Position() * member.weight;
    weight += member.weight;
  }
  // Weights 1 and 3 at x = 0 and 4 give 12 / 4 = 3. Without any weight the object stays.
  if (weight > 0) node->SetPosition(sum / weight);
}

float CameraGroup::Radius() const {
  float radius = 0;
  for (const Member& member : members)
    if (member.target)
      radius = std::max(radius, glm::distance(member.target->Position(), node->Position()) + member.radius);
  return radius;
}

}  // namespace Engine
