/// A flat field with a battle under way, and units that are put together in code.
#pragma once
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/attacks/shield_box.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/combat/movement/path_finding_manager.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

namespace Varnholt {

/// Does nothing by itself; strikes hand to hand when told to, can be pushed, and dies when its health says so.
class TestUnit : public BaseCharacterController, public IKnockbackable {
public:
  using BaseCharacterController::sproutFx;
  // Can be set by a test that needs a unit of a higher rank.
  MonsterType rank = MonsterType::Creep;
  // In the order in which they came, so a death that is told twice shows as two entries.
  std::vector<DeathType> deathsTold;
  int hitsFelt = 0, hides = 0;
  bool hovers = false;
  const IDamageable* struck = nullptr;  // by its last ordinary blow

  float Hp() const { return characterHeath->hp; }
  // Returned by reference, so a test can change one unit's numbers while it is in play.
  CharacterStasConfig& Stats() { return characterStasController->generalConfig; }
  MonsterType GetMonsterType() const override { return rank; }
  // While it hovers, ground attacks can't reach it; the other types still do.
  bool CanBeAttacked(AttackType type) const override { return !hovers || type != AttackType::Ground; }
  void ApplyKnockBack(Vec3 direction, float dist, float duration, std::function<void()> onComplete) override {
    characterMovementController->Slip(direction, dist, duration, std::move(onComplete));
  }
  // Just notes the target; it adds no effect of its own to the blow.
  void CastNormalAttackEffect(IDamageable* target, Quat) override { struck = target; }
  void Vanish(IDamageable*) { Destroy(node); }
  // The base class revives it first, so listeners meet a unit that is already alive.
  void Revival(float percent) override {
    BaseCharacterController::Revival(percent);
    listeners.onRevival(this);
  }

private:
  // The blow falls after the wind-up, by a delayed call to the method named here.
  void ProcessLogicNormalAttack() override { After("LogicOnAttackFrame", characterAttackLogic->timeAttackFrame); }
  // Strikes and then ends the attack in the same step, as there is no animation to wait for.
  void LogicOnAttackFrame() override { characterAttackLogic->CastNormalAttack(), EndAttackNew(); }
  void GetStopHit(IDamageable*, bool) override { ++hitsFelt; }
  // Notes the death before passing it on to `Dead`, so the record is there even if the unit is
  // gone afterwards.
  void OnPlayerDie(DeathType deathType) override { deathsTold.push_back(deathType), Dead(deathType); }
  void HideOnDead() override { ++hides; }
  FIELDS(TestUnit)
};

// Can be given to `Assemble` as its `Logic`, to count how often a bearer is told of a last hit.
class KillCounter : public CharacterAttackLogic {
public:
  int kills = 0;
  void CallLastHitEffect(Vec3, bool) override { ++kills; }
  FIELDS(KillCounter)
};

// The constructor sets up what units look for: a battle in play, path finding, and pools for
// effects and projectiles. `Hero` and `Monster` then give units that are ready to act, while
// `Assemble` is for tests that need other classes and finish the unit themselves.
class Arena : public TestLoop {
public:
  /// Of every unit: it reaches 2 m, notices within 6 m, and nothing about its hits is left to chance.
  CharacterStasConfig stats{.hp = 1000,
                            .dmg = 100,
                            .asp = 1,
                            .range = 1,
                            .detechRange = 3,
                            .spd = 4,
                            .critDmg = 2,
                            .attackProjectileSpeed = 10};
  Ref<BattleController> battle;

  Arena() {
    // The same random numbers in each run, so results can be compared exactly.
    SeedRandom(1);
    battle = NewNode("Battle")->Add<BattleController>();
    battle->battleState = BattleState::PLAYING;
    AddWith<PathFindingManager>(*battle->node, R"({"maxNumAgent": 20, "dictDelayTime": {"Low": 0.2, "Medium": 0.1}})");
    NewNode("Effects")->Add<VFXPoolManager>();
    NewNode("Projectiles")->Add<PrefabPoolSpawner>();
    ground = NewNode("Ground");
    ground->tag = "Ground";
    ground->SetLayer("Ground");
    AddWith<BoxCollider>(*ground, "{}").SetSize({40, 1, 40});
    // The box is 1 m thick, so lowering its centre by half a metre puts the surface at y = 0.
    ground->SetPosition({0, -0.5f, 0});
  }
  /// For tests in which somebody walks or is pushed.
  void BuildGround() { ground->Add<NavSurface>()->Build(); }

