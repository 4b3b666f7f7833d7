#pragma once
#include "server/store/database.h"

namespace Server {

/// Brings a store of any day to today's form: by the steps of steps.cpp that it hasn't taken yet. Throws when it has
/// taken others.
void TakeSteps(Database& data);

}  // namespace Server
