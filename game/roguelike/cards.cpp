#include "game/roguelike/cards.h"
