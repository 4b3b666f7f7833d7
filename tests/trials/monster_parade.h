#pragma once
#include "engine/routines/task.h"
#include "game/monsters/base_monster.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Stands one monster of each kind on a child of its object, where they all do what a button says. Whoever has gone
/// back to its pool comes again.
class MonsterParade : public Component {
public:
  void Play(const std::string& clip);
  /// The shot of those who have one.
  void Attack();
  void Strike();
  void Hit();
  void Stun();
  void Kill(DeathType type);
  /// Assassins hide again.
  void Hide();

  void OnStart() override;
  void OnFrame() override;

private:
  Task<> Keep(std::string key, Ref<Node> stand);
  std::vector<BaseMonster*> Standing() const;

  std::vector<std::string> kinds;
  Ref<Label> count;
  FIELDS(MonsterParade, kinds, count)
  METHODS(MonsterParade, Play, Attack, Strike, Hit, Stun, Kill, Hide)
};

}  // namespace Varnholt
