#include "game/progression/event/carnival_tables.h"
