#include "game/core/ad_network.h"
