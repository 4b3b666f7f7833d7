#include "game/buildings/main_defender_tower.h"
