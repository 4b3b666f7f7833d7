#include "game/data/tables/asset_configs.h"

#include "engine/scenes/node.h"
#include "game/data/profile/profile_records.h"
