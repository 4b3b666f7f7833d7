#include "game/map/neutral_spawner.h"
