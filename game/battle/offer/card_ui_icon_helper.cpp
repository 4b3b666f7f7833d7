#include "game/battle/offer/card_ui_icon_helper.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/panel.h"
