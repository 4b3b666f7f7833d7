#include "game/heroes/hero_die_event.h"
