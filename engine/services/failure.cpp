/*
 * Rethrows a caught exception to learn its type, then logs network and service failures as
 * information and the rest as errors.
 */
#include "engine/services/failure.h"

#include "engine/base/log.h"
#include "engine/net/http_client.h"
#include "engine/services/service.h"

namespace Engine {

void LogFailure(std::string_view doing, const std::exception_ptr& failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const std::exception& error) {
    if (IsNetworkError(failure) || dynamic_cast<const ServiceFailure*>(&error))
      return Log(std::string(doing) + ": " + error.what());
  } catch (...) {
  }
  // Other standard exceptions get here too, not only foreign types.
  LogError(doing, failure);
}

}  // namespace Engine
