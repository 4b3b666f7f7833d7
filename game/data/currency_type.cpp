#include "game/data/currency_type.h"
