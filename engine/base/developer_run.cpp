/*
 * Holds one flag for the whole program, set and read through two functions.
 */
#include "engine/base/developer_run.h"

#include "engine/reflection/static.h"

namespace Engine {

static Static<bool> isDeveloperRun;

bool IsDeveloperRun() { return *isDeveloperRun; }
void SetDeveloperRun(bool isOne) { *isDeveloperRun = isOne; }

}  // namespace Engine
