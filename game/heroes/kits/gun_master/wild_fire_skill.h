#pragma once
#include "game/heroes/kits/gun_master/gun_master_skill.h"

namespace Varnholt {

class BezierAttackBox;

/// A volley of rockets, each on a crooked way of its own to somebody else.
class WildFireSkill : public GunMasterSkill {
public:
  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  /// The volley is fired all the same.
  void OnDeath() override {}
  void UnlockSignature(int bonusMinTarget, int bonusMaxTarget);

  /// As far apart as so many allow; fewer when there are not as many.
  std::vector<IDamageable*> GetListTargets(int num) const;
  /// Curves, one after the other, each with its control points.
  std::vector<std::vector<Vec3>> GenerateListMovePoints(Vec3 startPoint, Vec3 endPoint) const;

private:
  Routine Show() override;
  void SpawnRockets();
  void SpawnRocket(IDamageable* target);
  void OnLanded(Vec3 place);

  Ref<BezierAttackBox> rocketPrefab;
  Ref<Node> rocketParent;  // where they start
  Ref<Node> explosionVfx;
  float startTime = 0, endTime = 0;            // seconds: his wind-up, and from that to the volley
  int minNumVertexes = 0, maxNumVertexes = 0;  // places that each passes on its way
  float randomRadius = 0;                      // of those around the straight way
  float controlPointLength = 0;                // as a part of the way from one to the next
  float dmgRadius = 0;                         // metres
  int maxCountBulletMythic = 20;
  FIELDS(WildFireSkill, rocketPrefab, rocketParent, explosionVfx, startTime, endTime, minNumVertexes, maxNumVertexes,
         randomRadius, controlPointLength, dmgRadius, maxCountBulletMythic)

  int minNumTarget = 0, maxNumTarget = 0;
};

}  // namespace Varnholt
