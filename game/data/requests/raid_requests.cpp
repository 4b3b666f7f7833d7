#include "game/data/requests/raid_requests.h"
