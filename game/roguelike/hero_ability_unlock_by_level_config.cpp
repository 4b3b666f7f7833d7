#include "game/roguelike/hero_ability_unlock_by_level_config.h"
