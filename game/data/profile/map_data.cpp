#include "game/data/profile/map_data.h"
