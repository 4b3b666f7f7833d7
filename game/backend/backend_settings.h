#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Qov {

/// Where the backend is, and what only it and the game know. One object for the whole run: who starts a backend on this
/// machine writes its address here.
class BackendSettings : public Asset {
public:
  static BackendSettings& Get();
  /// "https://play.example.com", for one of the hosts below.
  std::string AddressOf(const std::string& host) const;

  /// The text that says why the backend of this machine doesn't begin; none where it does, or plays no part.
  static inline std::atomic<const char*> trouble = nullptr;

  std::string scheme = "https";  // "http" only reaches this machine
  std::string rootUrl;           // a host, perhaps with a port; nothing is sent while it is empty
  std::string apiKey;            // comes with every request
  std::string localToken;        // signs in players without an account elsewhere
  std::string socketHost;
  int socketPort = 9095;
  std::string socketKeyWord;  // comes with every live connection
  std::string editorSecretKey;
  std::string adminRootUrl, adminApiKey;  // of the content management, for developer tools
  std::string cardSheetId;                // the document with the card sheet
  std::string dnsResolver;
  FIELDS(BackendSettings, scheme, rootUrl, apiKey, localToken, socketHost, socketPort, socketKeyWord, editorSecretKey,
         adminRootUrl, adminApiKey, cardSheetId, dnsResolver)
};

}  // namespace Qov
