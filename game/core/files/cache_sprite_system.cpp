#include "game/core/files/cache_sprite_system.h"
