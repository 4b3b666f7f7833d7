#include "game/progression/daily_tables.h"
