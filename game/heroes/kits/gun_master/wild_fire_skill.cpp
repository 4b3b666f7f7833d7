/*
 * Fires a volley of rockets at enemies around the hero. Show runs the animations and waits, then
 * SpawnRockets settles the number, lets GetListTargets pick victims and sends one rocket after the
 * other along curves from GenerateListMovePoints. Damage is dealt when a rocket reports its
 * landing to OnLanded, not when it is fired. SetData must come before UnlockSignature, because it
 * overwrites the target numbers to which the bonuses are added.
 */
#include "game/heroes/kits/gun_master/wild_fire_skill.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr const char *WILD_FIRE_START = "Wild Fire Start", *WILD_FIRE_SHOOT = "Wild Fire Shoot";
constexpr float leastHeight = 4;  // metres that its way rises

void WildFireSkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  GunMasterSkill::SetData(data, hero, atkType);
  minNumTarget = data.minTarget;
  maxNumTarget = data.maxTarget;
}

void WildFireSkill::UnlockSignature(int bonusMinTarget, int bonusMaxTarget) {
  minNumTarget += bonusMinTarget;
  maxNumTarget += bonusMaxTarget;
}

Routine WildFireSkill::Show() {
  BaseHeroController& hero = *baseHeroOwner;
  hero.SetIsAttacking(true);
  hero.PlaySkillAnim(WILD_FIRE_START);
  co_await Seconds(startTime);
  // Death during the wind-up suppresses just this animation; the waits and the rockets go on. With
  // a startTime of 0.5 and an endTime of 0.3, the rockets leave after 0.8 seconds and the skill is
  // done after 1.1.
  if (!hero.IsDead()) hero.PlaySkillAnim(WILD_FIRE_SHOOT);
  co_await Seconds(endTime);
  SpawnRockets();
  co_await Seconds(endTime);
  hero.EndAttackNew();
  if (onSkillDone) onSkillDone();
}

// ---- the volley

void WildFireSkill::SpawnRockets() {
  const int num = isUnlockedMythicLevel ? maxCountBulletMythic : engineRandom.Int(minNumTarget, maxNumTarget + 1);
  const std::vector<IDamageable*> targets = GetListTargets(num);
  // Rockets beyond the number of targets get none and come down at random: 20 rockets for 6
  // targets leave 14 of those.
  for (int i = 0; i < num; ++i) SpawnRocket(i < int(targets.size()) ? targets[i] : nullptr);
}

void WildFireSkill::SpawnRocket(IDamageable* target) {
  const Vec2 astray = engineRandom.InDisc() * skillData->ConvertRangeAttack();
  const Vec3 start = rocketParent->Position();
  // The offset is drawn in a flat disc, so its y goes into the world's z and the height stays that
  // of the hero.
  const Vec3 end = target ? target->Position() : baseHeroOwner->Position() + Vec3(astray.x, 0, astray.y);
  std::vector<std::vector<Vec3>> path = GenerateListMovePoints(start, end);
  // The flight time is shared out among the curves, so rockets with many bends take as long as
  // those with few: 1.5 seconds over 3 curves is 0.5 for each.
  const float secondsForEach = skillData->timeActiveSkill / float(path.size());

  BezierAttackBox* rocket = Copy(rocketPrefab, start, Quat(1, 0, 0, 0), EnvironmentRoot());
  rocket->SetData(skillData->rateDamage, baseHeroOwner.Get(), nullptr);
  rocket->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  // The rocket may outlast the skill, so the callback holds a Ref and tests it at the landing.
  rocket->SetTarget(target, end, secondsForEach, std::move(path), [skill = Ref(this)](Vec3 place) {
    if (skill) skill->OnLanded(place);
  });
}

void WildFireSkill::OnLanded(Vec3 place) {
  CamShakeManager::ShakeCamera(CamShakePower::MEDIUM);
  SphereCheck(place, dmgRadius);
  VFXPoolManager::SpawnVFXSafe(explosionVfx, place);
}

/// Passes over those who stand too near to a chosen one, and asks for less and less room until there are enough.
std::vector<IDamageable*> WildFireSkill::GetListTargets(int num) const {
  std::vector<IDamageable*> pool, chosen;
  for (Collider* body : OverlapSphere(node->Position(), skillData->ConvertRangeAttack(), LayerAttack()))
    if (auto* target = body->Get<IDamageable>(); target && !target->IsDead()) pool.push_back(target);

  // Were TILE_TO_MET 2, a start of 4 would try 4, 2 and 0, and at 0 nobody is too near; a start of
  // 5 would try 5, 3 and 1 and then stop, even if more targets were wanted.
  for (float room = skillData->ConvertDistanceBetweenTargets(); room >= 0 && !pool.empty();
       room -= ConstValue::TILE_TO_MET) {
    // Each pass draws from a copy. Somebody rejected leaves the copy but stays in pool for the
    // next, less strict pass; somebody chosen leaves both.
    std::vector<IDamageable*> candidates = pool;
    while (!candidates.empty()) {
      if (int(chosen.size()) >= num) return chosen;
      const auto drawn = candidates.begin() + engineRandom.Below(int(candidates.size()));
      IDamageable* candidate = *drawn;
      candidates.erase(drawn);
      if (std::ranges::any_of(chosen, [&](const IDamageable* one) {
            return glm::distance(one->Position(), candidate->Position()) < room;
          }))
        continue;
      std::erase(pool, candidate);
      chosen.push_back(candidate);
    }
  }
  return chosen;
}

// ---- their ways

std::vector<std::vector<Vec3>> WildFireSkill::GenerateListMovePoints(Vec3 startPoint, Vec3 endPoint) const {
  const int between = engineRandom.Int(minNumVertexes, maxNumVertexes + 1);
  std::vector<Vec3> places = {startPoint};
  for (int i = 1; i <= between; ++i) {
    auto aside = [&] { return engineRandom.Float(-randomRadius, randomRadius); };
    const float x = aside(), y = engineRandom.Float(0, randomRadius) + leastHeight, z = aside();
    // The places divide the straight way evenly before they are moved aside: with 2 between, they
    // start from 1/3 and 2/3 of it. leastHeight lifts them even when the random part of y is 0.
    places.push_back(startPoint + (endPoint - startPoint) * (float(i) / float(between + 1)) + Vec3(x, y, z));
  }
  places.push_back(endPoint);

  // The bends come from where the places lie on the map: no two volleys look the same.
  auto bend = [&](size_t toward, size_t from) {
    return Normalized(Normalized(places[toward]) - Normalized(places[from]));
  };
  std::vector<std::vector<Vec3>> curves;
  for (size_t j = 0; j + 1 < places.size(); ++j) {
    const float reach = glm::distance(places[j], places[j + 1]) * controlPointLength;
    std::vector<Vec3>& curve = curves.emplace_back(1, places[j]);
    // The control point after a place and the one before it lie in opposite directions from it, so
    // the way passes through without a kink. The two ends have no such neighbour: 4 places give
    // curves of 3, 4 and 3 points, and 2 places give a straight line.
    if (j > 0) curve.push_back(places[j] + reach * bend(j + 1, j - 1));
    if (j + 2 < places.size()) curve.push_back(places[j + 1] + reach * bend(j, j + 2));
    curve.push_back(places[j + 1]);
  }
  return curves;
}

}  // namespace Varnholt
