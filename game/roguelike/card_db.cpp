#include "game/roguelike/card_db.h"
