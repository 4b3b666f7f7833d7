#include "game/roguelike/cards/hero_ability_unlock_by_level_config.h"
