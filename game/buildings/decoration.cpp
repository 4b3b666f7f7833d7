#include "game/buildings/decoration.h"
