#pragma once
#include "engine/animation/animator.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "tests/combat/arena.h"

namespace Varnholt {

using Floats = std::vector<float>;

/// A hero as battles get him, with 1000 health and 100 damage, in the middle and looking along z.
template <class Kit>
class KitArena : public Arena {
public:
  Ref<Kit> hero;

  KitArena(std::string key, int id, int level) : key(std::move(key)), id(id) { hero = &NewHero(level); }

  Kit& NewHero(int level = 1) {
    auto& one = *Copy(GetAsset<Node>(key))->template Get<Kit>();
    CharacterAttackChecker& checker = *one.characterAttackLogic->attackChecker;
    checker.Init(8);
    one.characterStasController->generalConfig = stats;
    one.Init(id, level, GameLimitBreak::LB0, &checker, one.isNPC = true);
    one.ToggleAttackChecker(true);
    Frame();
    return one;
  }
  /// What monsters at these places lose by what he does, in the time that it takes.
  Floats Losses(const std::vector<Vec2>& places, const std::function<void()>& act, float seconds = 1) {
    std::vector<Ref<TestUnit>> monsters;
    for (Vec2 place : places) monsters.push_back(&Monster({place.x, 0, place.y}));
    Frame();
    act();
    Pass(seconds);
    Floats losses;
    for (const auto& monster : monsters) {
      losses.push_back(std::round(stats.hp - monster->Hp()));
      Destroy(monster->node);
    }
    return losses;
  }
  /// He decides for himself.
  void Fight(float seconds) {
    for (; seconds > 0; seconds -= Time::step) hero->UpdateWhenNotControl(false, 5), Frame();
  }
  void Hit(float damage, IDamageable* attacker = nullptr) { hero->CheckTakeDamage(damage, true, false, attacker); }

  float Hp() const { return hero->characterHeath->hp; }
  bool Shows(std::string_view path) const { return hero->node->FindChild(path)->ActiveSelf(); }
  std::string Plays() const { return hero->node->template GetInChildren<Animator>(true)->StateName(); }

private:
  std::string key;
  int id;
};

}  // namespace Varnholt
