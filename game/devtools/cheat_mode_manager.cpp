#include "game/devtools/cheat_mode_manager.h"
