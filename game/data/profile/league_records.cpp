#include "game/data/profile/league_records.h"
