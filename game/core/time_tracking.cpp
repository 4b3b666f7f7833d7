#include "game/core/time_tracking.h"
