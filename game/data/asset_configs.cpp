#include "game/data/asset_configs.h"

#include "engine/scenes/node.h"
#include "game/data/profile_records.h"
