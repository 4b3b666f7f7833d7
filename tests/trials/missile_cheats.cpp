/*
 * Lets the first hero launch projectiles, areas and shields from a page of buttons. A tap first
 * calls Aim, which picks the nearest monster and packs hero, target and direction into a Shot. The
 * launcher behind that button then copies or spawns its prefab from the Shot and sets it up.
 * Meteor and Rocket also hand over a callback that deals damage around the place of impact through
 * Blast.
 */
#include "tests/trials/missile_cheats.h"

#include "engine/physics/physics.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/combat/attacks/shield_box.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/combat/projectiles/chakram_controller.h"
#include "game/combat/projectiles/evil_spirits_attack.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/combat/projectiles/rain_particle_controller.h"
#include "game/combat/projectiles/stone_shards_attack.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

// How far Aim looks for monsters, and how far ahead of the hero a shot goes when it finds none.
constexpr float sight = 14, atNobody = 6;  // metres
constexpr float flightSpeed = 14, lobSpeed = 10, blastRadius = 2.5f, slowness = 0.3f;
constexpr Vec3 climb{0, 6, 0};  // of a rocket
constexpr float areaTime = 4, haltTime = 2, tickTime = 0.5f, tickRate = 0.25f;

// All that one launch needs, made anew for each tap. It lives only while the click is handled, so
// whatever acts later must copy what it needs out of it.
struct MissileCheats::Shot {
  BaseCharacterController& hero;
  BaseCharacterController* monster;  // none: it goes ahead, at nobody
  Vec3 from, to;                     // at the height of a chest, and on the ground
  Quat facing;

  /// A copy with the hero's plain damage.
  template <class Box>
  Box& Armed(const Ref<Node>& prefab) const {
    // The prefab must carry a Box on its root, as the result of Get is used unchecked.
    Box& box = *Copy(prefab, from, facing)->Get<Box>();
    box.SetData(1, &hero, nullptr);
    return box;
  }
  template <class T>
  T& AtTarget(const Ref<Node>& prefab) const {
    return *Copy(prefab, to, facing)->Get<T>();
  }
  // Sends off something that already has its damage set. The node of `thrown` must carry a
  // BoomerangController as well.
  void Throw(const Component& thrown, float stayDuration) const {
    // The skill counts its range in tiles, so the level distance in metres is divided by
    // TILE_TO_MET. The throw thus reaches as far as the target stands.
    SkillData skill{.projectileRange = glm::length(Flat(to - from)) / ConstValue::TILE_TO_MET,
                    .damageProjectileSpeed = flightSpeed};
    thrown.Get<BoomerangController>()->SetData(skill, hero.node, hero.characterAttackLogic->targetLayerMask, {},
                                               stayDuration);
  }
};

void MissileCheats::OnStart() {
  using Self = MissileCheats;
  // Pairs each button's text with the member function it launches, so a new missile needs one more
  // entry here.
  const std::pair<const char*, void (Self::*)(const Shot&)> all[] = {
      {"Arrow", &Self::Arrow},   {"Blade", &Self::Blade},   {"Chakram", &Self::Chakram}, {"Fire", &Self::Fire},
      {"Puddle", &Self::Puddle}, {"Spirit", &Self::Spirit}, {"Stone", &Self::Stone},     {"Meteor", &Self::Meteor},
      {"Rain", &Self::Rain},     {"Rocket", &Self::Rocket}, {"Shield", &Self::Shield}};
  for (auto [text, launch] : all)
    AddButton(text, [this, launch] {
      // Aiming happens at the tap and not when the button is made, so the target is the one
      // nearest now. Without a hero the tap does nothing.
      if (auto shot = Aim()) (this->*launch)(*shot);
    });
}

// Gives nothing if there is no first hero. Without a monster in sight it still gives a Shot, with
// `monster` null and the target six metres ahead.
std::optional<MissileCheats::Shot> MissileCheats::Aim() {
  const auto& heroes = BattleController::ListHeroesAll();
  if (heroes.empty() || !heroes[0]) return {};
  BaseHeroController& hero = *heroes[0];
  BaseCharacterController* nearest = nullptr;
  auto distance = [&](BaseCharacterController* to) { return glm::distance(hero.Position(), to->Position()); };
  // The layer mask limits the search to what the hero may attack, and colliders without a
  // character on them are passed over. Of two monsters equally near, the first found stays.
  for (Collider* near : OverlapSphere(hero.Position(), sight, hero.characterAttackLogic->targetLayerMask))
    if (auto* monster = near->Get<BaseCharacterController>())
      if (!nearest || distance(monster) < distance(nearest)) nearest = monster;
  Vec3 to = nearest ? nearest->Position() : hero.Position() + hero.node->Forward() * atNobody;
  // The direction is flattened so that a target higher or lower doesn't tilt the missile.
  return Shot{hero, nearest, hero.Position() + up, to, LookRotation(Flat(to - hero.Position()))};
}

