#include "engine/graphics/quality.h"
