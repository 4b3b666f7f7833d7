#include "game/backend/remote_values/remote_config_data.h"
