#include "game/core/cache_sprite_system.h"
