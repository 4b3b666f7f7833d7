/*
 * Runs the leap in two stages. Charging fixes the landing point once, draws the circle there and
 * makes him immortal. Entering the skill hands the flight to the jump controller, whose two
 * callbacks bring control back: one deals the blow of the landing and makes him mortal again, the
 * other returns him to idle. PutAway undoes the same state when a leap is cut short.
 */
#include "game/bosses/skeleton_king/jump_attack.h"

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void JumpAttack::Configure(const Value& params) {
  Base4PhaseSkeletonKingMonsterSkill::Configure(params);
  dmgRate = SkillConfigExtensions::RateDmg(params);
  TakeChargeTime();
}

// With no heroes listed it falls back to the squad's position, so the controller's instance is
// used only when there is a centre to ask for.
Vec3 JumpAttack::HeroesCenter() const {
  return BattleController::ListHeroesAll().empty() ? SquadPosition()
                                                   : BattleController::instance->GetHeroesCenterPoint();
}

void JumpAttack::OnWake() {
  Base4PhaseSkeletonKingMonsterSkill::OnWake();
  jumpController = monster->Get<JumpController>();
}

void JumpAttack::OnFrame() {
  Base4PhaseSkeletonKingMonsterSkill::OnFrame();
  // Moves the marker alone. The target point and the circle stay where ChargingPhase put them, so
  // heroes who walk on can leave the blow behind.
  if (isTracking && warningVFX) warningVFX->SetPosition(HeroesCenter());
}

void JumpAttack::ChargingPhase() {
  LookAtPlayer();
  Base4PhaseSkeletonKingMonsterSkill::ChargingPhase();
  isTracking = monster->isImmortal = true;
  Show(warningVFX, true);
  SkeletonKing().PlayBattleJumpStart();
  targetPoint = jumpController->LandingFor(HeroesCenter());
  jumpController->ShowJumpAoeWarning(targetPoint);
  // The last argument spans crouch and flight together: 1 s of charging and 0.8 s in the air give
  // 1.8.
  aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(targetPoint, node->Rotation(), AOEIndicatorType::CIRCLE,
                                                             radius, 1, timeCharging + jumpController->TimeToLand());
}

void JumpAttack::EnterSkillPhase() {
  Base4PhaseSkeletonKingMonsterSkill::EnterSkillPhase();
  isTracking = false;
  Show(warningVFX, false);  // it would fly along with him
  monster->ToggleCollider(false);
  // Both callbacks are in place before StartJump, so neither can be missed however short the
  // flight is.
  jumpController->OnJumpAttack = [this] { CastAttack(); };
  jumpController->OnFinishJump = [this] { DoneJumpAttack(); };
  jumpController->StartJump(targetPoint);
}

void JumpAttack::BecomeMortal() {
  monster->ToggleCollider(true);
  monster->isImmortal = false;
}

// BecomeMortal comes first, so an exception further down can't leave him immortal. One thrown
// while a target is being hit is logged and ends the loop, so targets after it go unhurt.
void JumpAttack::CastAttack() try {
  BecomeMortal();
  RemoveIndicator();
  Show(landingVFX, true);
  ShakeCamera();
  const CharacterAttackLogic& logic = *monster->characterAttackLogic;
  for (Collider* near : OverlapSphere(node->Position(), radius, logic.targetLayerMask))
    if (near->node->tag == logic.targetTag) Crush(*near->node);
} catch (const std::exception& error) {
  LogError(std::string("JumpAttack exception: ") + error.what());
}

void JumpAttack::Crush(Node& target) {
  auto* unit = target.Get<IDamageable>();
  if (!unit) return;
  unit->CheckTakeDamage(monster->GetBasicDamage() * dmgRate, true, false, monster.Get());
  ShowImpactVFX(target.Position());
  // Damage reaches whatever is damageable, but stun and push are for heroes who survived it; the
  // test therefore comes after the damage.
  if (unit->GetUnitType() != UnitType::HERO || unit->IsDead()) return;
  if (auto* stunned = target.Get<IStunable>()) stunned->Stun(stunDuration);
  const Vec3 away = Normalized(Flat(target.Position() - node->Position()));
  if (auto* pushed = target.Get<IKnockbackable>())  // also the one on whom he has landed squarely
    pushed->ApplyKnockBack(away == Vec3(0) ? node->Forward() : away, knockbackDistance, knockbackTime);
}

void JumpAttack::DoneJumpAttack() {
  // Cleared at the end of the leap rather than at its start, because the animator picks the seated
  // or the battle pose by this flag.
  SkeletonKing().isSleeping = false;
  monster->characterAttackLogic->ToggleAttackChecker(true);
  ReturnIdleAfterSkill();
}

void JumpAttack::PutAway() {
  Base4PhaseSkeletonKingMonsterSkill::PutAway();
  isTracking = false;
  Show(warningVFX, false);
  // Out of use, the leap holds neither collider nor immortality and must leave both alone: a King
  // still seated on his throne has his collider off on purpose.
  if (!IsInUse()) return;
  jumpController->Abandon();
  monster->StepOntoGround();
  BecomeMortal();
}

}  // namespace Varnholt
