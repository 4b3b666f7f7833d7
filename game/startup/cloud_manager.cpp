#include "game/startup/cloud_manager.h"
