#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

struct PlayerPref {
  std::string key, value;
  FIELDS(PlayerPref, key, value)
};

/// Small values by name in a JSON file of its own. Changes, deletions too, reach the file with `Save`.
class JsonPlayerPrefs {
public:
  /// Throws when there is a file that can't be read.
  explicit JsonPlayerPrefs(std::string savePath);

  void SetString(const std::string& key, std::string value);
  void SetInt(const std::string& key, int value) { SetString(key, std::to_string(value)); }
  void SetFloat(const std::string& key, float value);
  // The default when there is none, or one of another kind.
  std::string GetString(const std::string& key, std::string defaultValue = "") const;
  int GetInt(const std::string& key, int defaultValue = 0) const;
  float GetFloat(const std::string& key, float defaultValue = 0) const;

  bool HasKey(const std::string& key) const { return Find(key); }
  void DeleteKey(const std::string& key);
  void DeleteAll() { playerPrefs.clear(); }
  /// Throws when the file can't be written; the old one is still there then.
  void Save() const;

private:
  const PlayerPref* Find(const std::string& key) const;

  std::string savePath;
  std::vector<PlayerPref> playerPrefs;
};

}  // namespace Varnholt
