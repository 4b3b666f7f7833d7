/// The arena with the game's own layers, and a hero who has boxes to throw.
#pragma once
#include "engine/particles/particles.h"
#include "engine/scenes/layer_table.h"
#include "game/combat/attacks/attack_box.h"
#include "tests/combat/arena.h"

namespace Varnholt {

class BoxArena : public Arena {
public:
  Ref<TestUnit> hero;

  BoxArena() {
    GetAsset<LayerTable>("layers").OnLoaded();
    VFXPoolManager::instance->Register(&GetAsset<VFXPoolItemSO>("box_effects"));
    hero = &Hero();
  }

  /// A copy of a template of combat/; unless told otherwise at the hero's chest, looking ahead.
  template <class T>
  static T& Make(const std::string& name, Vec3 place = up) {
    return *Copy(Template(name), place, Quat(1, 0, 0, 0))->Get<T>();
  }
  static Node& Template(const std::string& name) { return GetAsset<Node>("combat/" + name); }

  /// A ball of the hero's side, armed with his plain damage.
  template <class Box>
  Box& Ball(Vec3 place, float radius, std::string_view fields = "{}") {
    Node& node = *NewNode("Box");
    node.SetLayer("HeroAttack");
    node.SetPosition(place);
    AddVolume(node, radius);
    Box& box = AddWith<Box>(node, fields);
    box.AttackBox::SetData(1, hero.Get(), nullptr);
    return box;
  }
  static SphereCollider& AddVolume(Node& node, float radius) {
    auto& volume = *node.Add<SphereCollider>();
    volume.SetTrigger(true);
    volume.SetRadius(radius);
    return volume;
  }

  /// Active copies of a template.
  static int Shown(const std::string& name) {
    return int(std::ranges::count_if(
        FindAll<Particles>(), [&](Particles* effect) { return effect->node->name.starts_with(Template(name).name); }));
  }
};

}  // namespace Varnholt
