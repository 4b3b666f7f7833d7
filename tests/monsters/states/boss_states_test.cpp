/*
 * Checks the states particular to bosses: entrance, rage, delayed death, retreat, the rhino's turn
 * and the assassin's dashes. Promote rebuilds the shared soldier template as a TrialBoss with
 * BossClips, whose fixed clip lengths make the timings predictable, so it has to run before the
 * soldier is spawned. TrialBoss counts its blows and follow-ups instead of carrying them out, and
 * a case reads those counters. BossFight adds a squad of passive heroes where a state needs a
 * squad rather than single units.
 */
#include "game/monsters/states/boss_states.h"
#include "game/bosses/assassin/assassin_boss.h"
#include "game/bosses/assassin/assassin_boss_animation_controller.h"
#include "game/data/saves/core_data.h"
#include "game/monsters/animation/rhino_instanced_animation_controller.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/dash_state.h"
#include "game/monsters/states/rhino_attack_state.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {
/// Its entrance and its rage have lengths; it dashes as soldiers flinch, for 0.32 s.
class BossClips : public AssassinBossAnimationController, public IRhinoAnimation {
  // These lengths are what the cases below measure: 1.5 s of entrance, 0.8 s of rage, and 0.4 s
  // and 0.3 s around a rhino's turn.
  float PlayIntroAnimation() override { return 1.5f; }
  float PlayRage() override { return 0.8f; }
  void PlayChargeStart() override {}
  void PlayChargeGore() override {}
  float PlayChargeEnd() override { return 0; }
  float PlayRotateStart() override { return 0.4f; }
  float PlayRotateEnd() override { return 0.3f; }
  FIELDS(BossClips)
};

// An assassin boss under the control of the test: it has a skill ready exactly when hasSkill says
// so, and its attacks and follow-ups only raise counters.
class TrialBoss : public AssassinBoss {
public:
  Ref<RetreatState> retreatState;
  bool hasSkill = true, putsOffDeath = false;
  int blows = 0, followUps = 0;

  // The kind of dash is set before the state is entered, so the state finds it from its first
  // step.
  void Dash(DashingState how) { dashingState = how, ChangeState(dashState.Get()); }
  bool IsDashing() const { return CurrentState() == dashState.Get(); }
  void Dead(DeathType deathType) override {
    // Swallows one call and clears the flag in the same step, so the next call goes through to the
    // real death.
    if (!std::exchange(putsOffDeath, false)) AssassinBoss::Dead(deathType);
  }

private:
  void InitState() override { AssassinBoss::InitState(), Adopt(retreatState); }
  bool HasSkillReady() override { return hasSkill; }
  void Attack() override { ++blows; }
  void UseSkillAfterDashAway() override { ++followUps; }
  FIELDS(TrialBoss, retreatState)
};

// Fills a new state from JSON by the names of its fields; the default of "{}" names none.
template <class State>
State* NewState(std::string_view fields = "{}") {
  State* state = NewAsset<State>();
  FromValue(TypeOf<State>(), state, ParseJson(fields));
  return state;
}

/// Soldiers are bosses from now on.
TrialBoss& Promote() {
  Node& model = GetAsset<Node>(soldier);
  BaseMonster& plain = *model.Get<BaseMonster>();
  TrialBoss& boss = *model.Add<TrialBoss>();
  // Takes over the soldier's fields while the old component still exists. The states are assigned
  // afterwards, since this copy would overwrite them.
  Copy(TypeOf<BaseMonster>(), static_cast<BaseMonster*>(&boss), &plain);
  Destroy(&plain);
  boss.introState = NewState<IntroState>();
  boss.rageState = NewState<RageState>();
  boss.retreatState = NewState<RetreatState>();
  boss.dashState = NewState<DashState>(R"({"speed": 10, "distanceTolerance": 0.5, "maxStacks": 3})");
  auto* clips = model.Add<BossClips>();
  FromValue(TypeOf<BossClips>(), clips, ParseJson(R"({"animDashStart": "Hit", "animDashEnd": "Hit"})"));
  model.Get<CharacterVisual>()->animatorControl = clips;
  return boss;
}

