#include "game/data/global_game_setting.h"
