#include "game/roguelike/cards/all_hero_card.h"
