#include "game/bosses/sandworm/sandworm_boss_animation_controller.h"
