#include "game/battle/battle_directional_light.h"
