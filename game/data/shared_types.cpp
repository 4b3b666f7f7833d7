#include "game/data/shared_types.h"
