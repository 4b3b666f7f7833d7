#include "game/battle/loot/resource_drop_rate_config.h"
