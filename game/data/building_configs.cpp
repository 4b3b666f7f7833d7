#include "game/data/building_configs.h"

#include "engine/scenes/node.h"
#include "game/combat/skill_effect.h"
#include "game/data/profile_records.h"
