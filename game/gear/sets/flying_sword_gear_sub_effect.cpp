#include "game/gear/sets/flying_sword_gear_sub_effect.h"
