#include "game/data/requests/notice_requests.h"
