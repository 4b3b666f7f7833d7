#include "game/gear/sets/thorn_bush.h"
