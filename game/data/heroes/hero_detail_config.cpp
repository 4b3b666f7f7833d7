#include "game/data/heroes/hero_detail_config.h"
