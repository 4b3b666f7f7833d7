#include "game/pve/level_design.h"

#include "game/data/profile/profile_records.h"
