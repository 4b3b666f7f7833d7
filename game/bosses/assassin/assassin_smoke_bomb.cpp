/*
 * Plays the boss's bomb clip and, partway through, lays a cloud that gives him attack speed and
 * evasion while he stands in it. Throw() calls Place(), contacts with the boss switch the gains on
 * and off, and a timed AutoHide() ends the cloud. isOwnerInside records whether the gains are in
 * force, so they are given once and taken back once.
 */
#include "game/bosses/assassin/assassin_smoke_bomb.h"

#include "engine/physics/collider.h"
#include "game/bosses/assassin/assassin_boss.h"
#include "game/bosses/assassin/assassin_boss_animation_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

// ---- the smoke

void AssassinSmokeBombAttack::Place(AssassinBoss& boss, float scale, float seconds, float moreSpeed,
                                    float moreEvasion) {
  // Must come before the new amounts are stored: LoseOwner() takes back what was given by negating
  // the stored values. If 0.3 was given and 0.5 already stored, too much would be taken. It also
  // cancels the old timer, which would hide the new cloud early.
  AutoHide();
  bossOwner = &boss;
  buffAS = moreSpeed, buffEvasion = moreEvasion;
  node->SetParent(nullptr);
  node->SetPosition(boss.Position());
  node->SetLocalScale(Vec3(scale));
  node->SetActive(true);
  After("AutoHide", seconds);
}

void AssassinSmokeBombAttack::AutoHide() {
  CancelCalls();
  // Takes the gains back here without relying on a contact exit from the hidden node.
  LoseOwner();
  node->SetActive(false);
}

void AssassinSmokeBombAttack::OnContactEnter(Collider& other) {
  if (!bossOwner || other.node != bossOwner->node || std::exchange(isOwnerInside, true)) return;
  bossOwner->characterAttackLogic->SetBuffAtkSpeed(buffAS);
  bossOwner->SetBuffEvasion(buffEvasion);
}

void AssassinSmokeBombAttack::OnContactExit(Collider& other) {
  if (bossOwner && other.node == bossOwner->node) LoseOwner();
}

void AssassinSmokeBombAttack::LoseOwner() {
  if (!std::exchange(isOwnerInside, false) || !bossOwner) return;
  bossOwner->characterAttackLogic->SetBuffAtkSpeed(-buffAS);
  bossOwner->SetBuffEvasion(-buffEvasion);
}

// ---- the bomb

void AssassinSmokeBomb::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  // A missing "time" gives 15 seconds, not the field's own 5.
  timeActiveBomb = SkillConfigExtensions::Float(params, "time", 15);
  buffAsp = SkillConfigExtensions::Float(params, "buffAsp", 0.3f);
  buffEvasion = SkillConfigExtensions::Float(params, "buffEvasion", 0.5f);
}

void AssassinSmokeBomb::SetData(const SkillData& data) {
  BaseSimpleMonsterSkill::SetData(data);
  range = data.rangeAttack;
}

void AssassinSmokeBomb::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(Throw());
}

Routine AssassinSmokeBomb::Throw() {
  AssassinBoss& boss = static_cast<AssassinBoss&>(*monster);
  const float length = boss.AnimationController().PlayAttackSmokeBomb();
  co_await Seconds(frameAttack);
  smokeBombAttack->Place(boss, range, timeActiveBomb, buffAsp, buffEvasion);
  co_await Seconds(length - frameAttack);
  ReturnIdleAfterSkill();
}

void AssassinSmokeBomb::OnDestroy() {
  // Place() took the smoke out of its parent, so it has to be destroyed separately.
  if (smokeBombAttack) Destroy(smokeBombAttack->node);
}

}  // namespace Varnholt