  // The health class can be replaced, for tests of special kinds of health.
  template <class Health = HealthComponent>
  TestUnit& Hero(Vec3 place = Vec3(0)) {
    return Loaded(Assemble<TestUnit, HeroStasController, Health>(UnitType::HERO, place));
  }
  /// It looks towards -z, at a hero who stands in the middle and looks at it.
  TestUnit& Monster(Vec3 place = {0, 0, 1.5f}) {
    return Loaded(Assemble<TestUnit, MonsterStasController>(UnitType::MONSTER, place));
  }

  /// With all its parts, still inactive, and without stats. Its body is 1 m wide and 2 m high.
  template <class Character, class Stats, class Health = HealthComponent, class Logic = CharacterAttackLogic>
  Character& Assemble(UnitType type, Vec3 place) {
    const bool isHero = type == UnitType::HERO;
    const char *own = isHero ? "Player" : "Enemy", *other = isHero ? "Enemy" : "Player";
    Node& node = *NewNode(isHero ? "Hero" : "Monster");
    // Kept off while it is put together, so that no part starts before the others are there and
    // wired.
    node.SetActive(false);
    node.tag = own;
    node.SetLayer(own);
    // Heroes look along +z and monsters along -z, so the two face each other at their default
    // places.
    node.SetPlace(place, LookRotation(isHero ? forward : -forward));
    auto& character = *node.Add<Character>();
    character.type = type;
    character.id = isHero ? 1 : 4;
    // Raises the capsule by 1 m, half its height, so the node's origin is at the feet.
    node.Add<CapsuleCollider>()->SetCenter(up);
    node.Add<Stats>();
    node.Add<NavAgent>();
    auto* mover = node.Add<CharacterMovementByNavMeshController>();
    mover->config = NewAsset<MovementConfig>();
    mover->config->rotateSpeed = 20;
    node.Add<CharacterVisual>();
    NewNode("Health", &node)->Add<Health>();

    // The sensing sphere is a child with a layer of its own, so what it touches is kept apart from
    // hits on the body.
    Node& sphere = *NewNode("Checker", &node);
    sphere.SetLayer("Sense");
    auto* trigger = sphere.Add<SphereCollider>();
    // It reports who enters and pushes nobody.
    trigger->SetTrigger(true);
    trigger->SetRadius(1);
    CharacterAttackLogic& logic = *node.Add<Logic>();
    logic.attackChecker = sphere.Add<CharacterAttackChecker>();
    // The checker and the logic must look for the same side; with different tags, one would notice
    // units that the other doesn't strike.
    logic.attackChecker->targetTag = logic.targetTag = other;
    logic.attackChecker->isHeroAttackChecker = isHero;
    logic.targetLayerMask = {other};
    return character;
  }

  /// A board of 2 by 2 m, 0.7 m in front of its bearer.
  ShieldBox& GiveShield(BaseCharacterController& bearer, Node* impactVfx = nullptr) {
    Node& board = *NewNode("Shield", bearer.node);
    board.tag = "Shield";
    // On the bearer's layer, so attacks that look for the bearer's side find the board too.
    board.SetLayer(bearer.node->GetLayer());
    // With its centre 1 m up and a height of 2 m it covers the body from the feet to the top, and
    // at 0.7 m it stands clear of the capsule's radius of 0.5 m.
    board.SetLocalPosition({0, 1, 0.7f});
    auto* volume = board.Add<BoxCollider>();
    volume->SetSize({2, 2, 0.1f});
    volume->SetTrigger(true);
    auto& shield = *board.Add<ShieldBox>();
    shield.SetData(bearer, impactVfx);
    return shield;
  }

private:
  // The order matters: the node is switched on first, so its parts are running when they get their
  // stats, and the checker comes last.
  TestUnit& Loaded(TestUnit& unit) {
    unit.node->SetActive(true);
    // Units share the arena's `stats`, so a test that wants other numbers from the start sets them
    // before it makes the unit.
    unit.LoadCharacterStats(1, GameLimitBreak::LB0, &stats);
    // The checker takes metres: the stat of 3 is converted to the 6 m within which a unit notices
    // others.
    unit.characterAttackLogic->attackChecker->Init(stats.ConvertDetechRange());
    return unit;
  }

  Ref<Node> ground;
};

}  // namespace Varnholt
