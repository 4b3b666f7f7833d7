/*
 * Asks a server for its time once and logs the UTC text of the answer, or the error when the
 * request fails.
 */
#include "game/startup/cloud_time.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/core/files/network_utils.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt {

Task<> CloudTime::AskOnce() const {
  const WebRequest request = co_await NetworkUtils::GetFromUrl(url);
  if (request.Result() == WebResult::Success)
    Log("UTC Time from Cloud: " + FromJson<ServerTimeResponse>(request.Text()).utc);
  else
    Log("Request failed: " + request.Error());
}

}  // namespace Varnholt
