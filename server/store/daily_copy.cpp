/*
 * Keeps two copies of a store up to date from a thread of its own, with its own connection to the
 * database. Run looks once a minute whether a copy is due, and Make writes it under a temporary
 * name, marks it, flushes it and moves it into place. MakeRoom first turns the last copy into the
 * one before. The lock guards isOver, and is free while a copy is made, so that the destructor can
 * interrupt it.
 */
#include "server/store/daily_copy.h"

#include <filesystem>

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "server/store/copies.h"

namespace Server {

constexpr std::chrono::minutes betweenCopies = std::chrono::hours(24), betweenLooks(1);

// Opens store rather than path, which has been moved from by then.
DailyCopy::DailyCopy(std::string path) : store(std::move(path)), database(store) {
  thread = std::thread([this] { Run(); });
}

DailyCopy::~DailyCopy() {
  {
    std::scoped_lock hold(lock);
    isOver = true;
  }
  news.notify_all();
  // An interruption that comes between two statements stops nothing, so it is repeated until Run
  // has ended.
  for (; !hasEnded; std::this_thread::sleep_for(std::chrono::milliseconds(1))) database.Interrupt();
  thread.join();
}

void DailyCopy::Run() {
  std::unique_lock hold(lock);
  while (!isOver) {
    hold.unlock();
    Make();
    hold.lock();
    // Wakes at once when the destructor calls, and otherwise after a minute.
    news.wait_for(hold, betweenLooks, [this] { return isOver; });
  }
  hasEnded = true;
}

/// One without players isn't worth it. A clock that ran ahead may have dated the last one.
bool DailyCopy::IsDue() {
  const auto age = AgeOf(LastCopyOf(store));
  // A date 30 hours ahead counts like an age of 30 hours, and a copy is due; 2 hours ahead is
  // still let pass.
  return (!age || std::chrono::abs(*age) > betweenCopies) &&
         database.Number("SELECT 1 FROM players WHERE is_islander = 0 LIMIT 1");
}

/// Another store's copy knows none of our players, and one that is damaged serves nobody. Throws when it is our store
/// that can't be read.
DailyCopy::Owner DailyCopy::OwnerOf(const std::string& copy) {
  // Damage met in here is blamed on the copy. The second attachment is outside, because by then
  // the copy has passed its check and an error concerns our own store.
  try {
    const Database::Attached other(database, copy);
    if (database.Text("PRAGMA other.quick_check(1)") != "ok") return Nobody;
    if (!database.Number("SELECT 1 FROM other.sqlite_master WHERE name = 'players'")) return Nobody;
  } catch (const DamagedDatabase&) {
    return Nobody;
  }
  const Database::Attached other(database, copy);
  const bool isOurs =
      database.Number("SELECT 1 FROM other.players JOIN main.players USING(id, local_id) LIMIT 1").has_value();
  return isOurs ? Ours : AnotherStore;
}

/// The last copy becomes the one before.
void DailyCopy::MakeRoom() {
  const std::string last = LastCopyOf(store), before = CopyBefore(store);
  for (const std::string& copy : {last, before}) {
    if (!Files::Exists(copy)) continue;
    const Owner owner = OwnerOf(copy);
    // A useless copy is deleted, not moved on: otherwise it would push out an older one that is
    // whole.
    if (owner == Nobody) Files::Delete(copy);
    if (owner == AnotherStore) LogWarning(copy + " is of another store, and stays as " + SetAside(copy, ".other"));
  }
  if (Files::Exists(last)) std::filesystem::rename(last, before);
}

void DailyCopy::Make() try {
  if (!IsDue()) return;
  const std::string fresh = BegunCopyOf(store);
  const auto disk = std::filesystem::space(std::filesystem::path(store).parent_path());
  // Asks for a quarter more than the store's size: 400 MB need 500 MB free.
  if (disk.capacity > 0 && disk.available < uint64_t(database.Size()) * 5 / 4)  // some don't tell
    throw FullDisk("it would take the room that players need");
  database.Do("VACUUM INTO ?", fresh);
  {
    const Database::Attached copy(database, fresh);
    // Goes into the copy, not into the store, which must not take itself for one.
    database.Do("INSERT INTO other.facts(name, value) VALUES(?, 1)", isCopy);
  }
  FlushFile(fresh);
  // Comes after the new copy is complete and flushed, so a failure until then leaves both older
  // ones in their places.
  MakeRoom();
  std::filesystem::rename(fresh, LastCopyOf(store));
  trouble.clear();
} catch (const std::exception& error) {
  Files::Delete(BegunCopyOf(store));
  std::scoped_lock hold(lock);
  // The same trouble is logged once, until a copy succeeds or another trouble comes. At the end
  // the error is probably our own interruption, and is not worth a line.
  if (isOver || std::exchange(trouble, error.what()) == error.what()) return;
  LogTrouble("no copy of " + store, error, store);
}

}  // namespace Server
