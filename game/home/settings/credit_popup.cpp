#include "game/home/settings/credit_popup.h"
