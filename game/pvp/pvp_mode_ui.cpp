#include "game/pvp/pvp_mode_ui.h"