/// Its heroes stand where they are put, and do nothing.
struct BossFight : TestSquad {
  // Takes one or two places; the squad entered has no third member. Promote comes before
  // PlaceMonster, which makes the cast of the spawned soldier to TrialBoss valid.
  TrialBoss& Begin(Vec3 place, std::initializer_list<Vec3> heroes) {
    heroes.size() == 1 ? Enter({1}) : Enter({1, 2});
    squad->SetEnabled(false);
    int index = 0;
    for (Vec3 at : heroes) {
      TestHero& hero = Member(index++);
      // Everything but the colliders is switched off, so the heroes neither move nor fight but
      // still have a body in the field.
      for (Component* part : hero.node->Components())
        if (!dynamic_cast<Collider*>(part)) part->SetEnabled(false);
      hero.node->SetPosition(at);
    }
    Promote();
    return static_cast<TrialBoss&>(PlaceMonster(*this, soldier, place));
  }
};

// Tries both a hit and a freeze and demands that they agree: either both take hold or neither
// does. On a boss that can be touched this costs a hit point and leaves a short freeze.
bool IsUntouchable(BaseMonster& boss) {
  const float hp = boss.characterHeath->hp;
  boss.GetHit(1, false, false, nullptr, false);
  boss.freezeComponent->Freeze(0.01f);
  const bool wasFrozen = boss.freezeComponent->IsFrozen();
  CHECK(wasFrozen == (boss.characterHeath->hp < hp));
  return !wasFrozen;
}
}  // namespace

TEST_CASE("nothing touches a boss during its entrance, which lasts a second longer where it is filmed") {
  struct Case {
    BattleMode mode;
    bool isShown;
    float seconds;
  };
  // The entrance clip lasts 1.5 s. Only a campaign with the intro shown adds a second, which gives
  // 2.5 s; turning off the setting or fighting in Pvp leaves 1.5 s.
  for (Case it :
       {Case{BattleMode::Campaign, true, 2.5f}, {BattleMode::Campaign, false, 1.5f}, {BattleMode::Pvp, true, 1.5f}}) {
    DataFolder folder;
    MonsterArena arena;
    arena.battle->battleMode = it.mode;
    NewNode("Data")->Add<CoreData>()->globalData.isShowBossIntro = it.isShown;
    Promote();
    BaseMonster& boss = arena.Spawn(soldier, Vec3(0));
    const auto isOver = [&] { return boss.CurrentState() == boss.idleState.Get(); };
    boss.ChangeState(boss.introState.Get());
    // Holds the entrance: after 4 s, longer than any of the cases, it must still go on. The time
    // measured after the start is the full length again, so the wait isn't deducted.
    boss.introState->StopPlayIntroAnim();
    CHECK(!arena.Within(4, isOver));
    CHECK(IsUntouchable(boss));
    boss.introState->StartPlayIntroAnim();
    CHECK(TimeUntil(arena, isOver) == About(it.seconds));
    CHECK(!IsUntouchable(boss));

    // The same body enters again, and nothing of the earlier hold or its timing may carry over.
    arena.NextLife(boss, Vec3(0));
    boss.ChangeState(boss.introState.Get());
    CHECK(TimeUntil(arena, isOver) == About(it.seconds));
  }
}

TEST_CASE("nothing touches a boss while it rages") {
  MonsterArena arena;
  Promote();
  BaseMonster& boss = arena.Spawn(soldier, Vec3(0));
  boss.ChangeState(boss.rageState.Get());
  CHECK(IsUntouchable(boss));
  CHECK(TimeUntil(arena, [&] { return boss.CurrentState() == boss.idleState.Get(); }) == About(0.8));
  CHECK(!IsUntouchable(boss));
}

