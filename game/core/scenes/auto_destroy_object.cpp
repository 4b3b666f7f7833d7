#include "game/core/scenes/auto_destroy_object.h"
