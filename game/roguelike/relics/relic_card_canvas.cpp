#include "game/roguelike/relics/relic_card_canvas.h"
