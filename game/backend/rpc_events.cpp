#include "game/backend/rpc_events.h"
