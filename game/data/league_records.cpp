#include "game/data/league_records.h"
