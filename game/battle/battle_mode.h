/*
 * Names the kinds of battle, which key the mode's effects, parts and cameras.
 */
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(BattleMode, Campaign, Pvp, Defender, Tower, FarmResources, CHEAT)

}  // namespace Varnholt
