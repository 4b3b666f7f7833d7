/*
 * Logs the node's name on waking, enabling and starting, so the log shows their order.
 */
#include "game/devtools/overlays/test_behaviour.h"

#include "engine/base/log.h"

namespace Varnholt {

void TestBehaviour::OnWake() { Log(node->name + " wakes"); }
void TestBehaviour::OnEnable() { Log(node->name + " is enabled"); }
void TestBehaviour::OnStart() { Log(node->name + " starts"); }

}  // namespace Varnholt
