#pragma once
#include "engine/animation/animator.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "tests/combat/arena.h"

namespace Varnholt {

/// Arthur as battles get him, with 1000 health and 100 damage, in the middle and looking along z.
class Lists : public Arena {
public:
  Ref<ArthurHero> arthur;

  explicit Lists(int level = 1) { arthur = &NewArthur(level); }

  ArthurHero& NewArthur(int level = 1) {
    auto& hero = *Copy(GetAsset<Node>("heroes/arthur/arthur_in_battle"))->Get<ArthurHero>();
    CharacterAttackChecker& checker = *hero.characterAttackLogic->attackChecker;
    checker.Init(8);
    hero.characterStasController->generalConfig = stats;
    hero.Init(1, level, GameLimitBreak::LB0, &checker, hero.isNPC = true);
    hero.ToggleAttackChecker(true);
    Frame();
    return hero;
  }
  /// What monsters at these places lose by what he does, in the time that it takes.
  std::vector<float> Losses(std::vector<Vec2> places, std::function<void()> act, float seconds = 1) {
    std::vector<Ref<TestUnit>> monsters;
    for (Vec2 place : places) monsters.push_back(&Monster({place.x, 0, place.y}));
    Frame();
    act();
    Pass(seconds);
    std::vector<float> losses;
    for (const auto& monster : monsters) {
      losses.push_back(std::round(stats.hp - monster->Hp()));
      Destroy(monster->node);
    }
    return losses;
  }
  /// He decides for himself.
  void Fight(float seconds) {
    for (; seconds > 0; seconds -= Time::step) arthur->UpdateWhenNotControl(false, 5), Frame();
  }
  void Hit(float damage, IDamageable* attacker = nullptr) { arthur->CheckTakeDamage(damage, true, false, attacker); }
  void BecomeGiant() { arthur->ultimateSkill->Unlock(), arthur->ManualUseUltiamte(), Pass(1.2f); }

  float Hp() const { return arthur->characterHeath->hp; }
  float Size() const { return arthur->node->FindChild("Model")->LocalScale().y; }
  bool Shows(std::string_view path) const { return arthur->node->FindChild(path)->ActiveSelf(); }
  std::string Plays() const { return arthur->node->GetInChildren<Animator>(true)->StateName(); }
};

using Floats = std::vector<float>;

}  // namespace Varnholt
