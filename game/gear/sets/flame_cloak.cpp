#include "game/gear/sets/flame_cloak.h"
