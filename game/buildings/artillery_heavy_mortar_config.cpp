#include "game/buildings/artillery_heavy_mortar_config.h"
