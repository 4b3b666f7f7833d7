#include "game/data/tables/level_configs.h"

#include "engine/scenes/node.h"
#include "game/data/profile/profile_records.h"
