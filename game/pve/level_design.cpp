#include "game/pve/level_design.h"

#include "game/data/profile_records.h"
