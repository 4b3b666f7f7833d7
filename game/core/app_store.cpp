#include "game/core/app_store.h"
