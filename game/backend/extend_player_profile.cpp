#include "game/backend/extend_player_profile.h"
