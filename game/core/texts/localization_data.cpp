#include "game/core/texts/localization_data.h"
