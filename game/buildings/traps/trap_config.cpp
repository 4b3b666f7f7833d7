#include "game/buildings/traps/trap_config.h"
