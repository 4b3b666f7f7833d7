#include "game/devtools/cards/test_hero_dummy.h"
