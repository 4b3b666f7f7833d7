#include "game/heroes/kits/arthur/arthur_holy_aura_skill_config.h"
