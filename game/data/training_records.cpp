#include "game/data/training_records.h"
