#include "game/devtools/cards/test_card_controller.h"

#include "game/heroes/base_hero_controller.h"
