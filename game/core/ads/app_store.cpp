#include "game/core/ads/app_store.h"
