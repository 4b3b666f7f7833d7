#include "game/heroes/skills/hero_ability_configs.h"
