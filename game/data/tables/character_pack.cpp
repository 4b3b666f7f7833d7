#include "game/data/tables/character_pack.h"
