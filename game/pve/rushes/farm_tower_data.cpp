#include "game/pve/rushes/farm_tower_data.h"
