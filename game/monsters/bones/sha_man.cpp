#include "game/monsters/bones/sha_man.h"
