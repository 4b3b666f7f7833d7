#include "game/pve/defender_data.h"

#include "game/data/profile_records.h"
