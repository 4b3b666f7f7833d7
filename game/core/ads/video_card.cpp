/*
 * Listens to the ad service from the start and switches the card with its covered flag.
 */
#include "game/core/ads/video_card.h"

#include "engine/services/marketing.h"

namespace Varnholt {

void VideoCard::OnStart() { AdMediation::Get().covers.Add(this, &VideoCard::Cover); }
void VideoCard::Cover(bool isCovered) { card->SetActive(isCovered); }

}  // namespace Varnholt
