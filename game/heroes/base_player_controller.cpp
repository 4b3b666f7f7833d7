#include "game/heroes/base_player_controller.h"
