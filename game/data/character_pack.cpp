#include "game/data/character_pack.h"
