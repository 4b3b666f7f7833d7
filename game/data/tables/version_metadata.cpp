#include "game/data/tables/version_metadata.h"
