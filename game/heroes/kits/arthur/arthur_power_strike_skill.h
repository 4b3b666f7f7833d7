/*
 * Declares a strike with two sets of reach and effect values, one for the ordinary level and one
 * for the mythic.
 */
#pragma once
#include "game/heroes/kits/arthur/arthur_skill.h"

namespace Varnholt {

/// A heavy blow at all who stand before Arthur.
class ArthurPowerStrikeSkill : public ArthurSkill {
public:
  void UseSkill() override;
  void ShowCastVfx() override;
  void DisableKnockBack() { DisableKnockback(); }

protected:
  // Decides as the base does, and logs the result.
  bool Roll() override;

private:
  Routine Show();

  // The offsets below are measured from this node's position.
  Ref<Node> powerStrikeTransform;
  // In metres.
  float powerStrikeRadius = 0, mythicPowerStrikeRadius = 0;
  float basePowerStrikeCastOffset = 0, mythicPowerStrikeCastOffset = 0;
  Ref<Node> mythicPowerStrikeVFX;
  FIELDS(ArthurPowerStrikeSkill, powerStrikeTransform, powerStrikeRadius, mythicPowerStrikeRadius,
         basePowerStrikeCastOffset, mythicPowerStrikeCastOffset, mythicPowerStrikeVFX)
};

}  // namespace Varnholt
