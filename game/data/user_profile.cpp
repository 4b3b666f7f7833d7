#include "game/data/user_profile.h"
