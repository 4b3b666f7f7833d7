#include "game/backend/sync/extend_player_profile.h"
