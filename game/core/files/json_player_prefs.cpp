/*
 * Holds key and value pairs as a list of texts, filled from a JSON file by the constructor and
 * written back whole by `Save`. Numbers go in as text through `SetString` and are parsed again on
 * each read, so a stored number can also be read as a string. Lookups all go through `Find`, which
 * walks the list in order.
 */
#include "game/core/files/json_player_prefs.h"

#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/format/number.h"

namespace Varnholt {

using List = std::vector<PlayerPref>;

JsonPlayerPrefs::JsonPlayerPrefs(std::string path) : savePath(std::move(path)) {
  // A missing file is no error: the list just stays empty.
  if (!Files::Exists(savePath)) return;
  std::optional<std::string> text = Files::Read(savePath);
  if (!text) throw DataError(savePath + " can't be read");
  FromValue(TypeOf<List>(), &playerPrefs, ParseJson(*text)["playerPrefs"]);
}

const PlayerPref* JsonPlayerPrefs::Find(const std::string& key) const {
  auto place =
      std::find_if(playerPrefs.begin(), playerPrefs.end(), [&](const PlayerPref& one) { return one.key == key; });
  return place == playerPrefs.end() ? nullptr : &*place;
}

void JsonPlayerPrefs::SetString(const std::string& key, std::string value) {
  // `Find` gives a read-only pointer into the list, so its distance from the start serves as the
  // index for changing that entry.
  if (const PlayerPref* known = Find(key))
    playerPrefs[size_t(known - playerPrefs.data())].value = std::move(value);
  else
    playerPrefs.push_back({key, std::move(value)});
}

void JsonPlayerPrefs::SetFloat(const std::string& key, float value) { SetString(key, ToText(value)); }

std::string JsonPlayerPrefs::GetString(const std::string& key, std::string defaultValue) const {
  const PlayerPref* known = Find(key);
  return known ? known->value : defaultValue;
}

int JsonPlayerPrefs::GetInt(const std::string& key, int defaultValue) const {
  std::optional<int64_t> number = ParseInteger(GetString(key));
  // The cast back must give the same number: 3000000000 would wrap to -1294967296, so the default
  // is returned instead.
  return number && *number == int(*number) ? int(*number) : defaultValue;
}

float JsonPlayerPrefs::GetFloat(const std::string& key, float defaultValue) const {
  return float(ParseNumber(GetString(key)).value_or(defaultValue));
}

void JsonPlayerPrefs::DeleteKey(const std::string& key) {
  // Takes out all entries with the key, also doubles that a loaded file may hold.
  std::erase_if(playerPrefs, [&](const PlayerPref& one) { return one.key == key; });
}

void JsonPlayerPrefs::Save() const {
  Value content = Value::Table{{"playerPrefs", ToValue(TypeOf<List>(), &playerPrefs)}};
  if (!Files::Write(savePath, WriteJson(content) + "\n")) throw std::runtime_error(savePath + " can't be written");
}

}  // namespace Varnholt
