#include "game/map/themes/prop_config.h"