TEST_CASE("neither the hit that enrages a boss nor its own start cuts into its clip") {
  MonsterArena arena;
  Node& model = GetAsset<Node>(soldier);
  // Uses the plain soldier instead of Promote, so its own animation controller plays the rage. The
  // clip "Hack" differs from the one for a flinch, which would show if the hit cut in.
  model.Get<BaseMonster>()->rageState = NewState<RageState>();
  FromValue(TypeOf<InstancedAnimationController>(), model.Get<InstancedAnimationController>(),
            Value::Table{{"rageClip", "Hack"}});
  TestUnit& hero = arena.Hero();
  BaseMonster& boss = arena.Spawn(soldier, {0, 0, 8});
  // Accepts any arguments, so it can be called directly and can also serve as the listener for
  // hits.
  const auto enrage = [&](auto...) { boss.ChangeState(boss.rageState.Get()); };
  const auto hitLater = [&] { arena.Pass(0.3f), boss.CheckTakeDamage(1, true, false, &hero); };
  SUBCASE("at its start") { enrage(); }
  SUBCASE("told of the hit before it reacts") { boss.characterHeath->onPlayerGetHit.Add(&boss, enrage), hitLater(); }
  // Two frames pass before the listener is added, so here it comes after the monster's own
  // reaction; in the branch above it is added straight after the spawn.
  SUBCASE("told afterwards") { arena.Frame(2), boss.characterHeath->onPlayerGetHit.Add(&boss, enrage), hitLater(); }
  arena.Pass(0.5f);
  CHECK(boss.CurrentState() == boss.rageState.Get());
  CHECK(FigureOf(boss).CurrentClip() == "Hack");
}

TEST_CASE("a death that was put off comes after five seconds") {
  MonsterArena arena;
  Promote();
  auto& boss = static_cast<TrialBoss&>(arena.Spawn(soldier, Vec3(0)));
  boss.putsOffDeath = true;
  boss.ChangeToDead(DeathType::Critical);
  // IsDead() already holds while the field isDead doesn't: the first call to Dead was swallowed,
  // and the second one five seconds later has to finish the job.
  CHECK((boss.IsDead() && !boss.isDead));
  CHECK(TimeUntil(arena, [&] { return boss.isDead; }) == About(5));
}

TEST_CASE("a boss without a skill keeps away from the squad") {
  BossFight fight;
  TrialBoss& boss = fight.Begin({0, 0, 2}, {Vec3(0)});
  boss.hasSkill = false;
  boss.ChangeState(boss.retreatState.Get());
  REQUIRE(fight.Within(4, [&] { return glm::length(boss.Position()) > 11.8f; }));
  // It has backed away on its own side and not run through the hero at the origin to get its
  // distance.
  CHECK(boss.Position().z > -0.1f);
  SUBCASE("until it has one") {
    boss.hasSkill = true;
    boss.CurrentState()->Tick();
    CHECK(boss.IsInAttackState());
  }
  SUBCASE("and stands still when nobody lives") {
    fight.Member(0).Dead();
    // Set by hand after the death, so the battle still counts as running although no hero lives.
    fight.battle->battleState = BattleState::PLAYING;
    boss.retreatState->Enter();
    const Vec3 place = boss.Position();
    fight.Pass(0.5f);
    CHECK(boss.Position() == place);
  }
}

TEST_CASE("a rhino wheels about its pivot before it strikes") {
  MonsterArena arena;
  Promote().attackState = NewState<RhinoAttackState>(R"({"rotateSpeed": 2, "minAngleRotate": 5})");
  auto& rhino = static_cast<TrialBoss&>(arena.Spawn(soldier, Vec3(0)));
  Node* pivot = rhino.node;
  float side = 1;
  SUBCASE("without one") {}
  SUBCASE("to the other side") { side = -1; }
  SUBCASE("its hind legs") {
    (pivot = NewNode("Pivot", rhino.node))->SetLocalPosition({0, 0, -0.5f});
    static_cast<RhinoAttackState&>(*rhino.attackState).SetRotatePoint(pivot);
  }
  const Vec3 center = pivot->Position();
  rhino.ForceAddTarget(&arena.Hero(center + right * side * 1.8f));
  rhino.ChangeState(rhino.attackState.Get());
  // The target stands 90 degrees to the side, and turning stops within 5, which leaves 85 degrees
  // at 2 radians per second, or 0.74 s. With 0.4 s before and 0.3 s after, the blow comes at about
  // 1.44 s.
  CHECK(TimeUntil(arena, [&] { return rhino.blows > 0; }) == Approx(0.4 + 85 * toRadians / 2 + 0.3).epsilon(0.04));
  CHECK(DegreesBetween(rhino.node->Forward(), right * side) < 5);
  CHECK(IsNear(pivot->Position(), center, 0.01f));
}

