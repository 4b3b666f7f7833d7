#include "game/core/ads/ad_network.h"
