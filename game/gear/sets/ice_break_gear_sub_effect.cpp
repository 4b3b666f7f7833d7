#include "game/gear/sets/ice_break_gear_sub_effect.h"
