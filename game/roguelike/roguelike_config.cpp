#include "game/roguelike/roguelike_config.h"
