/*
 * Sets its own object active or inactive on waking, as Keyboard::AnswersShortcuts() says.
 */
#include "game/devtools/developer_only.h"

#include "engine/input/keys.h"

namespace Varnholt {

void DeveloperOnly::OnWake() { node->SetActive(Keyboard::AnswersShortcuts()); }

}  // namespace Varnholt
