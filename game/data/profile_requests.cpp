#include "game/data/profile_requests.h"
