#pragma once
#include "engine/events/event.h"
#include "engine/services/service.h"

namespace Engine {

/// Learns where installs come from and what they earn.
class Attribution : public Service {
public:
  using Values = Map<std::string, std::string>;
  struct AdRevenue {
    std::string network, mediation, currency;
    double revenue = 0;
  };
  struct Entry {
    std::string event;
    Values values;
  };

  Attribution() : Service("attribution") {}
  static Attribution& Get();

  bool isDebug = false;
  void Initialize(std::string key, std::string appId);
  void Start();
  void SendEvent(std::string event, Values values = {});
  void SendAdRevenue(const AdRevenue& revenue, Values extra);
  void SetUninstallToken(std::string token) { uninstallToken = std::move(token); }
  std::string DeviceId() const;
  /// Where this install came from, or that it is not known.
  Event<const std::string&> sourceHeard;

  const std::vector<Entry>& Events() const { return events; }

private:
  Task<> FindSource();
  bool hasStarted = false;
  std::string uninstallToken;
  std::vector<Entry> events;
};

/// Messages that reach the phone while the game is closed.
class PushMessages : public Service {
public:
  PushMessages() : Service("push messages") {}
  static PushMessages& Get();
  /// Asks for this phone's address; `tokenReceived` brings it.
  void Register();
  Event<const std::string&> tokenReceived;

private:
  Task<> Answer();
};

/// Ads of many networks. What was asked to load is ready a moment later; a video shown here is watched to its end.
class AdMediation : public Service {
public:
  struct Info {
    std::string unit, format, network, networkPlacement, placement;
    double revenue = 0;
  };
  enum class Format { Interstitial, Rewarded, Banner };

  static constexpr const char* shortName = "mediation";  // as other services know it

  AdMediation() : Service("ads") {}
  static AdMediation& Get();

  bool isVerbose = false;
  /// What its partner may do with the player's data; an empty list means no limits.
  void SetDataProcessing(std::vector<std::string> options) { dataProcessing = std::move(options); }
  void SetKey(std::string key) { sdkKey = std::move(key); }
  void SetUser(std::string id) { user = std::move(id); }
  void Initialize();
  void Load(Format format, const std::string& unit);
  bool IsReady(const std::string& unit) const { return ready.Contains(unit); }
  void DropLoaded() { ready.Clear(); }
  /// Throws when nothing is ready.
  void Show(Format format, const std::string& unit, const std::string& placement = "");
  void SetBannerShown(const std::string& unit, bool isShown);
  /// The networks' own screens for developers: what is loaded, or which ads were shown.
  void ShowDebugger(bool ofCreatives = false);
  /// Each is a title and a page of text.
  Event<const std::string&, const std::string&> debuggerShown;

  // A rewarded video that plays to its end: displayed, revenue paid, rewarded, hidden.
  Event<> initialized;
  Event<const Info&> loaded, displayed, clicked, revenuePaid, rewarded, hidden;
  Event<const std::string&, const std::string&> loadFailed;  // unit, error
  Event<const Info&, const std::string&> displayFailed;
  /// An ad takes the whole screen inside the call that shows it, and gives it back before it tells its end.
  Event<bool> covers;

  float secondsOfVideo = 1;
  bool playerSkips = false;  // closes videos before their reward

private:
  void Tell(const std::string& what) const;
  std::string DescribeMediation() const;
  std::string DescribeCreatives() const;
  Task<> Start();
  Task<> Fetch(Format format, std::string unit);
  Task<> Play(Format format, Info info);
  std::string sdkKey, user;
  std::vector<std::string> dataProcessing;
  Set<std::string> ready;
  std::vector<Info> shown;
};

}  // namespace Engine
