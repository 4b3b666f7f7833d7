/// A monster off its feet: in a jump, or up in a castle.
#include "engine/base/log.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/movement/jump_controller.h"
#include "game/core/helpers/vn_utils.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/in_castle_component.h"
#include "game/monsters/skills/base_monster_attack_logic.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float groundBelowCastle = 20, groundAfterDash = 100;  // metres at most

bool BaseMonster::IsPlaced() const {
  return PlacesItself() || IsInCastle() || (jumpController && jumpController->IsUnderWay()) ||
         (currentState && currentState->PlacesMonster());
}

void BaseMonster::ReleaseMovement() {
  // Several things can hold a monster at once, and the controller stays off while another of those
  // asked about here still does: a thaw in mid-jump changes nothing. PlacesItself isn't among
  // them, so a kind that places itself has to switch the controller off again, as Vampire does in
  // OnFrame.
  if (isDead || IsFrozen() || IsInCastle() || (jumpController && jumpController->IsUnderWay())) return;
  characterMovementController->SetEnabledController(true);
}

void BaseMonster::StepOntoGround() { node->SetPosition(VNUtils::SampleNavMeshPosition(Position(), groundAfterDash)); }

// ---- jumps

void BaseMonster::Jump(Vec3 pos, bool isCallEndAtkAfterJump, std::function<void()> onJumpAttack) {
  if (!jumpController) jumpController = Get<JumpController>();
  if (!jumpController) return;
  LookAt(pos);
  isControlByBoss = isCallEndAtkAfterJump;
  jumpController->OnJumpAttack = std::move(onJumpAttack);
  // Cleared first, or a jump without isCallEndAtkAfterJump would still run the OnJumpDone of an
  // earlier one.
  jumpController->OnFinishJump = nullptr;
  if (isCallEndAtkAfterJump) jumpController->OnFinishJump = [this] { OnJumpDone(); };
  jumpController->StartJump(pos);
}

void BaseMonster::OnJumpDone() {
  // Immortality goes too, though Jump itself doesn't grant it, so it doesn't outlast such a jump.
  isControlByBoss = isImmortal = false;
  EndAttackNew();
}

void BaseMonster::JumpToGroupHero() {
  if (CharacterGroupController::instance) Jump(CharacterGroupController::instance->node->Position(), true);
}

// ---- castles

bool BaseMonster::IsInCastle() const { return inCastleComponent && inCastleComponent->isInCastle; }

void BaseMonster::SetInCastle(Vec3 pos, float bonusRange) {
  if (!inCastleComponent) return LogError(node->name + " can't stand in a castle: give it an InCastleComponent");
  if (IsDead()) return;
  // From here on ReleaseMovement does nothing, which keeps the controller off until DetactCastle.
  inCastleComponent->isInCastle = true;
  inCastleComponent->bonusRangeWhenStandOnCastle = bonusRange;
  characterMovementController->StopMove();
  characterMovementController->SetEnabledController(false);
  ToggleCollider(false);
  if (auto* logic = Get<BaseMonsterAttackLogic>()) logic->SetAttackCheckerInCastle();
  node->SetPosition(pos);
  ChangeState(idleState.Get());
}

void BaseMonster::DetactCastle() {
  if (!inCastleComponent || IsDead()) return;
  // The flag must fall before ReleaseMovement, which would otherwise return early, and the node is
  // on the ground before it may walk. A monster that wasn't up there keeps its place, but the
  // steps below still run for it: it loses its bonus range and goes idle.
  if (std::exchange(inCastleComponent->isInCastle, false))
    node->SetPosition(VNUtils::SampleNavMeshPosition(Position(), groundBelowCastle));
  inCastleComponent->bonusRangeWhenStandOnCastle = 0;
  ReleaseMovement();
  ToggleCollider(true);
  if (auto* logic = Get<BaseMonsterAttackLogic>()) logic->SetAttackCheckerDetactCastle();
  ChangeState(idleState.Get());
}

}  // namespace Varnholt
