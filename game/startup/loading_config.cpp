#include "game/startup/loading_config.h"
