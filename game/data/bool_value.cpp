#include "game/data/bool_value.h"
