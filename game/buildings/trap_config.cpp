#include "game/buildings/trap_config.h"
