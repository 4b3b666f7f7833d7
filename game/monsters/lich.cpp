#include "game/monsters/lich.h"
