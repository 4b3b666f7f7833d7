#include "game/progression/carnival_tables.h"
