#include "game/monsters/in_castle_component.h"
