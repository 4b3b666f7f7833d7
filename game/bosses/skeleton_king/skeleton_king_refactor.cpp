/*
 * Handles the King's body from throne to death and times his ordinary blows. NormalAttack starts a
 * blow and schedules its trail, LogicOnAttackFrame opens the hit box and schedules its closing,
 * and EndAttackNew cancels what is still to come. The animator's attack index decides which box
 * and trail belong to the blow. A King on a throne starts seated, unable to move or be hit.
 */
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"

#include "engine/base/log.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/buildings/garrisons/throne.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float bladeCutsFor = 0.15f;  // seconds

SkeletonKingAnimatorController& SkeletonKingRefactor::AnimatorControl() const {
  return *Get<SkeletonKingAnimatorController>();
}

// ---- coming and going

void SkeletonKingRefactor::OnWake() {
  // Set ahead of the base call, so whatever reads the id while waking finds the King's.
  id = kingId;
  MeleeMonster::OnWake();
}

// Only a seated King calls Init on himself, and only where there is a battle controller.
void SkeletonKingRefactor::OnStart() {
  MeleeMonster::OnStart();
  if (!IsOnThrone()) return;
  AnimatorControl().SetTrigger("Sit");
  if (BattleController::instance)
    Init(true, GetBuildingLevel(), nullptr, nullptr, &BattleController::ListHeroesAll(), true, nullptr);
  // Until he leaps he neither steps down nor can be hit.
  characterMovementController->SetEnabledController(false);
  ToggleCollider(false);
}

// Looks at the direct parent alone; a King without a parent is on no throne.
bool SkeletonKingRefactor::IsOnThrone() const { return node->Parent() && node->Parent()->Get<Throne>(); }

int SkeletonKingRefactor::GetBuildingLevel() const {
  if (const Throne* throne = node->GetInParents<Throne>()) return throne->level;
  Log("Exception when get throne level");
  return 1;
}

void SkeletonKingRefactor::Init(bool isByThrone, int level, ISpawner* sender,
                                std::function<void(BaseMonster&)> onRemove, const Heroes* listHeroes,
                                bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  MeleeMonster::Init(isByThrone, level, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
  // Both boxes have to be assigned: they are used unchecked here and in HideAttackBox.
  for (const Ref<AttackBox>& box : {attack1Box, attack2Box}) {
    box->SetData(1, this, nullptr);
    box->SetImpactVFX(normalAtkImpactVFX, normalAtkImpactVFX);
  }
  if (BattleController::instance) BattleController::instance->AddUnitToList("KingThrone");
}

void SkeletonKingRefactor::Dead(DeathType deathType) {
  MeleeMonster::Dead(deathType);
  // He may die in the middle of a blow, and an open box would go on cutting.
  HideAttackBox();
}

// ---- the ordinary attack

void SkeletonKingRefactor::NormalAttack() {
  AnimatorControl().PlayIdleAnimation();
  MeleeMonster::NormalAttack();
  currentAttack = "nm";
  // A blow cancelled by a move, or made while no game is playing, gets neither sound nor trail.
  if (isCancelAllActionByMove || !BattleController::IsGamePlaying()) return;
  if (SoundManager::instance) SoundManager::instance->PlaySkeletonKingAttack();
  After("ShowTrailVFX", delayShowTrailVFX);
}

// Index 0 is the first blow; whatever else the animator reports counts as the second.
bool SkeletonKingRefactor::IsSecondBlow() const { return AnimatorControl().IndexAttackAnim() != 0; }

void SkeletonKingRefactor::ShowTrailVFX() {
  if (!IsAttackBrokenOff()) ShowAnew(*(IsSecondBlow() ? atk2TrailVFX : atk1TrailVFX));
}

void SkeletonKingRefactor::LogicOnAttackFrame() {
  if (isCancelAllActionByMove || IsAttackBrokenOff()) return;
  (IsSecondBlow() ? attack2Box : attack1Box)->node->SetActive(true);
  // The box cuts for 0.15 s, unless EndAttackNew or Dead closes it sooner.
  After("HideAttackBox", bladeCutsFor);
}

void SkeletonKingRefactor::HideAttackBox() {
  for (const Ref<AttackBox>& box : {attack1Box, attack2Box}) box->node->SetActive(false);
}

void SkeletonKingRefactor::EndAttackNew() {
  MeleeMonster::EndAttackNew();
  // Without these a blow that ended early could still open its box or show its trail afterwards.
  // The boxes are closed last, in case one is open already.
  CancelCalls("LogicOnAttackFrame");
  CancelCalls("ShowTrailVFX");
  HideAttackBox();
}

void SkeletonKingRefactor::LookAt(Vec3 targetPosition, bool canForceRotate) {
  if (canForceRotate || !IsBusy()) MeleeMonster::LookAt(targetPosition);
}

// ---- the poses of his skills

void SkeletonKingRefactor::PlayHeavyStrikeAnim() { AnimatorControl().SetTrigger("HeavyStrike"); }
void SkeletonKingRefactor::PlayHeavyStrikeEndAnim() { AnimatorControl().SetTrigger("HeavyStrikeEnd"); }
void SkeletonKingRefactor::PlayBattleJumpStart() { AnimatorControl().PlayJumpStart(); }

void SkeletonKingRefactor::HeavyStrikeAttack() {
  currentAttack = "hv";
  PlayHeavyStrikeEndAnim();
}

void SkeletonKingRefactor::FastHeavyStrikeAttack() {
  currentAttack = "fhv";
  AnimatorControl().SetTrigger("FastHeavyStrike");
}

}  // namespace Varnholt
