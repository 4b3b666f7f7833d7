#include "game/buildings/throne.h"
