#include "game/devtools/overlays/debug_console.h"
