#include "game/core/ads/mediation_remote_data.h"
