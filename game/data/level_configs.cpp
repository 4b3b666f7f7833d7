#include "game/data/level_configs.h"

#include "engine/scenes/node.h"
#include "game/data/profile_records.h"
