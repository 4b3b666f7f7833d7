#include "game/core/names.h"
