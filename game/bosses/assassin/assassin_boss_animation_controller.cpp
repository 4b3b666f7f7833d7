#include "game/bosses/assassin/assassin_boss_animation_controller.h"
