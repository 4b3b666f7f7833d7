#include "game/core/auto_destroy_object.h"
