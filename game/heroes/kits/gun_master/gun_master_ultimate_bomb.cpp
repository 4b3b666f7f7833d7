#include "game/heroes/kits/gun_master/gun_master_ultimate_bomb.h"
