#include "game/pve/game_mode_data.h"

#include "game/data/profile_records.h"
