#include "game/data/hero_detail_config.h"
