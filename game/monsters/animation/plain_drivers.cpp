#include "game/monsters/animation/plain_drivers.h"
