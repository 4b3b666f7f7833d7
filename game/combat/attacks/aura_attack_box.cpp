/*
 * Weights an area's damage by the monster type of the character it touches; a target that is no
 * character takes it in full.
 */
#include "game/combat/attacks/aura_attack_box.h"

#include "game/combat/character/base_character_controller.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

float AuraAttackBox::GetDamageMultiplier(IDamageable& dmgAble) const {
  auto* character = dmgAble.Transform()->Get<BaseCharacterController>();
  return character ? RoguelikeSystem::GetPercentRateDmgToMonster(character->GetMonsterType()) : 1;
}

}  // namespace Varnholt
