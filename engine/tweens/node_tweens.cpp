/*
 * Makes the tweens that move, scale, turn and shake a node. The plain ones hand a getter and a
 * setter to Change, while Turning and ShakingNode keep their start and work out each value from
 * it. Both ways give an empty tween for a null node.
 */
#include "engine/scenes/node.h"
#include "engine/tweens/shake.h"

namespace Engine {

Tween Tween::Move(const Ref<Node>& node, Vec3 to, float seconds) {
  return Change(node.Get(), to, seconds, &Node::Position, &Node::SetPosition);
}

Tween Tween::MoveLocal(const Ref<Node>& node, Vec3 to, float seconds) {
  return Change(node.Get(), to, seconds, &Node::LocalPosition, &Node::SetLocalPosition);
}

Tween Tween::Scale(const Ref<Node>& node, Vec3 to, float seconds) {
  return Change(node.Get(), to, seconds, &Node::LocalScale, [](Node& n, Vec3 scale) { n.SetLocalScale(scale); });
}

Tween Tween::Rotate(const Ref<Node>& node, Quat to, float seconds) {
  return Change(node.Get(), to, seconds, &Node::Rotation, &Node::SetRotation);
}

namespace {

struct Turning : Tween::Motion {
  Turning(Node& node, Vec3 axis, float degrees) : node(node), axis(axis), degrees(degrees) {}
  void Begin() override { start = node.LocalRotation(); }
  // Reckoned from the start each time, so 720 degrees makes two full rounds, which blending
  // between two rotations could not. The turn stands to the right of the start, so the axis is the
  // node's own.
  void Show(float progress) override { node.SetLocalRotation(start * TurnAbout(axis, degrees * progress)); }
  Node& node;
  Vec3 axis;
  float degrees;
  Quat start{1, 0, 0, 0};
};

struct ShakingNode : Tween::Motion {
  ShakingNode(Node& node, const ShakePath& path) : node(node), path(path) {}
  void Begin() override { start = node.LocalPosition(); }
  // The offset is zero at progress 0 and 1, so the last value is the start again.
  void Show(float progress) override { node.SetLocalPosition(start + path.At(progress)); }
  Node& node;
  ShakePath path;
  Vec3 start{0};
};

}  // namespace

Tween Tween::Turn(const Ref<Node>& node, Vec3 axis, float degrees, float seconds) {
  return node ? Start(node, seconds, Turning(*node, axis, degrees)) : Tween();
}

Tween Tween::Shake(const Ref<Node>& node, Vec3 strength, float seconds, Shaking how) {
  return node ? Start(node, seconds, ShakingNode(*node, ShakePath(strength, seconds, how))) : Tween();
}

}  // namespace Engine
