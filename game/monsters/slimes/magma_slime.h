#pragma once
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

class AreaAttackDmg;
class AuraSlimeBurn;

/// The line that a magma slime walks; each life begins without one.
struct MagmaPatrol {
  Vec3 startPos{0}, endPos{0};
  Vec3 direction{0};  // from the one to the other

protected:
  int dirMove = 0;     // 0 towards `startPos`, 1 towards `endPos`
  float timeMove = 0;  // seconds since its last fire
  RoutineHandle moveCoroutine;
};

/// Hunts nobody: it walks up and down a line, sets the ground on fire, and erupts when it is struck. Its children walk
/// beside that line.
class MagmaSlime : public BaseSlimeController, public MagmaPatrol {
public:
  /// On a line that is too short to walk it stands still.
  void SetPointMove(Vec3 start, Vec3 end);
  void Test() { SetPointMove(Position() + Vec3(0, 1, -5), Position() + Vec3(0, 1, 5)); }
  /// The eruption.
  void CastAttack();

  void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
            const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) override;
  void ResetForReuse() override { BaseSlimeController::ResetForReuse(), MagmaPatrol::operator=({}); }
  void ForceFollowCharacter() override {}
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  void OnStart() override;
  void OnFrame() override {}

protected:
  Task<> SpawnSlimesWhenDead() override;

private:
  Routine IeMove(Vec3 target);
  void Repath();
  void SpawnAreaAttackOnMove();
  void CheckActivePassiveEffect(IDamageable* attacker, bool applyKnockBack, float damage);

  float rateActiveAttack = 0.5f;  // chance of an eruption, at each hit
  Ref<Node> attackVFX;
  float aoeRadius = 1;
  Ref<AreaAttackDmg> fireDmg;
  Ref<Node> vfxImpactFire;
  float timeAttackArea = 4;      // seconds that the ground burns
  float passiveBurnRate = 0.3f;  // chance of the aura, at each hit
  Ref<AuraSlimeBurn> auraSlimeBurn;
  FIELDS(MagmaSlime, rateActiveAttack, attackVFX, aoeRadius, fireDmg, vfxImpactFire, timeAttackArea, passiveBurnRate,
         auraSlimeBurn)
  METHODS(MagmaSlime, Test)
};

}  // namespace Varnholt
