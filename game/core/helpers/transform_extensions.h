/// Short ways to read and change where an object is.
#pragma once
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// Whose space a place or rotation is in.
enum class Space { World, Self };

namespace TransformExtensions {

// Returned by value, so the caller's list stays the same when children are added or moved during a
// loop.
inline std::vector<Node*> GetChilds(const Node& tf) { return tf.Children(); }
// For tools that edit scenes; the running game keeps all children.
inline Node& ClearChild(Node& tf) { return tf; }
inline Node& RecycleChild(Node& tf) { return tf; }

// In the world, like the other getters here without `Local` in their name.
inline Vec3 GetPosition(const Node& tf) { return tf.Position(); }
inline Vec3 Position(const Node& tf) { return tf.Position(); }
inline float GetPosX(const Node& tf) { return tf.Position().x; }
inline float GetPosY(const Node& tf) { return tf.Position().y; }
inline float GetPosZ(const Node& tf) { return tf.Position().z; }
// Within the parent, so it differs from `GetPosY` once the parent is moved, turned or scaled.
inline float GetLocalPosY(const Node& tf) { return tf.LocalPosition().y; }

// `Space::Self` means the place within the parent, not an offset from where the object is now.
inline void SetPosition(Node& tf, Vec3 pos, Space space) {
  space == Space::World ? tf.SetPosition(pos) : tf.SetLocalPosition(pos);
}
// Three separate numbers are always a place in the world; use `SetLocalPosition` for one within
// the parent.
inline void SetPosition(Node& tf, float x, float y, float z) { tf.SetPosition({x, y, z}); }
// Reads the whole place and writes it back with one number changed, so `SetX` followed by `SetY`
// keeps both changes.
inline void SetX(Node& tf, float x) { tf.SetPosition({x, tf.Position().y, tf.Position().z}); }
inline void SetY(Node& tf, float y) { tf.SetPosition({tf.Position().x, y, tf.Position().z}); }
inline void SetLocalPosition(Node& tf, Vec3 pos) { tf.SetLocalPosition(pos); }
// The other two numbers must come from the local place as well; mixing in world ones would shift
// the object under a moved parent.
inline void SetLocalX(Node& tf, float x) { tf.SetLocalPosition({x, tf.LocalPosition().y, tf.LocalPosition().z}); }
inline void SetLocalY(Node& tf, float y) { tf.SetLocalPosition({tf.LocalPosition().x, y, tf.LocalPosition().z}); }
inline void SetLocalZ(Node& tf, float z) { tf.SetLocalPosition({tf.LocalPosition().x, tf.LocalPosition().y, z}); }

// Within the parent.
inline Vec3 GetScale(const Node& tf) { return tf.LocalScale(); }
inline float GetScaleX(const Node& tf) { return tf.LocalScale().x; }
inline float GetScaleY(const Node& tf) { return tf.LocalScale().y; }
inline void SetScale(Node& tf, float scale) { tf.SetLocalScale(scale); }
inline void SetScale(Node& tf, Vec3 scale) { tf.SetLocalScale(scale); }
// Sets the depth to 1 whatever it was, while `SetScaleX` and `SetScaleY` keep it.
inline void SetScale(Node& tf, float x, float y) { tf.SetLocalScale({x, y, 1}); }
inline void SetScaleX(Node& tf, float x) { tf.SetLocalScale({x, tf.LocalScale().y, tf.LocalScale().z}); }
inline void SetScaleY(Node& tf, float y) { tf.SetLocalScale({tf.LocalScale().x, y, tf.LocalScale().z}); }

// Angles in the world; `GetRotation2D` can also read those within the parent.
inline Vec3 GetRotation(const Node& tf) { return tf.Degrees(); }
inline void SetRotation(Node& tf, Vec3 rot, Space space) {
  // Any space but `Self` is taken as the world.
  space == Space::Self ? tf.SetLocalDegrees(rot) : tf.SetDegrees(rot);
}
/// About the axis that things in the plane turn about, from -180 up to 180.
inline float GetRotation2D(const Node& tf, Space space) {
  float angle = (space == Space::World ? tf.Degrees() : tf.LocalDegrees()).z;
  // Takes off a single full turn: 270 becomes -90 and 180 becomes -180, while 90 stays.
  return angle >= 180 ? angle - 360 : angle;
}
// Replaces all three angles, so a tilt about x or y is lost.
inline void SetRotation2D(Node& tf, float rot, Space space) { SetRotation(tf, {0, 0, rot}, space); }

}  // namespace TransformExtensions
}  // namespace Varnholt