// Hits whatever can take damage within 2.5 metres of the place. It runs after a flight, so the
// hero may be gone by then, and without one there is no damage to read.
static void Blast(const Ref<BaseCharacterController>& hero, Vec3 place) {
  if (!hero) return;
  for (Collider* near : OverlapSphere(place, blastRadius, hero->characterAttackLogic->targetLayerMask))
    if (auto* target = near->Get<IDamageable>())
      target->CheckTakeDamage(hero->GetBasicDamage(), true, false, hero.Get());
}

void MissileCheats::Arrow(const Shot& shot) {
  auto* prefab = arrow->Get<ArrowAttackBox>();
  // The pool has to know the prefab before it can spawn from it.
  PrefabPoolSpawner::instance->RegisterPrefab(prefab, 1);
  ArrowAttackBox& box = *PrefabPoolSpawner::instance->Spawn(prefab, shot.from, shot.facing);
  box.SetData(1, &shot.hero, nullptr);
  box.SetMove(flightSpeed);
  // The arrow may fly as far as Aim looks, so a target at the edge of sight is still within its
  // range.
  box.SetMaxDistanceMove(sight);
}

// Stays for no time at the far end, where the chakram halts for two seconds.
void MissileCheats::Blade(const Shot& shot) { shot.Throw(shot.Armed<AttackBox>(blade), 0); }

void MissileCheats::Chakram(const Shot& shot) {
  auto& thrown = *Copy(chakram, shot.from, shot.facing)->Get<ChakramController>();
  thrown.SetData(1, &shot.hero, impactVfx, tickTime, haltTime);
  shot.Throw(thrown, haltTime);
}

void MissileCheats::Fire(const Shot& shot) {
  shot.AtTarget<AreaAttackDmg>(fire).SetData(tickRate, &shot.hero, burnVfx, areaTime, tickTime, 1);
}

void MissileCheats::Puddle(const Shot& shot) {
  auto& poison = shot.AtTarget<PoisonPuddle>(puddle);
  poison.SetData(tickRate, &shot.hero, tickTime);
  poison.SetSlowDownSpeed(slowness);
  // SetData takes no duration here, so the puddle is removed from outside after four seconds.
  Destroy(poison.node, areaTime);
}

void MissileCheats::Spirit(const Shot& shot) {
  auto& box = shot.Armed<EvilSpiritsAttack>(spirit);
  box.SetDataEvilSpirits(slowness, areaTime, flightSpeed / 2);
  // The target lies on the ground and is raised by the same step as the start, so both ends are at
  // chest height.
  box.MoveBezier(shot.from, shot.to + up);
}

void MissileCheats::Stone(const Shot& shot) {
  shot.Armed<StoneShardsAttack>(stone).Init(shot.from, shot.to, lobSpeed, blastRadius);
}

void MissileCheats::Meteor(const Shot& shot) {
  // Copies the hero and the place, because the Shot is gone when the meteor lands.
  auto land = [hero = Ref(&shot.hero), place = shot.to] { Blast(hero, place); };
  shot.AtTarget<IceMeteorController>(meteor).SetData(shot.to, 2 * flightSpeed, land);
}

void MissileCheats::Rain(const Shot& shot) {
  shot.AtTarget<RainParticleController>(rain).SetOwner(&shot.hero, 1, tickRate, areaTime);
}

void MissileCheats::Rocket(const Shot& shot) {
  // Unlike the meteor's, this callback is told the place by the rocket.
  auto land = [hero = Ref(&shot.hero)](Vec3 place) { Blast(hero, place); };
  // Straight up by six metres, across to a point six metres above the target, then down onto it.
  std::vector<Vec3> path{shot.from, shot.from + climb, shot.to + climb, shot.to};
  shot.Armed<BezierAttackBox>(rocket).SetTarget(shot.monster, shot.to, 1, {path}, land);
}

void MissileCheats::Shield(const Shot& shot) {
  // Needs a real monster, and one that already carries a shield gets no second.
  if (!shot.monster || shot.monster->node->GetInChildren<ShieldBox>()) return;
  Copy(shield, shot.monster->node)->Get<ShieldBox>()->SetData(*shot.monster, blockVfx.Get());
  // The shield hangs on the monster's node, so it is taken off when the monster goes.
  shot.monster->AddDestroyListener(this, &MissileCheats::DropShield);
}

void MissileCheats::DropShield(IDamageable* bearer) {
  // Both the body and the shield may be gone already; then nothing is left to do.
  if (Node* body = bearer->Transform())
    if (auto* carried = body->GetInChildren<ShieldBox>(true)) Destroy(carried->node);
}

}  // namespace Varnholt
