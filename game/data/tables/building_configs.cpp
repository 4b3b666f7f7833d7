#include "game/data/tables/building_configs.h"

#include "engine/scenes/node.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/data/profile/profile_records.h"
