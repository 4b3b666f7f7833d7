/// Keeps its object in the middle of several others, for a camera to follow or look at.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

class CameraGroup : public Component {
public:
  struct Member {
    Ref<Node> target;
    float weight = 1;  // the heavier, the nearer to it
    float radius = 0;
    FIELDS(Member, target, weight, radius)
  };
  std::vector<Member> members;

  void Add(Node* target, float weight = 1, float radius = 0) { members.push_back({target, weight, radius}); }
  void Remove(Node* target);
  void Clear() { members.clear(); }
  /// How far the farthest member reaches from the middle.
  float Radius() const;

  void OnLate() override;

  FIELDS(CameraGroup, members)
};

}  // namespace Engine
