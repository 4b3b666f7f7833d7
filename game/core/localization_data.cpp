#include "game/core/localization_data.h"
