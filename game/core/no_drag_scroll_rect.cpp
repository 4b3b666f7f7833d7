#include "game/core/no_drag_scroll_rect.h"
