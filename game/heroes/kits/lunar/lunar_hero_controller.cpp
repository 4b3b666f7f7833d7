#include "game/heroes/kits/lunar/lunar_hero_controller.h"
