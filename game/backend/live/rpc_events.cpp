#include "game/backend/live/rpc_events.h"
