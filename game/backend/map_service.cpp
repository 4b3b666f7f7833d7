#include "game/backend/map_service.h"
