#include "game/data/profile/training_records.h"
