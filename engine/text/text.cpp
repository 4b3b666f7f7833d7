#include "engine/text/text.h"
