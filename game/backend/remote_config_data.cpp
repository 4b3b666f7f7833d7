#include "game/backend/remote_config_data.h"
