#include "game/home/notices/gift_code_popup.h"
