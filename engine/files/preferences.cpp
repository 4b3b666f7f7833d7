/*
 * Keeps one table of values in memory and mirrors it as JSON in the persistent folder. Getters and
 * setters go through `Current`, which loads the table again once that folder has changed. Setters
 * only mark the store as changed; `Flush` writes it at once, `FlushInBackground` hands a finished
 * text to the background queue. Call `Flush` before switching folders, because the switch replaces
 * the store along with its unwritten changes.
 */
#include "engine/files/preferences.h"

#include <future>

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/reflection/static.h"

namespace Engine::Preferences {

/// As they stand in the file of the current data folder, with what was changed since.
struct Store {
  std::string folder, path;
  Value values;
  bool isChanged = false;
  std::future<bool> writing{};  // in the background: whether it got there
};

static Static<Store> kept;

static Store& Current() {
  Store& store = *kept;
  if (store.folder == Files::Persistent()) return store;
  // A write still under way may be for the very file that is read next.
  Files::FinishBackground();
  std::string path = Files::Persistent() + "/preferences.json";
  store = {Files::Persistent(), path, Value(Value::Table()), false};
  if (auto text = Files::Read(path)) try {
      Value read = ParseJson(*text);
      if (read.IsTable()) store.values = std::move(read);
    } catch (const DataError& error) {
      LogError(path + " can't be read and begins anew: " + error.what());
    }
  return store;
}

static const Value& Find(std::string_view key) { return Current().values[key]; }

static void Set(std::string_view key, Value value) {
  Value& place = Current().values.Set(key);
  // Setting the same value again causes no write.
  if (place == value) return;
  place = std::move(value);
  Current().isChanged = true;
}

int GetInt(std::string_view key, int otherwise) {
  const Value& value = Find(key);
  return value.IsInteger() ? int(value.Integer()) : otherwise;
}
float GetFloat(std::string_view key, float otherwise) {
  const Value& value = Find(key);
  return value.IsTable() ? float(value["float"].Number(otherwise)) : otherwise;
}
std::string GetText(std::string_view key, std::string otherwise) {
  const Value& value = Find(key);
  return value.IsText() ? value.Text() : otherwise;
}

void SetInt(std::string_view key, int value) { Set(key, value); }
// Wrapped in a table to keep the kinds apart: 2.0 is stored as {"float": 2}, which `GetInt`
// doesn't take for an integer.
void SetFloat(std::string_view key, float value) { Set(key, Value::Table{{"float", Value(value)}}); }
void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

bool Has(std::string_view key) { return Current().values.Find(key) != nullptr; }
void Delete(std::string_view key) { Current().isChanged |= Current().values.Remove(key); }
void DeleteAll() {
  Current().values = Value(Value::Table());
  Current().isChanged = true;
}

// Waits for the background write, if there is one. If it failed, the values count as changed again
// and the next flush writes them.
static void FinishWriting(Store& store) {
  if (store.writing.valid() && !store.writing.get()) store.isChanged = true;
}

bool Flush() {
  Store& store = Current();
  // Comes first, so that the older text can't land on top of the newer one.
  FinishWriting(store);
  if (store.isChanged && !Files::Write(store.path, WriteJson(store.values))) return false;
  store.isChanged = false;
  return true;
}

void FlushInBackground() {
  Store& store = Current();
  // Only looks, without waiting. If an earlier write is still running, the new one replaces its
  // future: it holds all values, so its result counts for both.
  if (store.writing.valid() && store.writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
    FinishWriting(store);
  if (!std::exchange(store.isChanged, false)) return;
  // Shared, because `std::function` needs something it can copy and a packaged task can only be
  // moved. The text is made here, so the other thread never touches the store.
  auto write = std::make_shared<std::packaged_task<bool()>>(
      [path = store.path, text = WriteJson(store.values)] { return Files::Write(path, text); });
  store.writing = write->get_future();
  Files::InBackground([write] { (*write)(); });
}

}  // namespace Engine::Preferences
