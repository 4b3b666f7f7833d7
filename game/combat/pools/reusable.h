/// Each life of a pooled monster or building begins as its first one did.
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A component with state that FIELDS doesn't name. That state stands in a struct of its own, a base of the component,
/// so that whatever joins it later is renewed with it:
///
///   struct RhinoLife { int charges = 0; };
///   class Rhino : public MeleeMonster, RhinoLife {
///     void ResetForReuse() override { MeleeMonster::ResetForReuse(), RhinoLife::operator=({}); }
class IReusable {
public:
  /// Its object is inactive.
  virtual void ResetForReuse() = 0;
};

/// Remembers the object it sits on, with all children, as it was when it had woken: what is active and enabled, tags,
/// layers, the children's places, and the FIELDS of colliders and of the game's components, except links. What a start
/// hook changes of these therefore lasts for the first life only: it belongs in the wake or enable hook.
class FreshState : public Component {
public:
  /// That of the object; remembered now, when it has none yet.
  static FreshState& Of(Node& copy);
  /// Also cancels all delayed calls, and tells every IReusable. For an inactive object, which stays so.
  void Restore();

private:
  struct OfNode {
    Ref<Node> node, parent;
    bool isActive;
    Tag tag;
    Layer layer;
    Vec3 position, scale;
    Quat rotation;
  };
  struct OfComponent {
    Ref<Component> component;
    bool isEnabled;
    IReusable* reusable;
    std::shared_ptr<Object> fields;  // a bare one of its class, or none
  };

  void Remember(Node& part);
  void Restore(const OfNode& was) const;

  FIELDS(FreshState)

  std::vector<OfNode> nodes;
  std::vector<OfComponent> components;
};

}  // namespace Varnholt
