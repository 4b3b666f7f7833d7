#include "game/roguelike/custom_resource_drop_rate.h"
