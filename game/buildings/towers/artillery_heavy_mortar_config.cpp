#include "game/buildings/towers/artillery_heavy_mortar_config.h"
