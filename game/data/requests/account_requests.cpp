#include "game/data/requests/account_requests.h"
