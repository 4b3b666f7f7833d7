#include "game/roguelike/cards/cards.h"
