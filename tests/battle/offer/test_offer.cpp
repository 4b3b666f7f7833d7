#include "tests/battle/offer/test_offer.h"
