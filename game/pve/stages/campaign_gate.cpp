/*
 * The gate's opening has no effect of its own, whatever delay is passed.
 */
#include "game/pve/stages/campaign_gate.h"

namespace Varnholt {

void CampaignGate::OpenGate(float) {}

}  // namespace Varnholt
