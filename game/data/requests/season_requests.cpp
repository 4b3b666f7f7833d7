#include "game/data/requests/season_requests.h"
