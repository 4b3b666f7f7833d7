/// Whether the internet can be reached, and plain downloads.
#pragma once
#include "engine/net/web_request.h"
#include "game/core/names.h"

namespace Varnholt::NetworkUtils {

/// Any answer from there means a connection.
std::string& UrlToCheckConnection();
Task<bool> CheckConnectionAsync();

/// An address that begins with a slash is on the backend's host; empty while there is none.
std::string FullAddress(const std::string& address);

/// Finished, whatever came of it; waits without limit.
Task<WebRequest> GetFromUrl(std::string url);
/// The body of any answer, also of a refusal; none without a connection, or after 5 seconds.
Task<std::optional<std::string>> GetJSONFromURl(std::string url);

}  // namespace Varnholt::NetworkUtils
