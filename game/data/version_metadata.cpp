#include "game/data/version_metadata.h"
