#include "engine/events/shared.h"
