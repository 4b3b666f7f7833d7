#include "game/core/widgets/no_drag_scroll_rect.h"
