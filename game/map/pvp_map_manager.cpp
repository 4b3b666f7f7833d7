#include "game/map/pvp_map_manager.h"
