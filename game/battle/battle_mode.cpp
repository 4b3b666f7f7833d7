#include "game/battle/battle_mode.h"
