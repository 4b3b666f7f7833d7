#include "game/data/map_data.h"
