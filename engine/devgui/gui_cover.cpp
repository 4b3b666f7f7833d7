#include "engine/devgui/gui_cover.h"
