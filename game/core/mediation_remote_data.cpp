#include "game/core/mediation_remote_data.h"