TEST_CASE("the assassin boss dashes away from the squad, between the outermost heroes") {
  struct Case {
    Vec3 one, other, end;
  };
  // Fleeing from the first pair means directions (1, 0, 0) and (0, 0, 1), however far each hero
  // is. Halfway between them, 6 metres give 6 / 1.414 = 4.243 on each axis. Two heroes on opposite
  // sides cancel out, and the boss stays where it is.
  for (auto [one, other, end] :
       {Case{{-3, 0, 0}, {0, 0, -5}, Vec3(1, 0, 1) * 4.243f}, {{-3, 0, 0}, {3, 0, 0}, Vec3(0)}}) {
    BossFight fight;
    TrialBoss& boss = fight.Begin(Vec3(0), {one, other});
    int ends = 0;
    boss.dashState->SetData(6, [&] { ++ends; });
    boss.ForceAddTarget(&fight.Member(0));
    boss.Dash(DashingState::AWAY_FROM_TARGET);
    boss.CheckTakeDamage(1, true, false, &fight.Member(0));  // which doesn't stop it
    REQUIRE(fight.Within(1, [&] { return !boss.IsDashing(); }));
    CHECK(IsNear(boss.Position(), end));
    // The state is left first; the follow-up waits for the closing clip.
    CHECK(TimeUntil(fight, [&] { return boss.followUps == 1; }) == About(0.32));
    CHECK((ends == 1 && boss.dashingState == DashingState::NONE));
  }
}

TEST_CASE("a dash always ends") {
  BossFight fight;
  TrialBoss& boss = fight.Begin({0, 0, 17}, {{0, 0, 14}});
  // From 17, a dash of 9 would end at 26, beyond the ground. Each branch takes away something the
  // dash might wait for: room, an enemy, or free movement.
  boss.dashState->SetData(9, {});
  SUBCASE("at the edge of the ground") {}
  SUBCASE("with nobody to flee from") {
    fight.Member(0).Dead();
    fight.battle->battleState = BattleState::PLAYING;
  }
  SUBCASE("in ice") { boss.freezeComponent->Freeze(0.1f); }
  boss.Dash(DashingState::AWAY_FROM_TARGET);
  REQUIRE(fight.Within(1, [&] { return !boss.IsDashing(); }));
  CHECK(boss.dashingState == DashingState::NONE);
}

TEST_CASE("the assassin boss darts at its target, three times at most") {
  MonsterArena arena;
  Promote();
  TestUnit& hero = arena.Hero({0, 0, -15});
  auto& boss = static_cast<TrialBoss&>(arena.Spawn(soldier, {0, 0, 2}));
  boss.hasSkill = false;  // so only a dash ends in a blow
  boss.ForceAddTarget(&hero);
  boss.Dash(DashingState::TOWARDS_TARGET);
  SUBCASE("and strikes one who stands") {
    REQUIRE(arena.Within(3, [&] { return boss.blows == 1; }));
    CHECK(glm::distance(boss.Position(), hero.Position()) < 2);
  }
  SUBCASE("and gives up on one who is gone each time") {
    int escapes = 0;
    REQUIRE(arena.Within(15, [&] {
      // Runs at each look of Within. The hero jumps to the mirrored place, from -15 to 15, which
      // is far out of reach again, so each dash counts as one escape until the third ends it.
      if (glm::distance(boss.Position(), hero.Position()) < 5) ++escapes, hero.node->SetPosition(-hero.Position());
      return !boss.IsDashing();
    }));
    arena.Pass(0.5f);
    CHECK((escapes == 3 && boss.blows == 0));
  }
}

TEST_CASE("a crowd doesn't bend a dash") {
  MonsterArena arena;
  Promote();
  TestUnit& hero = arena.Hero({0, 0, -15});
  auto& boss = static_cast<TrialBoss&>(arena.Spawn(soldier, {0, 0, 2}));
  for (int i = 0; i < 4; ++i) arena.Spawn(soldier, {0.2f, 0, 2 - 0.1f * float(i)});
  boss.ForceAddTarget(&hero);
  boss.Dash(DashingState::TOWARDS_TARGET);
  // Short enough that the boss is still in its opening clip. It has to stand exactly where it was,
  // although four soldiers crowd it from the side.
  arena.Pass(0.18f);
  CHECK(boss.Position() == Vec3(0, 0, 2));
}
