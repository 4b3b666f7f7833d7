#include "game/data/requests/shop_requests.h"
