#include "game/pve/defender_mode_manager.h"
