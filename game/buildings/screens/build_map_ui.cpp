#include "game/buildings/screens/build_map_ui.h"
