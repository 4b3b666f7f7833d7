#include "game/progression/adventure_log_data.h"

#include "game/data/profile_records.h"
