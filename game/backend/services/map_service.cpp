#include "game/backend/services/map_service.h"
